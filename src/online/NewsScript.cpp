/*
 * Shows the service's news in a panel. The button creates the panel from its template, which
 * builds the window and hands the text field to NewsScript; this requests the news as soon as it
 * starts and fills the field with the reply or a note of failure.
 */
#include "online/NewsScript.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "online/CommonRecords.h"
#include "online/ServiceCall.h"

static const DefineTemplate panel("FieldEvent/News", [](GameObject& root) {
  const auto window = look::popup(root, "NewsWindow", {0, 0, 800, 1000}, "おしらせ");
  look::closeButton(window)->listen([&root] {
    if (CommonFunc::singleTouchCheck()) root.destroy();
  });
  const auto rows = look::list(look::anchored(window, "NewsArea", 50, 90, 50, 50), "NewsList");
  root.add<NewsScript>()->newsText = look::paragraph(rows, "NewsText", {0, 0, 680, 60}, "");
});

void NewsScript::getNewsInfo() {
  // The reply may arrive after the panel was closed, so the text field is checked before it is
  // written.
  const auto show = [self = hold(this)](const std::string& news) {
    if (self->newsText) self->newsText->text = news;
  };
  const ServiceCall call{.path = "Common/Admin/SelectAdminData.php",
                         .accessCode = "adminRead",
                         .onFailure = ServiceCall::OnFailure::Report,
                         .giveUp = [show] { show("読み込み失敗"); }};
  // Other records of the reply are skipped. If several have the key "android_info" the last one
  // stays visible, and if none has it the text stays empty.
  call.read<AdminData>([show](const auto& records) {
    for (const AdminData& record : records)
      if (record.record_key == "android_info") show(record.value_1);
  });
}

void WhatNewButtonScript::push() {
  if (CommonFunc::singleTouchCheck()) CommonFunc::createPrefab(World::find("Boad"), "FieldEvent/News");
}

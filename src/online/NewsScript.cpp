#include "online/NewsScript.h"

#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/look/Look.h"
#include "online/CommonRecords.h"
#include "online/JsonHelper.h"
#include "online/RequestBase.h"

static const DefineTemplate panel("FieldEvent/News", [](GameObject& root) {
  const auto window = look::popup(root, "NewsWindow", {0, 0, 800, 1000}, "おしらせ");
  look::closeButton(window)->listen([&root] {
    if (CommonFunc::singleTouchCheck()) root.destroy();
  });
  const auto rows = look::list(look::anchored(window, "NewsArea", 50, 90, 50, 50), "NewsList");
  root.add<NewsScript>()->newsText = look::paragraph(rows, "NewsText", {0, 0, 680, 60}, "");
});

void NewsScript::getNewsInfo() {
  CommonFunc::syorityuCreate();
  const auto request = CommonFunc::createRequest("Common/Admin/SelectAdminData.php", "adminRead");
  request->successAction = [text = newsText](const std::string& res) {
    std::string news;
    for (const AdminData& record : JsonHelper::ListFromJson<AdminData>(res))
      if (record.record_key == "android_info") news = record.value_1;
    CommonFunc::syorityuDestory();
    if (text) text->text = news;
  };
  request->errorAction = [text = newsText](const std::string&) {
    CommonFunc::syorityuDestory();
    if (text) text->text = "読み込み失敗";
    coreHooks.popup("【通信エラー】\n電波の良いところでゲームを行ってください。", "", {});
  };
  request->post();
}

void WhatNewButtonScript::push() {
  if (CommonFunc::singleTouchCheck()) CommonFunc::createPrefab(World::find("Boad"), "FieldEvent/News");
}

#include "screens/zukan/ZukanCharaRecordScript.h"

#include "core/CommonFunc.h"
#include "core/look/Elements.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "screens/zukan/ZukanCharaSyousaiPopupScript.h"

void ZukanCharaRecordScript::show(const std::string& number, bool isCollected, int place) {
  const auto numberText = screens::textOf(object(), "NoText"), nameText = screens::textOf(object(), "CharaNameText");
  numberText->text = number;
  if (zls->IsUra) numberText->color = palette::white;
  nameText->text = chara ? std::string(chara->name) : "？？？";
  if (!isCollected) nameText->color = chara ? palette::mist : palette::slate;
  const auto image = object().child("CharaImage")->get<Image>();
  image->object().setActive(false);
  if (chara) image->color = isCollected ? look::creatureTone(chara->ele) : palette::slate;
  // A figure takes several milliseconds to draw for the first time, so a page fills line by line.
  if (chara)
    afterFrames(this, 1 + place / 2, [this, image] {
      image->sprite = CommonFunc::getSprite(chara->getImagePath());
      image->object().setActive(true);
    });
  object().child("UnknownIcon")->setActive(!chara);
  object().child("SyousaiButton")->setActive(bool(chara));
}

void ZukanCharaRecordScript::pushSyousaiButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  ZukanCharaSyousaiPopupScript::open(chara, zls->zukanFoundCharaList);
  AudioScript::startSE_Select1();
}

static const DefineTemplate record("Zukan/ZukanCharaRecord", [](GameObject& root) {
  look::asPlate(root, {410, 100}, look::Skin::Field);
  // The whole slot is the button; the grid decides its size.
  const auto button = look::anchored(root, "SyousaiButton", 0, 0, 0, 0);
  button->add<look::Plate>()->skin = look::Skin::Card;
  button->add<Button>()->listen(root.add<ZukanCharaRecordScript>().get(), &ZukanCharaRecordScript::pushSyousaiButton);
  look::picture(root, "CharaImage", {-148, 0, 96, 84}, "");
  look::icon(root, "UnknownIcon", {-148, 0}, "question")->color = palette::slate.withAlpha(0.7f);
  const auto number = look::text(root, "NoText", {52, 26, 286, 28}, "", look::Type::Small);
  number->size = 22;
  number->color = palette::gold;
  const auto name = look::text(root, "CharaNameText", {52, -14, 286, 50}, "", look::Type::Heading);
  name->size = 30;
  name->wraps = false;
});

/*
 * Runs a blackboard with changing lessons, a duty board and a gate. Lessons are registered at
 * startup as numbered templates, from which randomCreate() makes the text on the board. A touch
 * area on the canvas follows that text in late(), and touching it swaps the lesson through tap().
 * The duty board writes the name of a random owned character downwards, and the gate removes
 * itself if a saved flag is set.
 */
#include "field/objects/School.h"

#include "core/CommonFunc.h"
#include "core/look/Look.h"
#include "core/status/Possessions.h"
#include "engine/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "field/objects/ObjectParts.h"
#include "menu/AudioScript.h"
#include "model/CharaBase.h"
#include "model/CharaBox.h"
#include "save/SaveManager.h"

namespace {

const Register<SchoolKokubanScript> kokuban;
const Register<SchoolNittyokuTextScript> nittyoku;
const Register<SchoolGateScript> gate;

constexpr Vec2 slateSize{5, 2};
constexpr float textRise = 0.56f;

// The bound is the constant that randomCreate() draws from: with fewer strings than that, the rest
// would be null pointers.
constexpr const char* lessons[SchoolKokubanScript::KOKUBAN_TEXT_MAXNAME] = {
    "<color=#FFE08A>きょうの目標</color>\nあいさつは　体当たりで",
    "<color=#FFE08A>テストに出ます</color>\n属性の相性は　だいじ",
    "<color=#F4B6D4>ろうかは走らない</color>\n草むらは走ってよい",
    "<color=#FFE08A>えんそくの　もちもの</color>\nおやつは300円まで",
    "( ´∀｀)＜ 自習だモナ\n<color=#B5ECEE>先生は旅に出ました</color>",
    "<color=#FFE08A>しゅくだい</color>\nワープゲートを　ふむ",
};

Ref<TextMesh> addChalk(GameObject& object, const std::string& words, float size) {
  const auto text = object.add<TextMesh>();
  text->text = words;
  text->size = size;
  text->color = palette::paper;
  return text;
}

/// Hangs on a wall: above the tiles, behind all figures.
void hang(GameObject& root, const std::string& picture, float rise) {
  const auto image = objectParts::lying(root, "Image", picture);
  image->object().setPosition({0, rise});
}

const DefineTemplate blackboard("Field/Blackboard", [](GameObject& root) {
  hang(root, "FieldObjects/blackboard", 0.5f);
  root.add<SchoolKokubanScript>();
});

const DefineTemplate dutyBoard("Field/DutyBoard", [](GameObject& root) {
  hang(root, "FieldObjects/duty-board", 0.5f);
  const auto words = GameObject::make("NittyokuText", root);
  words->setPosition({0, textRise});
  addChalk(*words, "日\n直", 0.36f)->lineSpacing = 0.8f;
  words->add<SchoolNittyokuTextScript>();
});

// The constant exists only to run this at startup. Numbers begin at 1, as randomCreate() expects.
const bool lessonsDefined = [] {
  for (int number = 1; const char* lesson : lessons)
    Templates::define(fmt::format("School/Kokuban/{}", number++),
                      [lesson](GameObject& root) { addChalk(root, lesson, 0.38f); });
  return true;
}();

/// Not a button: it scrolls with the field, beneath whatever lies over it.
class BoardTouch : public TouchTarget {
public:
  std::function<void()> onTap;
  void clicked(const Finger&) override {
    AudioScript::startSE_Submit1();
    onTap();
  }
};

}  // namespace

void SchoolKokubanScript::started() {
  randomCreate();
  button_ = look::group(World::find("Boad"), "KokubanButton", {});
  button_->setSiblingIndex(0);
  button_->add<BoardTouch>()->onTap = [self = Ref(this)] {
    if (self) self->tap();
  };
}

void SchoolKokubanScript::late() {
  const auto cameras = Camera::inOrder();
  if (!button_ || cameras.empty()) return;
  const auto onCanvas = [&](Vec2 offset) {
    return canvas::fromScreen(cameras.front()->toScreen(kokubanTextObj->worldPosition() + offset).xy());
  };
  button_->setPosition(onCanvas({}));
  // The difference of two converted points drops the position and keeps the camera's scale.
  button_->setSize(onCanvas(slateSize) - onCanvas({}));
}

// The button hangs under Boad, not under this object, so it has to be removed separately.
void SchoolKokubanScript::destroyed() {
  if (button_) button_->destroy();
}

void SchoolKokubanScript::randomCreate() {
  // Draws until the number differs from the last one. This needs both indexes equal on entry,
  // which the assignment below restores for the next call, and at least two lessons, or the loop
  // would not end. The upper bound is exclusive, hence the + 1.
  while (kokubanTextIndexName == kokubanTextIndexNameBefore)
    kokubanTextIndexName = random::range(1, KOKUBAN_TEXT_MAXNAME + 1);
  kokubanTextIndexNameBefore = kokubanTextIndexName;
  kokubanTextObj = CommonFunc::createPrefab(object(), fmt::format("School/Kokuban/{}", kokubanTextIndexName));
  kokubanTextObj->setPosition({0, textRise});
}

void SchoolKokubanScript::tap() {
  if (!CommonFunc::singleTouchCheck()) return;
  // Goes first, since randomCreate() overwrites the reference.
  kokubanTextObj->destroy();
  randomCreate();
}

void SchoolGateScript::started() {
  if (SaveManager::secureLoadBool("tutorial_bouken1", false, SG_SUB_DATA)) object().destroy();
}

// One character a line, with an empty line after the heading, and long marks turned upright: モナー
// gives 日, 直, an empty line, モ, ナ, ｜.
std::string SchoolNittyokuTextScript::dutyText(const std::string& name) {
  std::string text = "日\n直\n";
  for (const std::string& character : CommonFunc::splitStrPositive(name))
    text += "\n" + (character == "ー" || character == "～" ? "｜" : character);
  return text;
}

void SchoolNittyokuTextScript::started() {
  if (!CommonStatus::charaBox || CommonStatus::charaBox->charas.empty()) return;
  const auto& owned = CommonStatus::charaBox->charas;
  const auto text = get<TextMesh>();
  text->text = dutyText(owned[size_t(random::range(0, int(owned.size())))]->name);
  constexpr float slateHeight = 2.1f;
  // Shrinks to fit but never enlarges: a text 2.8 high is scaled by 2.1 / 2.8 = 0.75, from size
  // 0.36 to 0.27. The words must be set before they are measured.
  text->size *= std::min(slateHeight / text->layout().height(), 1.0f);
}

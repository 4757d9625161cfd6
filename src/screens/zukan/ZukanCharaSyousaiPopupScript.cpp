#include "screens/zukan/ZukanCharaSyousaiPopupScript.h"

#include <set>

#include "catalogue/encounters/EncountIndex.h"
#include "core/CommonFunc.h"
#include "core/art/Art.h"
#include "engine/Strings.h"
#include "engine/device/Device.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "screens/status/WazaPopupScript.h"

namespace {

using Popup = ZukanCharaSyousaiPopupScript;

constexpr int moveRows = 4;
constexpr struct {
  const char *box, *nextWords;
} pages[] = {{"TextBox", "せいそくち"}, {"TextBox2", "おぼえる技"}, {"TextBox3", "ステータス"}};

// Texts

std::string statusText(const CharaBase& chara) {
  return "No. " + std::to_string(chara.zukanNo) + "\n名前：　" + chara.name + "\n属性：　" + chara.getEleStr() +
         "\nコスト：　" + std::to_string(chara.getCost());
}

std::string parseStatusBar(int64_t value) { return std::string(size_t(std::max<int64_t>(value, 0)), '|'); }

std::string barsText(const CharaBase& chara) {
  std::vector<std::string> bars;
  for (const int64_t growth : {chara.incHp, chara.incStr, chara.incDef, chara.incSpd, chara.incMgc, chara.incMdf})
    bars.push_back(parseStatusBar(growth));
  return text::join(bars, "\n");
}

std::string getPassiveText(const CharaBase& chara) {
  const PassiveSkillBase& ability = *chara.passiveSkill;
  return ability.className == "PassiveSkill00000" ? "" : ability.name() + "：　" + ability.setsumei();
}

/// Each item's name with its weight, in the order of the drop table.
std::vector<std::pair<std::string, int>> dropsOf(const CharaBase& chara) {
  std::vector<std::pair<std::string, int>> drops;
  for (const std::string& name : chara.itemDrop.getItemNames()) {
    const auto known = std::ranges::find_if(drops, [&](const auto& drop) { return drop.first == name; });
    if (known == drops.end())
      drops.emplace_back(name, 1);
    else
      known->second++;
  }
  return drops;
}

std::string dropsText(const CharaBase& chara) {
  std::string lines;
  for (const auto& [name, weight] : dropsOf(chara)) lines += fmt::format("\n{} ({})", name, weight);
  return "【倒すと落とすモノ】" + (lines.empty() ? "なにもおとさない" : lines);
}

std::string dropPopupText(const CharaBase& chara) {
  if (!chara.itemDrop.existsDrop()) return "なし";
  std::string lines;
  for (const auto& [name, weight] : dropsOf(chara)) lines += fmt::format("{}　({})\n", name, weight);
  return lines + "\n\n※ ()内は アイテムを落とす割合";
}

std::string habitatText(const CharaBase& chara) {
  const auto& fields = EncountIndex::GetEncountFieldNames(chara.className);
  return "【せいそくち】" + (fields.empty() ? "ふめい" : "\n" + text::join(fields, "\n"));
}

std::string moveTitle(const SkillBase& move) {
  return move.name + "\n属:" + move.getEleStr() +
         fmt::format(" 威:{} 命:{} P:{}", move.power, move.skillPar, move.ppMax);
}

std::string moveDescription(const SkillBase& move) {
  return move.getEffectTypeStr() + move.getFluctParStr() + move.getFluctMyStr() + move.getFluctTargetStr() +
         move.getOtherSetsumei() + move.setsumei;
}

void showMove(GameObject& row, const SkillBase* move) {
  row.get<look::Plate>()->skin = move ? look::Skin::Card : look::Skin::Field;
  screens::textOf(row, "WazaText")->text = move ? moveTitle(*move) : "";
  screens::textOf(row, "WazaSetumeiText")->text = move ? moveDescription(*move) : "";
  const auto icon = row.child("Element");
  icon->setActive(move != nullptr);
  if (move) icon->get<Image>()->sprite = sprites::get(fmt::format("Icon/element{}", move->ele));
}

/// The pictures of the items that it drops, side by side.
void showDropImages(const Ref<GameObject>& line, const CharaBase& chara) {
  CommonFunc::DestroyChildren(line);
  const auto count = dropsOf(chara).size();
  line->setActive(count > 0);
  const float side = std::min(110.0f, line->size().x / float(std::max<size_t>(count, 1)) - 10);
  std::set<std::string> shown;
  for (const std::string& className : chara.itemDrop.getItemClassNames()) {
    if (!shown.insert(className).second) continue;
    const auto place = look::plate(line, "Drop", {0, 0, side, side}, look::Skin::Field);
    look::picture(place, "Image", {0, 0, side * 0.73f, side * 0.73f}, ItemBase::create(className, 1)->getImagePath());
  }
}

}  // namespace

void Popup::open(std::shared_ptr<CharaBase> chara, ZukanListScript::Charas foundCharas) {
  const auto popup = screens::openPopup("Zukan/ZukanCharaSyousaiPopup")->get<Popup>();
  popup->syousaiChara = std::move(chara);
  popup->foundCharas = std::move(foundCharas);
  popup->updateCharaSyousaiPopup();
}

void Popup::updateCharaSyousaiPopup() {
  const CharaBase& chara = *syousaiChara;
  const auto box = window->child("AABox");
  CommonFunc::DestroyChildren(box);
  look::creatureCard(box, "AA", {0, 0, box->size().x, box->size().y}, chara.getImagePath(), chara.ele);

  const auto write = [this](const std::string& path, const std::string& words) {
    screens::textOf(*window, path)->text = words;
  };
  write("TitlePlate/TitleText", chara.name);
  write("TextBox/StatusText", statusText(chara));
  write("TextBox/Growth/StatusBar", barsText(chara));
  write("TextBox/PassiveText", getPassiveText(chara));
  const auto notes = window->child("TextBox2")->getBelow<ScrollView>();
  screens::textOf(*notes->content, "DropItemText")->text = dropsText(chara);
  screens::textOf(*notes->content, "SeisokuchiText")->text = habitatText(chara);
  showDropImages(notes->content->child("DropImages"), chara);
  notes->setOffset(0);
  for (size_t i = 0; i < moveRows; i++)
    showMove(*window->child(fmt::format("TextBox3/WazaSetumeiList/WazaRecord{}", i + 1)),
             i < chara.skills.size() ? chara.skills[i].get() : nullptr);
  showPage();
}

void Popup::showPage() {
  for (int i = 0; i < std::ssize(pages); i++) window->child(pages[i].box)->setActive(i == textBoxMode);
  screens::textOf(*window, "Buttons/ChangeTextBoxButton/Text")->text = pages[textBoxMode].nextWords + std::string("へ");
}

void Popup::pushChangeTextBoxButton() {
  textBoxMode = (textBoxMode + 1) % int(std::size(pages));
  showPage();
  AudioScript::startSE_karuiSelect1();
}

void Popup::browse(int step) {
  if (!CommonFunc::singleTouchCheck() || foundCharas.empty()) return;
  AudioScript::startSE_karuiSelect1();
  const auto count = std::ssize(foundCharas);
  const auto shown =
      std::ranges::find_if(foundCharas, [this](const auto& one) { return one->zukanNo == syousaiChara->zukanNo; });
  // A creature can be recorded as beaten without being recorded as met.
  if (shown == foundCharas.end())
    syousaiChara = step > 0 ? foundCharas.front() : foundCharas.back();
  else
    syousaiChara = foundCharas[size_t((shown - foundCharas.begin() + step + count) % count)];
  updateCharaSyousaiPopup();
}

void Popup::pushWazaButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  screens::openPopup("Yousu/WazaPopup")->get<WazaPopupScript>()->chara = syousaiChara;
  AudioScript::startSE_Select1();
}

void Popup::pushDropItemButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto popup = screens::openPopup("Zukan/DropItemPopup");
  screens::textOf(*popup, "Frame/DropPopupTitle")->text = syousaiChara->name + "　が落とすアイテム";
  screens::textOf(*popup, "Frame/DropPopupText")->text = dropPopupText(*syousaiChara);
  showDropImages(popup->child("Frame/DropImages"), *syousaiChara);
}

void Popup::copyButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  device::setClipboard(art::creatureText(syousaiChara->getImagePath()));
  TojiruPopupScript::create("アスキーアートをクリップボードにコピーしました！");
}

void Popup::pushTojiruButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

// The templates

namespace {

using look::Type;

constexpr look::Area pageArea{0, -110, 816, 680};

void addStatusPage(look::Parent window) {
  const auto page = look::plate(window, "TextBox", pageArea);
  look::text(page, "StatusText", {0, 226, 760, 190}, "")->wraps = false;
  const auto growth = look::plate(page, "Growth", {0, -36, 776, 310}, look::Skin::Field);
  look::text(growth, "Caption", {286, -124, 160, 36}, "成長のしかた", Type::Small, Align::Right)->color = palette::mist;
  // The labels and the bars have one type, so that their lines meet. The strokes are stretched into blocks.
  constexpr float stretch = 2.3f, barsWidth = 480;
  const auto labels = look::text(growth, "StatusLabel", {-236, -10, 250, 280},
                                 "HP\nちから\nぼうぎょ\nはやさ\nまりょく\nまほうぼうぎょ", Type::Heading);
  const auto bars = look::text(growth, "StatusBar", {126, -10, barsWidth / stretch, 280}, "", Type::Heading);
  for (const auto& text : {labels, bars}) {
    text->size = 32;
    text->rise = Rise::Top;
    text->wraps = false;
  }
  bars->color = palette::lime;
  bars->outline = 0;
  bars->object().setScale({stretch, 1, 1});
  look::text(page, "PassiveText", {0, -264, 760, 124}, "", Type::Small)->color = palette::butter;
}

void addHabitatPage(look::Parent window) {
  const auto page = look::plate(window, "TextBox2", pageArea);
  const auto notes = look::list(look::anchored(page, "Inside", 30, 24, 30, 24), "Notes", {}, 30);
  look::line(notes, "DropImages", {0, 0, 756, 110}, 10)->get<Stack>()->along = Stack::Side::Start;
  for (const char* name : {"DropItemText", "SeisokuchiText"}) look::paragraph(notes, name, {0, 0, 756, 60}, "");
}

void addMovesPage(look::Parent window) {
  constexpr float gap = 8, height = (pageArea.height + gap) / moveRows - gap;
  const auto page = look::group(window, "TextBox3", pageArea);
  const auto rows = look::column(page, "WazaSetumeiList", {0, 0, pageArea.width, pageArea.height}, gap);
  for (int i = 1; i <= moveRows; i++) {
    const auto row = look::plate(rows, fmt::format("WazaRecord{}", i), {0, 0, pageArea.width, height});
    look::icon(row, "Element", {-360, 34}, "");
    const auto title = look::text(row, "WazaText", {34, 34, 700, 76}, "", Type::Heading);
    title->size = 28;
    title->wraps = false;
    look::text(row, "WazaSetumeiText", {0, -38, 770, 68}, "", Type::Small)->size = 26;
  }
}

void addButtons(look::Parent window, Popup* script) {
  const auto buttons = look::group(window, "Buttons", {0, -570, 816, 210});
  const auto add = [&](const char* name, look::Area area, const char* words, void (Popup::*push)(),
                       look::Skin skin = look::Skin::Normal) {
    look::button(buttons, name, area, words, skin)->listen(script, push);
  };
  add("WazaButton", {-276, 56, 264, 96}, "技一覧", &Popup::pushWazaButton);
  add("DropItemButton", {0, 56, 264, 96}, "落とすモノ", &Popup::pushDropItemButton);
  add("ChangeTextBoxButton", {276, 56, 264, 96}, "", &Popup::pushChangeTextBoxButton, look::Skin::Primary);
  look::iconButton(buttons, "PrevButton", {-358, -52}, "arrow-left")->listen(script, &Popup::pushPrevButton);
  look::iconButton(buttons, "NextButton", {358, -52}, "arrow-right")->listen(script, &Popup::pushNextButton);
  screens::backButton(buttons, "CloseButton", {0, -52, 420, 100}, "とじる")->listen(script, &Popup::pushTojiruButton);
}

const DefineTemplate details("Zukan/ZukanCharaSyousaiPopup", [](GameObject& root) {
  const auto script = root.add<Popup>().get();
  const auto window = look::popup(root, "SyousaiWindow", {0, -10, 880, 1420}, "タビロンのくわしい記録");
  script->window = window->object();
  screens::textOf(window->object(), "TitlePlate/TitleText")->wraps = false;
  look::group(window, "AABox", {0, 452, 816, 416});
  look::button(window, "CopyButton", {312, 296, 170, 80}, "コピー", look::Skin::Quiet)
      ->listen(script, &Popup::copyButton);
  addStatusPage(window);
  addHabitatPage(window);
  addMovesPage(window);
  addButtons(window, script);
});

const DefineTemplate drops("Zukan/DropItemPopup", [](GameObject& root) {
  const auto frame = look::popup(root, "Frame", {0, 0, 800, 800});
  const auto title = look::text(frame, "DropPopupTitle", {0, 320, 720, 90}, "", Type::Heading, Align::Center);
  title->color = palette::butter;
  title->wraps = false;
  look::line(frame, "DropImages", {0, 210, 730, 110}, 10);
  look::plate(frame, "Ground", {0, -54, 730, 386});
  look::text(frame, "DropPopupText", {0, -54, 680, 350}, "", Type::Body, Align::Center);
  screens::onTap(screens::backButton(frame, "CloseButton", {0, -316, 420, 100}, "とじる"), [&root] {
    AudioScript::startSE_Modoru1();
    root.destroy();
  });
});

}  // namespace

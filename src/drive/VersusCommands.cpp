// Commands for live battles between several games.
#include <chrono>
#include <random>

#include "battle/BattleEnemyScript.h"
#include "battle/BattleIrekae.h"
#include "battle/BattleMenu.h"
#include "battle/BattleMikataScript.h"
#include "catalogue/Catalogue.h"
#include "core/status/Possessions.h"
#include "core/status/Weather.h"
#include "drive/Command.h"
#include "drive/SetScene.h"
#include "engine/device/Settings.h"
#include "model/CharaBox.h"
#include "model/ModelHooks.h"
#include "versus/duel/VersusBattle.h"
#include "versus/live/FieldPhotonTaisenChipScript.h"

namespace {

const DefineCommand roomsCommand("rooms", [](Script& s, Words& w) {
  s.driver();
  Settings::set("service.rooms", w.text("an address"));
});

const DefineCommand timeLimitCommand("timelimit", [](Script&, Words& w) {
  VersusBattle::timeLimitCntMax = int(w.number("frames"));
});

const DefineCommand tilesCommand("tiles", [](Script& s, Words&) {
  s.driver();
  s.out << "claimed:";
  for (const auto& tile : World::all<FieldPhotonTaisenChipScript>())
    if (tile->isClaimed()) s.out << ' ' << tile->object().name() << (tile->machingFlg ? "(matched)" : "");
  s.out << ";\ncontrollers=" << World::all<BattlePhotonCPUScript>().size() << '\n';
});

/// Puts the player on an object, or DX and DY from it. Unlike `walk`, it never gets into a battle on the way.
const DefineCommand standCommand("stand", [](Script& s, Words& w) {
  s.driver();
  const std::string name = w.text("a name");
  const auto place = World::find(name), player = World::find("Player");
  if (!place || !player) throw DriveError("nobody can stand on " + name);
  const Vec2 offset = w.more() ? w.point() : Vec2();
  player->setWorldPosition(place->worldPosition() + Vec3{offset.x, offset.y, 0});
  s.driver().frames(4);
});

// Parties

template <class T>
const T& anyOf(const std::vector<T>& all, std::mt19937& random) {
  return all[random() % all.size()];
}

std::shared_ptr<ItemBase> randomItem(int type, std::mt19937& random) {
  static const auto names = catalogue::classNames<ItemRow>();
  for (;;) {
    const auto item = ItemBase::create(anyOf(names, random), 1);
    if (item->mochimonoType != type) continue;
    item->hosei = random() % 4;
    return item;
  }
}

/// Any creatures with any equipment and taught moves; one in five knows the move that is named. Nothing is saved.
const DefineCommand partyCommand("randomparty", [](Script& s, Words& w) {
  passStartUp(s.driver());
  std::mt19937 random(unsigned(w.number("a seed")));
  const std::string favourite = w.more() ? w.text("a move") : "";
  auto creatures = catalogue::classNames<CharaRow>();
  const auto moves = catalogue::classNames<SkillRow>();
  std::shuffle(creatures.begin(), creatures.end(), random);
  creatures.resize(2 + random() % 3);

  CharaList& party = *CommonStatus::charaBox->boukenMember;
  party.clear();
  for (const Name name : creatures) {
    const auto chara = party.emplace_back(CharaBase::create(name, 50, random() % 6));
    for (const int type : {MOCHIMONOTYPE_BUKI, MOCHIMONOTYPE_BOUGU, MOCHIMONOTYPE_OTHER})
      if (random() % 2) chara->items.push_back(randomItem(type, random));
    for (size_t place = 0; place < 4; place++)
      if (random() % 2) chara->repSkills[place] = SkillBase::create(anyOf(moves, random));
    if (!favourite.empty() && random() % 5 == 0) chara->repSkills[0] = SkillBase::create(favourite);
  }
});

// The battle

std::string describe(const BattleBaseScript& side) {
  std::string text;
  for (const auto& c : side.chara->getMyBattleMember()) {
    text += fmt::format("  {}{} hp={}/{} ail={} ele={} stats={},{},{},{},{} percent={},{},{},{},{},{},{} pp=",
                        c == side.chara ? '*' : ' ', std::string_view(c->className), c->hp, c->maxHp, c->ail, c->ele,
                        c->str, c->def, c->spd, c->mgc, c->mdf, c->strPar, c->defPar, c->spdPar, c->mgcPar, c->mdfPar,
                        c->hitPar, c->avePar);
    for (const auto& move : c->getAllSkills()) text += fmt::format("{},", move->pp);
    text += '\n';
  }
  return text + fmt::format("   used {}\n", !side.skill ? "" : std::string_view(side.skill->className));
}

/// The same text on every device: the sides are in the order of their players' ids.
std::string describeBattle() {
  const std::string near = describe(*BattleSides::mikata()), far = describe(*BattleSides::enemy());
  return fmt::format("turn weather={} for {}\n{}", CommonStatus::getWeather(), CommonStatus::weatherNokoriTurn,
                     modelHooks.firstOfEqual() ? near + far : far + near);
}

void click(const char* name) { World::find(name)->get<Button>()->click(); }

/// One press. A move without PP or a creature that can't come in is followed by another try.
void pressAnything(std::mt19937& random) {
  if (const auto popup = World::find("TojiruPopup")) return popup->destroy();
  if (const auto list = World::any<IrekaeListScript>()) {
    const auto button = anyOf(World::all<IrekaeCharaButtonScript>(), random)->get<Button>();
    if (button->interactable)
      button->click();
    else if (!list->mikataDeathIrekaeFlg)
      click("IrekaeBackButton");
  } else if (World::find("WazaMenu")) {
    click(fmt::format("Waza{}", random() % 4).c_str());
  } else {
    click(random() % 4 ? "TatakauButton" : "IrekaeButton");
  }
}

/// Sends a choice that no button has checked, as a changed game could.
const DefineCommand chooseCommand("choose", [](Script&, Words& w) {
  const BattleCtrl ctrl = w.text("move or member") == "move" ? CTRL_PUSH_WAZA : CTRL_PUSH_IREKAE_CHARA;
  battle::report(ctrl, int(w.number("an index")));
});

/// Waits for a live battle, plays or watches it, and prints the state after each turn. It returns at the end, or when
/// it would have to choose after TURNS turns.
const DefineCommand versusCommand("versus", [](Script& s, Words& w) {
  std::mt19937 random(unsigned(w.number("a seed")));
  const int mostTurns = w.count("TURNS", 1000);
  GameDriver& driver = s.driver();
  auto lastTurn = std::chrono::steady_clock::now();
  const auto nextFrame = [&] {
    if (std::chrono::steady_clock::now() > lastTurn + std::chrono::seconds(90))
      throw DriveError("the live battle doesn't go on");
    driver.frames(1);
  };

  while (!VersusBattle::current()) nextFrame();
  int turns = 0;
  VersusBattle::onTurnEnded.listen(Owner::process(), [&] {
    turns++;
    lastTurn = std::chrono::steady_clock::now();
    s.out << describeBattle();
  });
  struct StopsPrinting {
    ~StopsPrinting() { VersusBattle::onTurnEnded.clear(); }
  } const stopsPrinting;
  for (; VersusBattle::current(); nextFrame()) {
    if (!VersusBattle::current()->awaitsPlayer()) continue;
    if (turns >= mostTurns && !World::any<IrekaeListScript>()) break;
    pressAnything(random);
  }
});

}  // namespace

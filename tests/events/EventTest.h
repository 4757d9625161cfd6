/*
 * Fixture that turns a talk or a battle into plain values a test can compare. enterWith() builds
 * the room and sets npc, bump() walks into the character, and read() taps the window away and
 * returns its lines. If the event starts a battle, decideBattle() ends it at once, after which
 * read() gives the rest. The window is looked up by name at each call, so window() can be null
 * between steps.
 */
#pragma once

#include "battle/BattleMikataScript.h"
#include "core/status/Possessions.h"
#include "drive/LoggedErrors.h"
#include "events/FieldEventBase.h"
#include "events/FieldMessageScript.h"
#include "field/FieldNpcScript.h"
#include "field/FieldTest.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"

/// A small field with one character to the player's right.
class EventTest : public FieldTest {
protected:
  using Texts = std::vector<std::string>;
  static inline const Rows room = {"#########",  //
                                   "#.......#",  //
                                   "#...@a..#",  //
                                   "#.......#",  //
                                   "#########"};

  EventTest() {
    // Events that leave for this scene arrive on a bare canvas, so a test can check the arrival
    // without the real screen.
    replaceScene("Bouken", [] { GameObject::make("Canvas"); });
  }

  void enterWith(std::function<void(FieldNpcScript&)> author) {
    // The callback runs again on reload() and then points npc at the new character. That is why
    // author is captured by value: the caller's copy may be gone by then. Changes made to npc
    // outside author are lost on a reload.
    enter(room, [this, author] {
      npc = place("Field/Npc", 'a', "NPCBox")->get<FieldNpcScript>();
      npc->chipFilePath = "CharaChip/ギコチップ";
      author(*npc);
    });
  }
  void enterWith(const std::string& className, const std::string& arg0 = "", const Texts& argList = {}) {
    enterWith([=](FieldNpcScript& npc) {
      npc.eventClassName = className;
      npc.eventClassCreateArg0 = arg0;
      npc.eventClassCreateArgList = argList;
    });
  }

  static Ref<FieldMessageScript> window() {
    const auto object = World::find("FieldMessage");
    return object ? object->get<FieldMessageScript>() : nullptr;
  }
  // Needs an open window; check window() first.
  static std::string line() { return window()->MessageText->text; }

  /// Walks to the right until something stops the player.
  void bump(int frames = 20) {
    driver.frames(2);
    // By default up to ten steps of two frames. Control is checked between steps, so the walk
    // stops once an event has taken over.
    for (int i = 0; i < frames && player().checkControlable(); i += 2) walk(direction::right, 2);
  }
  /// Taps through until no window is left; gives the first row of each line.
  Texts read() {
    Texts rows;
    // The limit of 30 rows ends a talk that never closes. The window is then still open, so
    // isFree() reports it.
    while (window() && rows.size() < 30) {
      const std::string text = line();
      rows.push_back(text.substr(0, text.find('\n')));
      // One tap may only complete the line, so a second is allowed. If the first already moved on,
      // the text differs and the loop stops before skipping a line.
      for (int taps = 0; taps < 2 && window() && line() == text; taps++) {
        driver.press("MessageFrame");
        driver.frames(1);
      }
    }
    return rows;
  }
  Texts talk() {
    bump();
    return read();
  }

  /// Ends the battle that is starting as if that side had fallen; gives the foes as "class level".
  Texts decideBattle(bool isWon) {
    driver.untilObject("TatakauButton", 300);
    const CharaBox& box = *CommonStatus::charaBox;
    Texts foes;
    for (const auto& foe : *box.battleEnemys)
      foes.push_back(fmt::format("{} {}", std::string(foe->className), foe->lv));
    // battleEnd() isn't told who won, so the hp must be set before it is called. The foes are
    // listed above while their battle still exists.
    for (const auto& fallen : isWon ? *box.battleEnemys : *box.battleMember) fallen->hp = 0;
    World::any<BattleMikataScript>()->battleEnd();
    driver.frames(15);
    return foes;
  }

  static bool isFree() { return player().checkControlable() && !World::find("MenuNoClick") && !window(); }
  static bool isOn(const std::string& code, int group = 600001) { return FieldEventBase::isEventFlgCheck(code, group); }
  static int64_t count(const std::string& itemClassName) {
    const auto item = CommonStatus::itemBox->fiindItemForClassName(itemClassName);
    return item ? item->num : 0;
  }
  static bool hasTitle(const std::string& className) {
    // Exactly one, so a title granted twice fails as well.
    return std::ranges::count(CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA), className) == 1;
  }

  Ref<FieldNpcScript> npc;
};

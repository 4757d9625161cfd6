#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <vector>

#include "engine/Signal.h"
#include "events/BattleBGMType.h"

class CharaBase;
class FieldEventBase;

/// The words in which story events are written. One file holds one place:
///
///   const Place tower([] {
///     talk("FieldEvent00036", {"ここはタビタワー"});
///     trainer("FieldEvent00037", {giko("おいゴルァ！")})
///         .foes({{"Chara00031", 1}, {"Chara00032", 1}})
///         .after({giko("オレの　さいたまが…")})
///         .later({giko("可愛かっただろ？"), tavi(9, "暑苦しかったタビ")});
///   });
///
/// Each step is an event class of its own: "FieldEvent00037", then "_2", "_3" and the replacement "b". All share one
/// flag, whose code is the first name and whose group follows from its number. A row of the window holds 23 full-width
/// characters, a line four rows. Place files switch clang-format off and keep each line of talk on a row of its own.
/// What these words can't say is a class derived from `FieldEventBase`.
namespace story {

// Conditions

struct Condition {
  enum class Kind { Item, Creature, Flag, NoFlag };
  Kind kind;
  const char* name;
  int saveGroup = 0;
};
constexpr Condition holds(const char* itemClassName) { return {Condition::Kind::Item, itemClassName}; }
constexpr Condition owns(const char* charaClassName) { return {Condition::Kind::Creature, charaClassName}; }
constexpr Condition isOn(const char* flgCode, int saveGroup) { return {Condition::Kind::Flag, flgCode, saveGroup}; }
constexpr Condition isOff(const char* flgCode, int saveGroup) { return {Condition::Kind::NoFlag, flgCode, saveGroup}; }

// Lines

struct Branch;

/// A page of the message window. A plain text is narration.
struct Line {
  constexpr Line(const char* text, const char* sheet = "", int frame = 0, const char* name = "")
      : text(text), sheet(sheet), frame(frame), name(name) {}
  constexpr explicit Line(const Branch& branch) : branch(&branch) {}
  const char *text = "", *sheet = "";
  int frame = 0;
  const char* name = "";
  const Branch* branch = nullptr;

  using Act = void (*)(FieldEventBase&);
  /// Starts something; taps do nothing until the signal has fired.
  using Wait = std::shared_ptr<engine::Signal<>> (*)(FieldEventBase&);
  /// These run when the line is put up. A line whose text is `nullptr` leaves the text before it standing.
  Act act = nullptr;
  Wait wait = nullptr;
};
constexpr Line doing(Line::Act act, Line line) {
  line.act = act;
  return line;
}
constexpr Line awaiting(Line::Wait wait, Line line) {
  line.wait = wait;
  return line;
}
using Lines = std::initializer_list<Line>;

/// Chosen once, when the scene starts.
Line when(Condition condition, Lines yes, Lines no = {});

/// The portrait faces the reader unless a frame is given: 4 looks right, 10 left.
struct Speaker {
  const char* sheet;
  /// For the name plate, where the sheet's own name is another's.
  const char* name = "";
  constexpr Line operator()(const char* text) const { return {text, sheet, 7, name}; }
  constexpr Line operator()(int frame, const char* text) const { return {text, sheet, frame, name}; }
};
inline constexpr Speaker tavi{"CharaChip/タビーチップ"};
inline constexpr Speaker shi{"CharaChip/しぃチップ"};
inline constexpr Speaker giko{"CharaChip/ギコチップ"};
inline constexpr Speaker ahya{"CharaChip/アヒャチップ"};
inline constexpr Speaker boon{"CharaChip/ブーンチップ"};
inline constexpr Speaker dokuo{"CharaChip/ドクオチップ"};
inline constexpr Speaker haahaa{"CharaChip/ハァハァチップ"};
inline constexpr Speaker hage{"CharaChip/ハゲチップ"};
inline constexpr Speaker ichisan{"CharaChip/１さんチップ"};
inline constexpr Speaker matari{"CharaChip/マターリチップ"};
inline constexpr Speaker nyu{"CharaChip/ニュッチップ"};
inline constexpr Speaker onigiri{"CharaChip/おにぎりチップ"};
inline constexpr Speaker owata{"CharaChip/オワタチップ"};
inline constexpr Speaker uchujin{"CharaChip/うちゅー人チップ"};
inline constexpr Speaker yokan{"CharaChip/ようかんマンチップ"};
inline constexpr Speaker morala{"CharaChip/モララーチップ"};
inline constexpr Speaker neko{"CharaChip/一般ネコチップ"};
inline constexpr Speaker stopman{"CharaChip/ストップマンチップ"};
inline constexpr Speaker syakin{"CharaChip/シャキーンチップ"};
inline constexpr Speaker syobon{"CharaChip/しょぼーんチップ"};

// Effects. They happen when the first line of their step is put up, and are saved together in their order: gains first,
// then the flag, then a price. A game that ends in between may then leave something too much, but never too little.

using Effect = std::function<void(FieldEventBase&)>;
using Effects = std::initializer_list<Effect>;
enum class Way { Up, Right, Down, Left };

/// Tested each time the step runs.
Effect check(Condition condition, Effects yes, Effects no = {});
Effect flagOn();
/// The character goes when the event ends; this belongs in its last step.
Effect vanish();
Effect give(const char* itemClassName, int num = 1);
/// One of them.
Effect useUp(const char* itemClassName);
/// All of them.
Effect takeAway(const char* itemClassName);
Effect join(const char* charaClassName, int lv);
Effect title(const char* syougouClassName);
/// The whole party, with its sound.
Effect heal();
/// The player walks when the event has ended; `ticks` count at 60 a second.
Effect autoWalk(Way way, int ticks = 10);
/// The player walks while the lines show.
Effect walkNow(Way way, int ticks);
Effect sound(void (*startSE)());
/// Removes the object of that name with the door sound, and sets the flag. Without the object nothing happens.
Effect openDoor(const char* objectName);
/// Rulers have it in their `later` for old saves: there the prize came a step after the flag, and could be lost.
Effect giveIfMissing(const char* itemClassName);

// Events

struct Foe {
  const char* className;
  /// Before the levels that resets of the story add.
  int baseLv;
  int hosei = 0;
  /// Changes stats, moves or items; the stats are worked out anew afterwards.
  void (*prepare)(CharaBase&) = nullptr;

  enum class Level { Base, AboveParty, Fixed };
  Level level = Level::Base;
  std::vector<const char*> items{};
  std::vector<std::pair<size_t, const char*>> moves{};

  /// The items act through their hooks; they add stats only where `prepare` follows.
  Foe holding(std::initializer_list<const char*> itemClassNames) const;
  /// In a slot of `repSkills`.
  Foe knowing(size_t slot, const char* skillClassName) const;
  Foe changedBy(void (*change)(CharaBase&)) const;
};
/// So many levels above the highest of the party.
inline Foe aboveParty(const char* className, int levels) {
  return {className, levels, 0, nullptr, Foe::Level::AboveParty};
}
/// Resets of the story don't raise it.
inline Foe fixedLevel(const char* className, int lv) { return {className, lv, 0, nullptr, Foe::Level::Fixed}; }

/// Starts a battle as the effect of a hand-written step.
void fight(FieldEventBase& event, const std::vector<Foe>& foes, BattleBGMType music = BattleBGMType::Taisen2);
/// The lines as a hand-written class adds them.
void say(FieldEventBase& event, Lines lines);
/// Appends to the lines that were added last.
void sayMore(FieldEventBase& event, Lines lines);
/// For an override of `end`: covers the screen, ends the event and changes the scene.
void fadeTo(FieldEventBase& event, const char* sceneName);

/// A gift, and the line that announces it.
struct Prize {
  const char* itemClassName;
  int num;
  const char* line;
};
inline constexpr Prize fiveFragments{"Item00003", 5, "ムーンストーンの欠片を5個手に入れた！！"};

struct Step;

/// The step that was written last.
class Event {
public:
  explicit Event(Step& step) : step_(&step) {}

  /// Another set of lines; each talk draws one.
  Event orSay(Lines lines);
  Event does(Effects effects);
  /// Tested at each talk: while it holds, these lines are all that happens.
  Event unless(Condition condition, Lines lines);

  /// The next step: "_2", "_3" and so on, or with the given suffix.
  Event then(Lines lines = {}, const char* suffix = nullptr);
  /// The next step is a class that stands elsewhere.
  Event goesOn(const char* className);
  /// A battle as the next step; what follows is for winners.
  Event foes(std::initializer_list<Foe> foes, BattleBGMType music = BattleBGMType::Taisen2);
  /// The next step, which sets the flag after all its other effects.
  Event after(Lines lines);
  /// Gives the first, or the second to a player who holds that, in this step; its line is the next step.
  Event prize(Prize first, Prize instead);
  /// In this battle step: the character can't be pushed afterwards.
  Event standingStill();
  /// Tested with the effect: without any of them the event ends after this step.
  Event goesOnOnlyIf(std::initializer_list<Condition> oneOf);
  /// Runs when this step has ended the event and the player is free.
  Event atEnd(Effect effect);
  /// After its lines, the screen fades to another scene.
  Event fadesTo(const char* sceneName);

  /// The replacement "b", which runs instead of the whole event once the flag is on.
  Event later(Lines lines);
  Event replacedBy(const char* className);
  /// The character is not in the scene when the flag is on at its start.
  Event goneOnceFlagged();
  /// The character is not in the scene when this holds at its start.
  Event goneIf(Condition condition);
  /// Another flag than the event's own; without a group, in the group of the event's number.
  Event flag(const char* flgCode, int saveGroup = 0);

private:
  Step* step_;
};

Event talk(const char* className, Lines lines);
/// The step "_2" of an event whose first step is a hand-written class.
Event stepsOf(const char* className, Lines lines = {});
/// A challenge; `foes`, `after` and `later` follow.
inline Event trainer(const char* className, Lines lines) { return talk(className, lines); }
Event pickUp(const char* className, const char* itemClassName, int num, Lines lines);
/// One item, with the gift sound.
Event chimingPickUp(const char* className, const char* itemClassName, const char* line);
/// Not in the scene for a player who holds the item; it comes back when he has lost it. With the gift sound.
Event keyItem(const char* className, const char* itemClassName, Lines lines);
/// The same for an action item, which also appears on the shortcut bar. Never given twice.
Event tool(const char* className, const char* itemClassName, Lines lines);
/// A pick-up that is also gone for a player who has the item from elsewhere.
Event uniquePickUp(const char* className, const char* itemClassName, Lines lines);
/// Uses up a key and goes. Doors of different places take the same kind of key, so it also opens for a player who has
/// found the door's own key and spent it elsewhere.
Event lockedDoor(const char* className, Condition ownKeyFound, const char* key = "Item00004",
                 Lines locked = {"扉には鍵がかかっている"}, Lines opened = {"カギを使って扉を開けた！"});
/// The step "b" heals.
Event fullHeal(const char* className, Lines lines, Lines healed = {"タビロンが元気になった！"});
/// Opens a template after the lines; the event ends when it closes.
Event openScreen(const char* className, const char* prefabPath, Lines lines);
/// Sets the flag for a player with the pass, and walks any other back; `later` or `replacedBy` follows.
Event guard(const char* className, const char* pass, Way back, Lines lines);
/// A creature joins, once; a player who owns it has `instead`. `later` follows.
Event gift(const char* className, const char* charaClassName, int lv, const Effect& instead, Lines lines);

/// Registers the events of a file when the program starts.
struct Place {
  explicit Place(void (*events)()) { events(); }
};

}  // namespace story

/*
 * Turns the chained calls of the story files into field events. The calls fill Steps that stay in
 * memory, and registered() gives FieldEvents a factory that makes a StoryEvent from a Step by
 * class name. A StoryEvent builds its messages and, unless nextNeeds holds it back, its next event
 * in the constructor, so a chain and its when() tests are settled before the first effect runs.
 * Effects then run step by step in originalExec(). The steps of one event share the flag code and
 * save group kept in their first step.
 */
#include "events/story/Verbs.h"

#include <deque>
#include <optional>

#include "action/menu/ActionFieldShortcutButtonsScript.h"
#include "core/CommonFunc.h"
#include "core/SceneChanger.h"
#include "core/status/Possessions.h"
#include "events/FieldEvents.h"
#include "events/UtilityEvents.h"
#include "field/FieldControl.h"
#include "menu/AudioScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "save/SaveGroups.h"

namespace story {

// A Line made by when() only points at its Branch, so that Branch must neither move nor be freed;
// the deque in when() sees to both.
struct Branch {
  Condition condition;
  std::vector<Line> yes, no;
};

/// What the verbs have said of one event class.
struct Step {
  std::string className;
  /// The first step of the event, which has the flag and counts the steps.
  Step* first = this;
  // Only the values in the first step count, since StoryEvent reads this and saveGroup through
  // first.
  std::string flgCode;
  int saveGroup = 0;
  // Starts at 1 for the first step itself, so the first name then() makes up ends in _2.
  int steps = 1;

  std::vector<std::vector<Line>> sets;
  std::vector<Effect> effects;
  bool setsFlag = false;
  // These are names and not pointers. They are looked up when a StoryEvent is built, so an event
  // may name one that is registered further down or in another file.
  std::string next, replacement;
  bool isGoneOnceFlagged = false;
  std::vector<Condition> goneIf;
  Effect atEnd;
  const char* fadesTo = nullptr;
  /// Tested at each start: `yes` is said instead of the whole event.
  std::optional<Branch> unless;
  /// Tested with the effect: without any of them the event ends here. Empty: it always goes on.
  std::vector<Condition> nextNeeds;
};

namespace {

bool isMet(const Condition& condition) {
  switch (condition.kind) {
    case Condition::Kind::Item:
      return FieldEventBase::itemExistsCheck(condition.name);
    case Condition::Kind::Creature:
      return FieldEventBase::charaExistsCheck(condition.name);
    case Condition::Kind::Flag:
      return FieldEventBase::isEventFlgCheck(condition.name, condition.saveGroup);
    case Condition::Kind::NoFlag:
      return !FieldEventBase::isEventFlgCheck(condition.name, condition.saveGroup);
  }
  return false;
}

// A when() is decided here: only the lines of the chosen side are added, and an empty side adds
// nothing. Branches may nest. The act and wait closures hold the event by reference, so the
// messages must not outlive it.
std::vector<FieldMessage> messagesOf(FieldEventBase& event, const std::vector<Line>& lines) {
  std::vector<FieldMessage> messages;
  for (const Line& line : lines) {
    if (const Branch* branch = line.branch) {
      std::ranges::move(messagesOf(event, isMet(branch->condition) ? branch->yes : branch->no),
                        std::back_inserter(messages));
      continue;
    }
    FieldMessage& message = messages.emplace_back(line.sheet, line.frame, std::nullopt);
    message.name = line.name;
    if (line.text) message.text = line.text;
    if (line.act) message.act = [&event, act = line.act] { act(event); };
    if (line.wait) message.subjectAct = [&event, wait = line.wait] { return wait(event); };
  }
  return messages;
}

std::shared_ptr<CharaBase> newCreature(const char* className, int64_t lv, int64_t hosei) {
  auto chara = CharaBase::create(className, lv, hosei);
  if (!chara) throw std::runtime_error(fmt::format("an event needs the creature {}", className));
  return chara;
}

std::shared_ptr<CharaBase> newFoe(const Foe& foe) {
  const int64_t party = foe.level == Foe::Level::AboveParty ? CommonStatus::charaBox->getBoukenMemberMaxLv() : 0;
  // With a best party member of level 40 and a baseLv of 2, AboveParty passes 42 to
  // getBattleEnemyLv(). Fixed skips that call and uses baseLv as it is.
  const int64_t lv = foe.level == Foe::Level::Fixed ? foe.baseLv : FieldEventBase::getBattleEnemyLv(party + foe.baseLv);
  const auto chara = newCreature(foe.className, lv, foe.hosei);
  for (const char* item : foe.items) chara->items.push_back(newItem(item, 1));
  // at() throws for a slot that doesn't exist. If a slot is named twice, the later knowing() wins.
  for (const auto& [slot, move] : foe.moves) chara->repSkills.at(slot) = SkillBase::create(move);
  // prepare comes after items and moves, so it has the last word on them. enh() has to follow it
  // to work on the changed values.
  if (foe.prepare) {
    foe.prepare(*chara);
    chara->enh();
  }
  return chara;
}

class StoryEvent : public FieldEventBase {
public:
  explicit StoryEvent(const Step& step) : step_(step) {
    setFlgCodeAndSaveGroup(step.first->flgCode, step.first->saveGroup);
    if (step.isGoneOnceFlagged) setDestoryFlgCode(flgCode, saveGroup);
    // Tested once, when the event is made. An item gained after that doesn't remove it, which is
    // why tool() and uniquePickUp() test again in their effects.
    if (std::ranges::any_of(step.goneIf, isMet)) destory = true;
    if (step.atEnd) eventEndAction = [this] { step_.atEnd(*this); };
    // The replacement is built along with this event, so replacements that led back to this one
    // would recurse without end.
    if (!step.replacement.empty()) replaceEvent = FieldEvents::create(step.replacement);
    build();
  }

  // The answer may have changed since construction. The rebuild also makes the next event anew, so
  // its when() lines are chosen afresh.
  void beforeExec() override {
    if (step_.unless) build();
  }

  // The needs are tested last, so they see what the effects and the flag have changed. A cut-short
  // event runs no effects, and build() has left it without a next event.
  void originalExec() override {
    if (isCutShort_) return;
    for (const Effect& effect : step_.effects) effect(*this);
    if (step_.setsFlag) flagOn()(*this);
    if (!step_.nextNeeds.empty())
      nextFieldEvent = std::ranges::any_of(step_.nextNeeds, isMet) ? FieldEvents::create(step_.next) : nullptr;
  }

  void end() override { step_.fadesTo ? fadeTo(*this, step_.fadesTo) : FieldEventBase::end(); }

private:
  // Can run more than once on the same object, so it first clears what the previous run left.
  void build() {
    fieldRandomMessages.clear();
    nextFieldEvent = nullptr;
    isCutShort_ = step_.unless && isMet(step_.unless->condition);
    if (isCutShort_) return addMessages(messagesOf(*this, step_.unless->yes));
    for (const auto& set : step_.sets) addMessages(messagesOf(*this, set));
    if (!step_.next.empty() && step_.nextNeeds.empty()) nextFieldEvent = FieldEvents::create(step_.next);
  }

  const Step& step_;
  bool isCutShort_ = false;
};

// The static deque is created on first use, so static initializers in other files can call this in
// whatever order they run. It never moves its elements, which Step needs because first may point
// at the Step itself.
Step& newStep(const std::string& className, Lines lines) {
  static std::deque<Step> steps;
  Step& step = steps.emplace_back();
  step.className = className;
  if (lines.size() > 0) step.sets.emplace_back(lines);
  return step;
}

// The factory holds the step by reference, so flags, effects and lines chained on after
// registration still count.
Step& registered(Step& step) {
  FieldEvents::add(step.className,
                   [&step](const FieldEvents::Arguments&) { return std::make_shared<StoryEvent>(step); });
  return step;
}

Step& newFirstStep(const std::string& className, Lines lines) {
  Step& step = newStep(className, lines);
  const size_t digits = className.find_first_of("0123456789");
  if (digits == std::string::npos) throw std::logic_error("the event " + className + " needs a number in its name");
  // stoi stops at the first character that isn't a digit, so FieldEvent00245b counts as 245.
  // Numbers 1 to 100 give group 0, 101 to 200 group 1, and so on.
  const int number = std::stoi(className.substr(digits));
  step.flgCode = className;
  step.saveGroup = FieldEventBase::EVENT_DATA_000_100 + std::max(number - 1, 0) / 100;
  if (!save::findGroup(step.saveGroup))
    throw std::logic_error("the flag of " + className + " can't be saved: take a number up to 1200, or add the group " +
                           std::to_string(step.saveGroup) + " to save/SaveGroups.cpp");
  return step;
}

Step& addStepOf(Step& first, const std::string& suffix, Lines lines) {
  Step& step = registered(newStep(first.className + suffix, lines));
  step.first = &first;
  return step;
}

}  // namespace

Line when(Condition condition, Lines yes, Lines no) {
  static std::deque<Branch> branches;
  return Line(branches.emplace_back(Branch{condition, yes, no}));
}

// Effects

Effect check(Condition condition, Effects yes, Effects no) {
  // The condition is tested once, when the effect runs. An effect such as takeAway() can't switch
  // sides halfway.
  return [condition, yes = std::vector(yes), no = std::vector(no)](FieldEventBase& event) {
    for (const Effect& effect : isMet(condition) ? yes : no) effect(event);
  };
}

// The code and group come from the first step, so any step of an event sets the same flag.
Effect flagOn() {
  return [](FieldEventBase& event) { event.eventFlgOn(event.flgCode, event.saveGroup); };
}

Effect vanish() {
  return [](FieldEventBase& event) { event.destory = true; };
}

// The closure copies the pointer and not the characters, so the name has to outlive it, as a
// string literal does.
Effect give(const char* itemClassName, int num) {
  return [=](FieldEventBase&) { CommonStatus::itemBox->addItem(*newItem(itemClassName, num)); };
}

Effect useUp(const char* itemClassName) {
  return [=](FieldEventBase&) {
    // The result of the lookup is dereferenced at once, so the item must be known to exist.
    if (FieldEventBase::itemExistsCheck(itemClassName))
      CommonStatus::itemBox->fiindItemForClassName(itemClassName)->syouhiDec(1);
  };
}

Effect takeAway(const char* itemClassName) {
  return [=](FieldEventBase&) { CommonStatus::itemBox->deleteItem(itemClassName); };
}

Effect join(const char* charaClassName, int lv) {
  return [=](FieldEventBase&) { CommonStatus::charaBox->addCharaData(newCreature(charaClassName, lv, 0)); };
}

Effect title(const char* syougouClassName) {
  return [=](FieldEventBase&) { CommonFunc::GetSyoutou(syougouClassName); };
}

Effect heal() {
  return [](FieldEventBase&) {
    AudioScript::startSE_Zenkaihuku();
    CharaBox::zenkaihukuAndSave(*CommonStatus::charaBox->boukenMember);
  };
}

Effect autoWalk(Way way, int ticks) {
  return [=](FieldEventBase& event) { event.fieldControl->addAutoWalk(int(way), ticks); };
}

Effect walkNow(Way way, int ticks) {
  return [=](FieldEventBase& event) { event.fieldControl->addAutoWalkInEvent(int(way), ticks); };
}

Effect sound(void (*startSE)()) {
  return [=](FieldEventBase&) { startSE(); };
}

Effect openDoor(const char* objectName) {
  return [=](FieldEventBase& event) {
    const auto door = World::find(objectName);
    // Without the named object nothing happens, not even the flag.
    if (!door) return;
    door->destroy();
    AudioScript::startSE_OpenDoor();
    event.eventFlgOn(event.flgCode, event.saveGroup);
  };
}

Effect giveIfMissing(const char* itemClassName) { return check(holds(itemClassName), {}, {give(itemClassName)}); }

// For hand-written classes

Foe Foe::holding(std::initializer_list<const char*> itemClassNames) const {
  Foe foe = *this;
  foe.items = itemClassNames;
  return foe;
}

// Returns a changed copy, as holding() and changedBy() do. Moves add up over several calls, while
// holding() replaces the whole list of items.
Foe Foe::knowing(size_t slot, const char* skillClassName) const {
  Foe foe = *this;
  foe.moves.emplace_back(slot, skillClassName);
  return foe;
}

Foe Foe::changedBy(void (*change)(CharaBase&)) const {
  Foe foe = *this;
  foe.prepare = change;
  return foe;
}

void fight(FieldEventBase& event, const std::vector<Foe>& foes, BattleBGMType music) {
  event.battleBGMType = music;
  // Without this, foes from an earlier run of the same event would join the new ones.
  event.boukenEnemys.clear();
  for (const Foe& foe : foes) event.boukenEnemys.push_back(newFoe(foe));
  event.battle();
}

void say(FieldEventBase& event, Lines lines) { event.addMessages(messagesOf(event, lines)); }

// Extends the last set of messages, so one must have been added before.
void sayMore(FieldEventBase& event, Lines lines) {
  for (FieldMessage& line : messagesOf(event, lines)) event.fieldRandomMessages.back().addFieldMessage(std::move(line));
}

// held keeps the event alive until the fade is over. The end() call names the base class because
// StoryEvent::end() would start the fade again.
void fadeTo(FieldEventBase& event, const char* sceneName) {
  event.ignoreTaps();
  const auto leave = [held = event.shared_from_this(), &event, sceneName] {
    event.FieldEventBase::end();
    SceneChanger::goScene(sceneName);
  };
  CommonFunc::FadeIn({}, leave, World::find("Boad"));
}

// Steps

Event Event::orSay(Lines lines) {
  step_->sets.emplace_back(lines);
  return *this;
}

Event Event::does(Effects effects) {
  step_->effects.insert(step_->effects.end(), effects);
  return *this;
}

Event Event::unless(Condition condition, Lines lines) {
  step_->unless = Branch{condition, lines, {}};
  return *this;
}

// The count is kept in the first step, so names stay unique along the chain. A given suffix
// doesn't raise it.
Event Event::then(Lines lines, const char* suffix) {
  Step& first = *step_->first;
  Step& next = addStepOf(first, suffix ? suffix : fmt::format("_{}", ++first.steps), lines);
  step_->next = next.className;
  return Event(next);
}

Event Event::goesOn(const char* className) {
  step_->next = className;
  return *this;
}

// The battle is the only effect of a step without lines, so what is chained next applies to that
// step.
Event Event::foes(std::initializer_list<Foe> foes, BattleBGMType music) {
  return then().does({[foes = std::vector(foes), music](FieldEventBase& event) { fight(event, foes, music); }});
}

// Goes in front of the other effects, because the fight is already among them and has to find the
// value set.
Event Event::standingStill() {
  step_->effects.insert(step_->effects.begin(), [](FieldEventBase& event) { event.battleAfterStatic = true; });
  return *this;
}

// The line is chosen when the chain is built and the item is given later. Both therefore see the
// player without the item, and the text says it was received; tested after give(), it would name
// the other prize.
Event Event::prize(Prize first, Prize instead) {
  const Condition hasIt = holds(first.itemClassName);
  does({check(hasIt, {give(instead.itemClassName, instead.num)}, {give(first.itemClassName, first.num)})});
  return then({when(hasIt, {instead.line}, {first.line})});
}

Event Event::goesOnOnlyIf(std::initializer_list<Condition> oneOf) {
  step_->nextNeeds = oneOf;
  return *this;
}

Event Event::atEnd(Effect effect) {
  step_->atEnd = std::move(effect);
  return *this;
}

Event Event::fadesTo(const char* sceneName) {
  step_->fadesTo = sceneName;
  return *this;
}

Event Event::goneIf(Condition condition) {
  step_->first->goneIf.push_back(condition);
  return *this;
}

Event Event::after(Lines lines) {
  const Event next = then(lines);
  next.step_->setsFlag = true;
  return next;
}

// Takes the suffix b, so an event that already has a step of that name, such as fullHeal(), can't
// use it.
Event Event::later(Lines lines) {
  Step& replacement = addStepOf(*step_->first, "b", lines);
  step_->first->replacement = replacement.className;
  return Event(replacement);
}

Event Event::replacedBy(const char* className) {
  step_->first->replacement = className;
  return *this;
}

Event Event::goneOnceFlagged() {
  step_->first->isGoneOnceFlagged = true;
  return *this;
}

// A saveGroup of 0 keeps the group worked out from the event's own number.
Event Event::flag(const char* flgCode, int saveGroup) {
  step_->first->flgCode = flgCode;
  if (saveGroup != 0) step_->first->saveGroup = saveGroup;
  return *this;
}

// Patterns

Event talk(const char* className, Lines lines) { return Event(registered(newFirstStep(className, lines))); }

// The first step isn't registered: it only lends its flag and count, and the lines become the step
// _2.
Event stepsOf(const char* className, Lines lines) { return Event(newFirstStep(className, {})).then(lines); }

Event pickUp(const char* className, const char* itemClassName, int num, Lines lines) {
  return talk(className, lines).goneOnceFlagged().does({give(itemClassName, num), flagOn(), vanish()});
}

Event chimingPickUp(const char* className, const char* itemClassName, const char* line) {
  return pickUp(className, itemClassName, 1, {line}).does({sound(AudioScript::startSE_gachaResult2)});
}

Event keyItem(const char* className, const char* itemClassName, Lines lines) {
  return talk(className, lines)
      .goneIf(holds(itemClassName))
      .does({sound(AudioScript::startSE_gachaResult2), give(itemClassName), flagOn(), vanish()});
}

// Holding the item decides whether this is gone; the flag isn't asked.
Event tool(const char* className, const char* itemClassName, Lines lines) {
  const Effect refreshBar = [](FieldEventBase&) { ActionFieldShortcutButtonsScript::StaticRefresh(); };
  const Effect chime = sound(AudioScript::startSE_gachaResult2);
  return talk(className, lines)
      .goneIf(holds(itemClassName))
      .does({check(holds(itemClassName), {}, {give(itemClassName), flagOn(), vanish(), chime, refreshBar})});
}

Event uniquePickUp(const char* className, const char* itemClassName, Lines lines) {
  return talk(className, lines)
      .goneOnceFlagged()
      .goneIf(holds(itemClassName))
      .does({check(holds(itemClassName), {}, {give(itemClassName), flagOn(), vanish()})});
}

// The key may have been spent on another door, so having found this door's own key is enough.
// useUp() takes one only if there is one.
Event lockedDoor(const char* className, Condition ownKeyFound, const char* key, Lines locked, Lines opened) {
  return talk(className, locked)
      .goneOnceFlagged()
      .goesOnOnlyIf({holds(key), ownKeyFound})
      .then(opened)
      .does({sound(AudioScript::startSE_OpenDoor), flagOn(), useUp(key), vanish()});
}

Event fullHeal(const char* className, Lines lines, Lines healed) {
  return talk(className, lines).then(healed, "b").does({heal()});
}

Event openScreen(const char* className, const char* prefabPath, Lines lines) {
  return talk(className, lines).then().does({[=](FieldEventBase& event) { event.createToBoad(prefabPath); }});
}

// The flag is set only with the pass; without it the player is walked back and can try again.
Event guard(const char* className, const char* pass, Way back, Lines lines) {
  return talk(className, lines).does({check(holds(pass), {flagOn()}, {autoWalk(back)})});
}

Event gift(const char* className, const char* charaClassName, int lv, const Effect& instead, Lines lines) {
  return talk(className, lines).does({check(owns(charaClassName), {instead}, {join(charaClassName, lv)}), flagOn()});
}

}  // namespace story

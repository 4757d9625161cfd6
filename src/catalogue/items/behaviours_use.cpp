/*
 * Runs the items that ask the player first and then act. exUse puts the question, a yes goes to
 * spendOn, which applies the effect and takes the item in one save, and the message and sound come
 * last. Tickets act on the story's state and LevelItem on one creature. Some effects also go
 * through screen::saved with a hook before the message is shown.
 */
#include "catalogue/Catalogue.h"
#include "core/ServerCopyOutdated.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "model/ModelHooks.h"
#include "save/SaveDataBase.h"

// Items with their own behaviour on use, run after the player has confirmed.

namespace {

using Action = std::function<void()>;

struct SpentItem : ItemBase {
  /// The effect is saved with its price and before it, so that a kill in between costs the player nothing.
  void spendOn(const Action& effect) {
    // The effect and the price have to stay inside this one call; taken apart, one could be stored
    // without the other.
    SaveDataBase::SaveTogether([&] {
      effect();
      syouhiDec(1);
    });
  }
};

// Asks its question and leaves the deed to exUseYes, which each ticket supplies. The tickets call
// spendOn themselves, so they can still refuse without taking the item.
struct Ticket : SpentItem {
  explicit Ticket(const char* question) : question(question) {}
  using ItemBase::exUse;
  void exUse(const Action&) override {
    // The answer comes after this function has returned. `self` keeps the item alive until then,
    // since the callback works with a bare `this`.
    screen::question(question, [this, self = shared_from_this()] { exUseYes(); });
  }
  virtual void exUseYes() = 0;
  void done(const char* message, Name sound) {
    screen::message(message);
    updateItemList();
    battle::sound(sound);
  }
  const char* question;
};

struct Item00053 : Ticket {
  Item00053() : Ticket("冒険モードのイベントを初期化します\nよろしいですか？") {}
  void exUseYes() override {
    spendOn([] {
      serverCopyOutdated.save(true);
      CommonStatus::eventCodeFlgAllClear();
      CommonStatus::resetFieldAndMapPotision();
      CommonStatus::addEventResetCnt();
      CommonStatus::eventItemAllDelete();  // last, since some of them share the ticket's file
    });
    screen::saved(modelHooks.saveUserData,
                  [this, self = shared_from_this()] { done("イベントフラグが初期化されました！", "gyurugyuru1"); });
  }
};

struct Item00054 : Ticket {
  Item00054() : Ticket("イベント周回による難易度上昇を元に戻します\nよろしいですか？") {}
  void exUseYes() override {
    // Refused before spendOn, so the ticket isn't used up for nothing.
    if (CommonStatus::getEventResetCnt() <= 0) return screen::message("最低難易度のため効果がありません");
    spendOn([] { CommonStatus::saveEventRestCnt(0); });
    done("難易度が初期化されました！", "gyurugyuru1");
  }
};

struct Item00067 : Ticket {
  Item00067() : Ticket("ストーリーの対戦相手のレベルを10上昇させます\nよろしいですか？") {}
  void exUseYes() override {
    // Raises the same counter that Item00054 sets back to 0 and that Item00053 raises as well.
    spendOn(CommonStatus::addEventResetCnt);
    done("難易度が上昇しました！", "PowerUp");
  }
};

// Shared course of the items that set a creature's level: ask with the old and new level, change
// and save, then call `upload`. The subclasses choose the level, the texts and the hook.
struct LevelItem : SpentItem {
  using ItemBase::exUse;
  void ask(const char* question, int64_t level, CharaBase& chara, const Action& upload) {
    screen::question(fmt::format("{}\nLv{}　→　Lv{}", question, chara.lv, level),
                     [this, self = shared_from_this(), chara = chara.shared_from_this(), level, upload] {
                       spendOn([&] {
                         // Has to be compared before levelTo changes the level. Going from 50 to 1
                         // sets the flag, going from 50 to 51 doesn't.
                         if (level < chara->lv) serverCopyOutdated.save(true);
                         chara->levelTo(level);
                         chara->save();
                       });
                       upload();
                     });
  }
  static Action done(const char* message, Name sound, const Action& endAct) {
    // Copies its arguments, because the action runs long after done has returned. An empty endAct
    // is allowed and skipped.
    return [=] {
      screen::message(message);
      if (endAct) endAct();
      battle::sound(sound);
    };
  }
};

struct Item00063 : LevelItem {
  void exUse(CharaBase& chara, const Action& endAct) override {
    // Level 99 can still go up to 100; from 100 on the item is refused before any question and
    // isn't used up.
    if (chara.lv > 99) return screen::message("レベルMAXです（ ・∀・）");
    ask("レベルを上げますか？", chara.lv + 1, chara, [endAct] {
      screen::saved(modelHooks.saveUserDataNoIshi, done("レベルが１上がった！", "RapaFanfare1", endAct));
    });
  }
};

struct Item00064 : LevelItem {
  void exUse(CharaBase& chara, const Action& endAct) override {
    // A creature at level 1 has nothing to lose, so the item is kept.
    if (chara.lv < 2) return screen::message("使っても効果がないよ（ ・∀・）");
    ask("レベルを１にもどしますか？", 1, chara,
        [endAct] { screen::saved(modelHooks.saveUserData, done("レベルが１にもどった！", "gyurugyuru1", endAct)); });
  }
};
// Another class name for the same behaviour, down to the texts.
struct Item00070 : Item00064 {};

const Behaviours<Item00053, Item00054, Item00063, Item00064, Item00067, Item00070> listed;

}  // namespace

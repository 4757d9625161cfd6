#include "catalogue/Catalogue.h"
#include "core/ServerCopyOutdated.h"
#include "core/status/Position.h"
#include "core/status/Story.h"
#include "model/ModelHooks.h"

// Items with their own behaviour on use, run after the player has confirmed.

namespace {

using Action = std::function<void()>;

struct Ticket : ItemBase {
  explicit Ticket(const char* question) : question(question) {}
  using ItemBase::exUse;
  void exUse(const Action&) override {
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
    serverCopyOutdated.save(true);
    CommonStatus::eventCodeFlgAllClear();
    CommonStatus::eventItemAllDelete();
    CommonStatus::resetFieldAndMapPotision();
    CommonStatus::addEventResetCnt();
    syouhiDec(1);
    screen::saved(modelHooks.saveUserData,
                  [this, self = shared_from_this()] { done("イベントフラグが初期化されました！", "gyurugyuru1"); });
  }
};

struct Item00054 : Ticket {
  Item00054() : Ticket("イベント周回による難易度上昇を元に戻します\nよろしいですか？") {}
  void exUseYes() override {
    if (CommonStatus::getEventResetCnt() <= 0) return screen::message("最低難易度のため効果がありません");
    CommonStatus::saveEventRestCnt(0);
    syouhiDec(1);
    done("難易度が初期化されました！", "gyurugyuru1");
  }
};

struct Item00067 : Ticket {
  Item00067() : Ticket("ストーリーの対戦相手のレベルを10上昇させます\nよろしいですか？") {}
  void exUseYes() override {
    CommonStatus::addEventResetCnt();
    syouhiDec(1);
    done("難易度が上昇しました！", "PowerUp");
  }
};

struct LevelItem : ItemBase {
  using ItemBase::exUse;
  void ask(const std::string& question, int64_t after, CharaBase& chara, const Action& endAct) {
    screen::question(question + "\nLv" + std::to_string(chara.lv) + "　→　Lv" + std::to_string(after),
                     [this, self = shared_from_this(), chara = chara.shared_from_this(), endAct] {
                       syouhiDec(1);
                       exUseYes(*chara, endAct);
                     });
  }
  virtual void exUseYes(CharaBase& chara, const Action& endAct) = 0;
  static Action done(const char* message, Name sound, const Action& endAct) {
    return [=] {
      screen::message(message);
      if (endAct) endAct();
      battle::sound(sound);
    };
  }
};

struct Item00063 : LevelItem {
  void exUse(CharaBase& chara, const Action& endAct) override {
    if (chara.lv > 99) return screen::message("レベルMAXです（ ・∀・）");
    ask("レベルを上げますか？", chara.lv + 1, chara, endAct);
  }
  void exUseYes(CharaBase& chara, const Action& endAct) override {
    chara.levelUp();
    chara.save();
    screen::saved(modelHooks.saveUserDataNoIshi, done("レベルが１上がった！", "RapaFanfare1", endAct));
  }
};

struct Item00064 : LevelItem {
  void exUse(CharaBase& chara, const Action& endAct) override {
    if (chara.lv < 2) return screen::message("使っても効果がないよ（ ・∀・）");
    ask("レベルを１にもどしますか？", 1, chara, endAct);
  }
  void exUseYes(CharaBase& chara, const Action& endAct) override {
    serverCopyOutdated.save(true);
    chara.levelTo(1);
    chara.save();
    screen::saved(modelHooks.saveUserData, done("レベルが１にもどった！", "gyurugyuru1", endAct));
  }
};
struct Item00070 : Item00064 {};

const Behaviours<Item00053, Item00054, Item00063, Item00064, Item00067, Item00070> listed;

}  // namespace

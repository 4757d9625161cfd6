/*
 * Times the parts of a battle that need no scene: the first catalogue lookups, skills used in turn
 * by two fighters, and the creation of creatures by name. The fighters stand in the global
 * CommonStatus::charaBox, which has to be filled before battleInit() runs.
 */
#include <benchmark/benchmark.h>

#include "catalogue/Catalogue.h"
#include "core/status/Possessions.h"
#include "model/BattleFunc.h"
#include "model/CharaBox.h"

namespace {

// The items are in place before enh() runs, so it sees the full equipment.
std::shared_ptr<CharaBase> fighter(const char* name, std::initializer_list<const char*> items) {
  auto chara = CharaBase::create(name, 50);
  for (const char* item : items) chara->items.push_back(ItemBase::create(item, 1));
  chara->enh();
  return chara;
}

/// The first lookup builds a family's index. Limit: all ready within 5 ms.
void catalogues(benchmark::State& state) {
  for (auto _ : state) {
    benchmark::DoNotOptimize(catalogue::findRow<SkillRow>("Skill00001"));
    benchmark::DoNotOptimize(catalogue::findRow<PassiveSkillRow>("PassiveSkill00001"));
    benchmark::DoNotOptimize(catalogue::findRow<ItemRow>("Item00050"));
    benchmark::DoNotOptimize(catalogue::findRow<CharaRow>("Chara00001"));
  }
}
// One iteration only, as a second would find the indexes already built.
BENCHMARK(catalogues)->Iterations(1)->Unit(benchmark::kMillisecond);

/// At least 1,000,000 a second.
void moves(benchmark::State& state) {
  // A new box, so that no fighters from an earlier run are left in the battle.
  CommonStatus::charaBox = std::make_shared<CharaBox>(CharaBox::Empty());
  const auto me = fighter("Chara00001", {"Item01008", "Item01014"});
  const auto target = fighter("Chara00007", {"Item01008", "Item01184"});
  CommonStatus::charaBox->battleMember->push_back(me);
  CommonStatus::charaBox->battleEnemys->push_back(target);
  BattleFunc::battleInit();
  bool mine = true;
  size_t turn = 0;
  for (auto _ : state) {
    CharaBase &user = mine ? *me : *target, &other = mine ? *target : *me;
    user.skills[turn++ % user.skills.size()]->exec(user, other);
    // Keeps the fight going without end: at 99 of 400 points a fighter is set back to 400.
    if (other.hp < other.maxHp / 4) other.hp = other.maxHp;
    mine = !mine;
  }
  // Reported as items per second, the unit of the limit.
  state.SetItemsProcessed(int64_t(state.iterations()));
}
BENCHMARK(moves);

/// Under 2 µs.
void createByName(benchmark::State& state) {
  const auto names = catalogue::classNames<CharaRow>();
  size_t i = 0;
  for (auto _ : state) benchmark::DoNotOptimize(CharaBase::create(names[i++ % names.size()], 10));
}
BENCHMARK(createByName);

}  // namespace

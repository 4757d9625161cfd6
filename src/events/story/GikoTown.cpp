// ギコタウン and the scrambled room behind its false wall.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place town([] {
  // Carries only the simple lines that the map gives its character.
  talk("FieldEvent00000", {});
  talk("FieldEvent00003",
       {"これより先は　作成中です",
        tavi("世界の端っこを　見てしまった気がするタビ…")});
  fullHeal("FieldEvent00286", {tavi("Zzz...")},
           {"タビロンが元気になった！",
            tavi("ぐっすり寝たタビ( ´∀｀)")});
  talk("FieldEvent00296", {tavi(10, "箱が邪魔で　先に進めないタビ( ´∀｀；)")}).goneIf(isOn("FieldEvent00295", 600003));
});

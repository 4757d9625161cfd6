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
});

// タビーの家: the cottage and its yard.
#include "events/story/Verbs.h"

using namespace story;

// clang-format off
static const Place home([] {
  openScreen("FieldEvent00008", "FieldEvent/Aisyouzu", {tavi(9, "属性の相性表が載ってるタビ")});
  openScreen("FieldEvent00013", "FieldEvent/News", {tavi(5, "タビロンの最新情報が載ってるタビ")});
  talk("FieldEvent00031", {"タビーの家\n"
                           "※サボテンに　水をやらないでください"});
  talk("FieldEvent00032", {"→タビタウン\n"
                           "さんぽみちを　まっすぐ\n"
                           "草むらでは　飛び出しに注意"});
  // Just one list is passed here, the line spoken before the nap. The beds in 交流部屋 pass a second
  // list with what is said on waking.
  fullHeal("FieldEvent00103", {tavi("少しお昼寝するタビ")});
});

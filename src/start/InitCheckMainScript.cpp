#include "start/InitCheckMainScript.h"

#include "core/SceneChanger.h"
#include "start/StartScreen.h"

static const DefineScene scene("InitCheck", [] {
  StartScreen::build("冒険の書をさがしています…", 0.6f)->object().add<InitCheckMainScript>();
});

void InitCheckMainScript::started() {
  OrvithStart();
  SceneChanger::goScene("Init");
}

/*
 * Connects the hook for a paid draw to GachaScript's static success flag and pass.
 */
#include "gacha/Install.h"

#include "gacha/GachaScript.h"
#include "model/ModelHooks.h"

void installGacha() {
  modelHooks.gachaPaid = [](const std::string& pass) {
    GachaScript::dbSuccess = true;
    GachaScript::gachaPass = pass;
  };
}

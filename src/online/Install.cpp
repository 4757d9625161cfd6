/*
 * Connects the model's hooks to the server's clock and to the uploads of the player's data, and
 * has requests signed.
 */
#include "online/Install.h"

#include "core/KoukokuAdfurikunScript.h"
#include "model/ModelHooks.h"
#include "online/DateFunc.h"
#include "online/PresentScript.h"
#include "online/RequestSigner.h"
#include "online/ServerCopy.h"

void installOnline() {
  signRequests();
  modelHooks.now = DateFunc::getNow;
  modelHooks.saveUserData = ServerCopy::saveUserDataForNCMB;
  modelHooks.saveUserDataNoIshi = ServerCopy::saveUserDataNoIshiToRezodeDB;
  // The two listeners just raise flags, so nothing is requested or shown from within the clock's
  // signals.
  DateFunc::onMinute.listen(Owner::process(), [] { PresentScript::presentCheck = true; });
  DateFunc::onMinuteJob.listen(Owner::process(), [] { KoukokuAdfurikunScript::KeijibanInterShowable = true; });
}

#include "online/Install.h"

#include "core/CommonFunc.h"
#include "core/KoukokuAdfurikunScript.h"
#include "model/ModelHooks.h"
#include "online/DateFunc.h"
#include "online/PresentScript.h"
#include "online/RequestBase.h"
#include "online/ServerCopy.h"

namespace {

void post(const std::string& path, const std::string& code, const Form& form,
          std::function<void(const std::string&)> success, std::function<void()> failure) {
  const auto request = CommonFunc::createRequest(path, code);
  for (const auto& [key, value] : form) request->setData(key, value);
  request->successAction = std::move(success);
  request->errorAction = [failure = std::move(failure)](const std::string&) { failure(); };
  // A draw changes the scene in the frame in which its stones are logged.
  request->object().surviveScenes();
  request->post();
}

}  // namespace

void installOnline() {
  modelHooks.now = DateFunc::getNow;
  modelHooks.post = post;
  modelHooks.saveUserData = ServerCopy::saveUserDataForNCMB;
  modelHooks.saveUserDataNoIshi = ServerCopy::saveUserDataNoIshiToRezodeDB;
  modelHooks.fillUserData = ServerCopy::setUserData;
  modelHooks.reportUserData = ServerCopy::saveUserDataToRezodeDB;
  DateFunc::onMinute.listen(Owner::process(), [] { PresentScript::presentCheck = true; });
  DateFunc::onMinuteJob.listen(Owner::process(), [] { KoukokuAdfurikunScript::KeijibanInterShowable = true; });
}

#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"

/// The scene "MainMenu". It blocks during maintenance and until the privacy policy is accepted.
class MainMenuMainScript : public OrvithMonoBehaviour {
public:
  Ref<GameObject> policyPopup;

  void pushPrivacyPolicyButton();
  void pushTokuteiSyouhinButton();
  void goStore();
  void policyYes();
  void policyKakuninYes();
  void policyNo();
  void policySyousai();

  void created() override;
  void started() override;
  static void describe(Description& d);
};

class MainMenuVersionTextScript : public OrvithMonoBehaviour {
public:
  void started() override;
};

class MainMenuBonusButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  static void describe(Description& d) { d.operation("push", &MainMenuBonusButtonScript::push); }
};

/// Makes today's login bonus due again.
class MainMenuDebugButtonScript : public OrvithMonoBehaviour {
public:
  void push();
  static void describe(Description& d) { d.operation("push", &MainMenuDebugButtonScript::push); }
};

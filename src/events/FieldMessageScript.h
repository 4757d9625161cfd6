#pragma once

#include <vector>

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"

/// The parts of the message window "FieldEvent/FieldMessage". Space, return and Z tap it.
class FieldMessageScript : public OrvithMonoBehaviour {
public:
  /// Takes a tap anywhere on the screen.
  Ref<GameObject> MessageFrame;
  Ref<Button> MessageFrameButton;
  /// Holds the portrait and the name.
  Ref<GameObject> MessageCharaImgFrame;
  Ref<Image> MessageCharaImg;
  Ref<Text> MessageCharaName, MessageText;
  Ref<GameObject> OkuriYajirushiBox;
  /// The panel of choices, hidden at first.
  Ref<GameObject> SelectEventOnner;
  std::vector<Ref<Button>> SelectEventButtons;
  std::vector<Ref<Text>> SelectEventButtonTexts;

  void created() override;
  void frame() override;
  void destroyed() override;
};

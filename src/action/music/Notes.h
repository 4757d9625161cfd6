#pragma once

#include "core/OrvithMonoBehaviour.h"
#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"
#include "menu/InstScript.h"

// The marks that a play line reacts to, and the staff that gives notes their pitch. Four cells along x are a beat, one
// along y is a semitone.

class ActionFieldPlayLineScript;

/// On the mark's collider or on an object above it.
class ActionFieldNoteScript : public OrvithMonoBehaviour {
public:
  /// Carries the pictures and the collider.
  Ref<GameObject> shift;
  Ref<SpriteRenderer> sprite, iconSprite;
  Ref<BoxCollider> noteCollider;
  Color defaultColor;

  /// The editor has moved the mark.
  virtual void Reset() {}
  virtual void lineEnters(ActionFieldPlayLineScript&) {}
  virtual void lineLeaves() {}

  void created() override;
  static void describe(Description& d);
};

/// Six octaves high; a note level with it is the C of octave 3.
class ActionFieldSenhuScript : public OrvithMonoBehaviour {
public:
  static constexpr int octaves = 6, semitones = 12, cellsPerBeat = 4;

  /// One picture for each semitone, the lowest first.
  std::vector<Ref<SpriteRenderer>> Onkai;
  Ref<BoxCollider> trigger;
  /// Centred on the bars.
  Ref<GameObject> shift2;
  /// Beats in a bar, and bars. They are laid out at the start.
  int Hyoushi = 0, SyousetsuNum = 0;
  /// One bar of 1 to 4 beats.
  std::vector<Sprite> hyoushiSprites;
  Ref<Body> rig;

  void created() override;
  void started() override;
  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);

private:
  void layOut();
};

class ActionFieldOnpuScript : public ActionFieldNoteScript {
public:
  /// `None` makes a vanilla note, which sounds as the line says.
  InstScript::InstType InstType = InstScript::None;
  int Oct = 3, OnteiIndex = 0;
  /// Just placed in the editor: it sounds once when it gets its pitch.
  bool IsEditPuted = false;
  Ref<ActionFieldSenhuScript> currentSenhu;

  float Velocity() const { return velocity; }
  void setVelocity(float value);
  /// Delays the note by a part of a cell.
  void setNoteShift(float cells);
  float Length() const { return length; }
  void setLength(float cells);

  /// Takes the pitch from a staff.
  void Set(const Ref<ActionFieldSenhuScript>& senhu);
  void Play(InstScript::InstType instType, float volume, float pan, std::optional<double> delay = {});
  void Stop();
  void Reset() override { Set(currentSenhu); }
  void lineEnters(ActionFieldPlayLineScript& line) override;
  void lineLeaves() override { Stop(); }

  void created() override;
  void destroyed() override { InstScript::StaticStop(this); }
  static void describe(Description& d);

private:
  float velocity = 100, length = 1;
};

class ActionFieldLoopPrefixScript : public ActionFieldNoteScript {
public:
  /// Repeats after the first pass; -1: for ever.
  int LoopNum = -1;

  /// Opens the loop, once for each line.
  void SetLine(ActionFieldPlayLineScript& line);
  void lineEnters(ActionFieldPlayLineScript& line) override { SetLine(line); }
  static void describe(Description& d);

private:
  std::vector<Ref<Component>> settedLines;
};

class ActionFieldLoopSuffixScript : public ActionFieldNoteScript {
public:
  /// Sends the line back to its innermost open loop, or closes that.
  void ReturnLine(ActionFieldPlayLineScript& line);
  void lineEnters(ActionFieldPlayLineScript& line) override { ReturnLine(line); }
};

class ActionFieldTempoChange : public ActionFieldNoteScript {
public:
  int Tempo = 100;

  void SetLine(ActionFieldPlayLineScript& playLine) const;
  void lineEnters(ActionFieldPlayLineScript& line) override { SetLine(line); }
  static void describe(Description& d);
};

constexpr int settleFrames = 5;
/// Keeps a body out of the physics for `settleFrames`, until everything that is placed with it stands where it belongs.
void settleBody(Component& owner, const Ref<Body>& rig);

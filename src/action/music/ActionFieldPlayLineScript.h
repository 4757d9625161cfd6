#pragma once

#include <optional>

#include "action/music/Notes.h"

/// A bar that travels to the right and sounds the notes that it touches.
class ActionFieldPlayLineScript : public PlayLine {
public:
  enum class InstMode { OnlyVanillaChange, AllChange, VanillaSolo, VanillaMute, AllMute };
  struct LoopInfo {
    Ref<ActionFieldLoopPrefixScript> LoopPrefix;
    Vec3 LoopPrefixPosition;
    int LoopNum;  // repeats still to play; -1: for ever
  };

  InstScript::InstType InstType = InstScript::None;
  InstMode _InstMode = InstMode::OnlyVanillaChange;
  /// Rides on the line and can be stood on.
  Ref<GameObject> step;
  float Volume = 100, Pan = 0;
  /// About beats a minute.
  float Tempo = 0.01f;
  /// The editor's line, which also moves while the field is stopped.
  bool IsPreview = false;
  Ref<SpriteRenderer> tatebouSr;
  Ref<BoxCollider> lineTrigger;
  Ref<Body> rig;
  /// The moving part; its local position is the play position.
  Ref<GameObject> seekShaft;
  /// The open loops, the innermost last.
  std::vector<LoopInfo> LoopInfos;
  bool AutoPlay = false, isPlaying = false;

  void setUseStep(bool use) { step->setActive(use); }
  /// The bar's height in cells.
  void setTatehaba(float height);
  /// What a note of that instrument sounds as; nothing where the line mutes it.
  std::optional<InstScript::InstType> instrumentFor(InstScript::InstType own) const;

  void Play() override { isPlaying = true; }
  /// Silences the notes of all lines, as `Restart` and `Delete` do.
  void Stop() override;
  void Restart() override;
  void Reset();
  void Delete();
  /// Jumps back to the innermost open loop.
  void LoopExec();
  /// Seconds until the mark that the line meets may sound. Marks are met a tick late, and behind a jump two; with this
  /// delay they sound in time with each other.
  double soundDelay() const { return std::max(0.0, 2 * Time::realDelta() - sinceMark_); }

  void created() override;
  void started() override;
  void tick() override;
  void frame() override;
  void destroyed() override { InstScript::RemovePlayLine(*this); }
  void contactEnter(const Contact& contact) override;
  void contactExit(const Contact& contact) override;
  static void describe(Description& d);

private:
  struct Reached {
    float x;
    Ref<ActionFieldNoteScript> mark;
  };
  /// The marks of this tick. A fast line reaches several at once and takes them from left to right.
  std::vector<Reached> reached_;
  bool hasJumped_ = false;
  float speed_ = 0;       // cells a second
  double sinceMark_ = 0;  // seconds from the mark to the end of the tick
  double owed_ = 0;       // what a jump has left of its tick
};

/// An area that starts, stops or restarts the lines of a group when the player enters it.
class ActionFieldLineControlScript : public OrvithMonoBehaviour {
public:
  enum class ActionType { Play, Stop, ReStart };

  Ref<BoxCollider> boxCol;
  Ref<SpriteRenderer> editorRange;
  ActionType _ActionType = ActionType::Play;
  int LineGroup = 0;

  void setSize(Vec2 size);

  void contactEnter(const Contact& contact) override;
  static void describe(Description& d);
};

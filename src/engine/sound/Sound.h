#pragma once

#include <optional>
#include <string>
#include <vector>

/// Music, effects and notes, all made from the texts under assets/music/ and assets/sound/. Everything may be called
/// before `open` and without a sound device: it is silent then, and times go on. Volumes and factors go from 0 to 1.
namespace engine::sound {

struct Options {
  /// On the engine's clock nothing is rendered, and the sounds keep step with the frames however fast these run.
  enum class Clock { Device, Engine } clock = Clock::Device;
  /// Of the whole output. The settings of the game end at one half.
  float gain = 2;
};
void open(const Options& options = {});
void close();

/// The level of each frequency band of the current output, low ones first, from 0 to 1.
std::vector<float> spectrum(int bands);

/// The one track that plays. It goes on through scene changes.
class Music {
public:
  /// Plays the intro once, then the loop for ever. Does nothing if that track is already playing.
  static void play(const std::string& name, double fadeIn = 0);
  static void restart(const std::string& name, double fadeIn = 0);
  static void stop(double fade = 0);
  static void pause();
  static void resume();
  static void setVolume(float volume);

  /// False once it was stopped, even while it fades.
  static bool isPlaying();
  /// The track that plays or played last.
  static const std::string& name();
  /// Seconds from the track's beginning; jumps back with the loop.
  static double position();
  /// Intro and loop together, in seconds; 0 where there is no such track.
  static double length(const std::string& name);

  /// A text that replaces the track's own, until the process ends.
  static void provide(const std::string& name, const std::string& text);
};

/// Short sounds by name. Different ones overlap, the same one starts again.
class Effects {
public:
  /// A missing one is logged once.
  static bool exists(const std::string& name);
  static void play(const std::string& name, float volume = 1);
  /// How often `play` was called since the start.
  static long played();
  /// For the loops too.
  static void stop(const std::string& name);
  static void stopAll();
  static void setVolume(const std::string& name, float volume);
};

/// In the order of their numbers.
enum class Instrument {
  Piano,
  MusicBox,
  ElectricPiano,
  Clavinet,
  Organ,
  PipeOrgan,
  AcousticBass,
  SynthBass,
  AcousticGuitar,
  ElectricGuitar,
  SynthLead,
  Drums,
  DrumMachine,
  Oboe,
  Flute,
  Marimba,
  Melodica,
  Strings,
  Staccato,
  Pizzicato,
  Brass,
  Timpani,
  OrchestraDrums,
  Harp,
  TriangleWave,
  SquareWave,
  NoiseDrums
};

/// Single notes on a fixed number of voices.
class Notes {
public:
  static constexpr int voices = 32;

  /// Octave 3 begins at middle C, `note` counts the semitones above it; from the E of octave 0 to the B of octave 5.
  /// `pan` goes from -1 to 1. Takes the quietest voice, among equal ones the least far into its sound, and gives its
  /// number; -1 where there is no such note. Notes with a `delay`, in seconds, begin exactly then and not with a frame.
  static int play(Instrument instrument, int octave, int note, float volume, float pan = 0,
                  std::optional<double> delay = {});
  static void setVolume(int voice, float volume);
  static float volume(int voice);
  static void fade(int voice, double seconds = 0.2);
  static void fadeAll(double seconds = 0.2);
};

}  // namespace engine::sound

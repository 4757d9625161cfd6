/*
 * Plays General MIDI instruments through FluidSynth. `setInstrument` turns a name into a program
 * number in a `Patch`, `Synth::set` puts that patch on a channel, and the notes of the channel
 * then sound in whatever `render` is asked for next. The FluidSynth objects live in `Fluid`, which
 * is there only if a soundfont was loaded; without it the calls do nothing and `render` writes
 * silence.
 */
#include "engine/sound/Synth.h"

#include <fluidsynth.h>

#include "engine/Log.h"

namespace engine::sound {
namespace {

// In the order of their programs.
constexpr std::string_view names[] = {"piano",         "bright-piano", "electric-grand", "honky-tonk",
                                      "e-piano",       "e-piano-2",    "harpsichord",    "clavinet",
                                      "celesta",       "glockenspiel", "music-box",      "vibraphone",
                                      "marimba",       "xylophone",    "tubular-bells",  "dulcimer",
                                      "organ",         "organ-2",      "rock-organ",     "church-organ",
                                      "reed-organ",    "accordion",    "harmonica",      "bandoneon",
                                      "nylon-guitar",  "steel-guitar", "jazz-guitar",    "clean-guitar",
                                      "muted-guitar",  "overdrive",    "distortion",     "harmonics",
                                      "acoustic-bass", "finger-bass",  "picked-bass",    "fretless-bass",
                                      "slap-bass",     "slap-bass-2",  "synth-bass",     "synth-bass-2",
                                      "violin",        "viola",        "cello",          "contrabass",
                                      "tremolo",       "pizzicato",    "harp",           "timpani",
                                      "strings",       "slow-strings", "synth-strings",  "synth-strings-2",
                                      "choir",         "oohs",         "synth-choir",    "orchestra-hit",
                                      "trumpet",       "trombone",     "tuba",           "muted-trumpet",
                                      "horns",         "brass",        "synth-brass",    "synth-brass-2",
                                      "soprano-sax",   "alto-sax",     "tenor-sax",      "baritone-sax",
                                      "oboe",          "english-horn", "bassoon",        "clarinet",
                                      "piccolo",       "flute",        "recorder",       "pan-flute",
                                      "bottle",        "shakuhachi",   "whistle",        "ocarina",
                                      "square",        "saw",          "calliope",       "chiff",
                                      "charang",       "solo-voice",   "fifths",         "bass-lead",
                                      "fantasia",      "warm-pad",     "poly-synth",     "space-voice",
                                      "bowed-glass",   "metal-pad",    "halo-pad",       "sweep-pad",
                                      "ice-rain",      "soundtrack",   "crystal",        "atmosphere",
                                      "brightness",    "goblin",       "echo-drops",     "star-theme",
                                      "sitar",         "banjo",        "shamisen",       "koto",
                                      "kalimba",       "bagpipe",      "fiddle",         "shanai",
                                      "tinkle-bell",   "agogo",        "steel-drum",     "wood-block",
                                      "taiko",         "melodic-tom",  "synth-drum",     "reverse-cymbal",
                                      "fret-noise",    "breath",       "seashore",       "bird",
                                      "telephone",     "helicopter",   "applause",       "gunshot"};
// A name's position is its program number, so a name put in or left out would shift all those
// after it.
static_assert(std::size(names) == 128);

// These numbers count among the drum kits and overlap with the programs above: 8 is "drums-room"
// here and "celesta" there. `Patch::drums` tells the two apart.
constexpr std::pair<std::string_view, int> kits[] = {
    {"drums", 0},      {"drums-room", 8},  {"drums-power", 16}, {"drums-electronic", 24},
    {"drums-808", 25}, {"drums-jazz", 32}, {"drums-brush", 40}, {"drums-orchestra", 48}};

// Tried in this order; the first that loads is the only one used.
constexpr const char* soundfonts[] = {"/usr/share/sounds/sf2/TimGM6mb.sf2", "/usr/share/sounds/sf2/default-GM.sf2"};

// The soundfont's volume controllers act on the square of their value.
int controller(float factor) { return std::clamp(int(std::lround(127 * std::sqrt(factor))), 0, 127); }

}  // namespace

// Changes only the program and the drum flag, so volume, pan and the rest can be set before or
// after. An unknown name leaves the patch as it was.
bool setInstrument(Patch& patch, std::string_view name) {
  // The comma expression returns its last value, so a kit with program 0 counts as found too.
  for (const auto& [kit, program] : kits)
    if (kit == name) return patch.program = program, patch.drums = true;
  const auto found = std::find(std::begin(names), std::end(names), name);
  if (found == std::end(names)) return false;
  patch.program = int(found - std::begin(names));
  patch.drums = false;
  return true;
}

// Owns the settings and the synth made from them. The settings have to be there first and go last,
// because the synth refers to them.
struct Synth::Fluid {
  fluid_settings_t* settings = new_fluid_settings();
  fluid_synth_t* synth = nullptr;

  // The settings are filled in before `new_fluid_synth`, which takes things like the sample rate
  // and the number of channels from them when it makes the synth. FluidSynth wants the number of
  // channels to be a multiple of 16.
  explicit Fluid(Load load) {
    fluid_settings_setint(settings, "synth.dynamic-sample-loading", load == Load::AsNeeded);
    fluid_settings_setnum(settings, "synth.sample-rate", rate);
    fluid_settings_setint(settings, "synth.midi-channels", channels);
    fluid_settings_setint(settings, "synth.chorus.active", 0);
    fluid_settings_setnum(settings, "synth.gain", 0.5);
    fluid_settings_setnum(settings, "synth.reverb.room-size", 0.65);
    fluid_settings_setnum(settings, "synth.reverb.damp", 0.4);
    fluid_settings_setnum(settings, "synth.reverb.level", 0.6);
    synth = new_fluid_synth(settings);
  }
  ~Fluid() {
    delete_fluid_synth(synth);
    delete_fluid_settings(settings);
  }
  // The check passes over a font that isn't installed. The last argument of `fluid_synth_sfload`
  // makes the channels take up the presets of the new font.
  bool load() {
    for (const char* font : soundfonts)
      if (fluid_is_soundfont(font) && fluid_synth_sfload(synth, font, 1) != FLUID_FAILED) return true;
    return false;
  }
};

// The log functions are taken away first, so that FluidSynth prints nothing of its own while it
// starts and looks for fonts. They belong to the whole process and not to this synth. When no font
// loads, `fluid_` is emptied again, and the other methods take that as the sign to stay silent.
Synth::Synth(Load load) {
  for (int level : {FLUID_ERR, FLUID_WARN, FLUID_INFO, FLUID_DBG}) fluid_set_log_function(level, nullptr, nullptr);
  fluid_ = std::make_unique<Fluid>(load);
  if (fluid_->load()) return;
  log::error("no soundfont found: the instruments stay silent");
  fluid_.reset();
}

// Stands here because `unique_ptr` can delete a `Fluid` only where the type is complete.
Synth::~Synth() = default;

void Synth::reset() {
  if (fluid_) fluid_synth_system_reset(fluid_->synth);
}

// The channel type goes first: it decides whether the program number after it is looked up among
// the drum kits or the melodic instruments.
void Synth::set(int channel, const Patch& patch) {
  if (!fluid_) return;
  fluid_synth_t* synth = fluid_->synth;
  fluid_synth_set_channel_type(synth, channel, patch.drums ? CHANNEL_TYPE_DRUM : CHANNEL_TYPE_MELODIC);
  fluid_synth_program_change(synth, channel, patch.program);
  // A volume of 0.25 is sent as 64, about half of 127, and the squaring in the soundfont brings it
  // back to about a quarter.
  fluid_synth_cc(synth, channel, 7, controller(patch.volume));
  // 64 is the middle; -1 gives 1 and 1 gives 127, so both sides reach equally far.
  fluid_synth_cc(synth, channel, 10, 64 + int(patch.pan * 63));
  // Cut down to a whole number: the default room of 0.3 is sent as 38.
  fluid_synth_cc(synth, channel, 91, int(patch.room * 127));
  fluid_synth_cc(synth, channel, 1, int(patch.vibrato * 127));
}

// A key outside of 0 to 127 is dropped, not moved to the nearest one. The velocity is at least 1,
// because MIDI reads a note-on with velocity 0 as the end of the note.
void Synth::noteOn(int channel, int key, int velocity) {
  if (fluid_ && key >= 0 && key < 128) fluid_synth_noteon(fluid_->synth, channel, key, std::clamp(velocity, 1, 127));
}

// Has the same limits as `noteOn`, so a note that was dropped there is passed over here too.
void Synth::noteOff(int channel, int key) {
  if (fluid_ && key >= 0 && key < 128) fluid_synth_noteoff(fluid_->synth, channel, key);
}

// Both channels go into the same buffer, left from index 0 and right from index 1, each in steps
// of 2. `out` needs room for twice `frames` values.
void Synth::render(float* out, int frames) {
  if (fluid_)
    fluid_synth_write_float(fluid_->synth, frames, out, 0, 2, out, 1, 2);
  else
    std::fill_n(out, 2 * frames, 0.0f);
}

}  // namespace engine::sound

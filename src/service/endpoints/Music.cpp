#include "engine/Resources.h"
#include "menu/AudioNames.h"
#include "service/Endpoint.h"

// All music as one file: a JSON object of the tracks' texts, as in assets/music, by their names in the bundle.

namespace service {
namespace {

std::string bundle() {
  using namespace engine;
  json tracks = json::object();
#define MUSIC_TRACK(call, track, loudness, bundled) \
  if (const auto file = resources::file("music", track)) tracks[bundled ".asset"] = resources::read(*file);
  MUSIC_TRACKS(MUSIC_TRACK)
#undef MUSIC_TRACK
  return tracks.dump();
}

const Download music("/bundle/tavilon/ver380/bgm_20210116", bundle);

}  // namespace
}  // namespace service

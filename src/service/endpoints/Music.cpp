#include "engine/Resources.h"
#include "service/Endpoint.h"

// All music as one file: a JSON object of the tracks' texts by their names, as in assets/music.

namespace service {
namespace {

std::string bundle() {
  using namespace engine;
  json tracks = json::object();
  for (const std::string& name : resources::names("music"))
    tracks[name] = resources::read(*resources::file("music", name));
  return tracks.dump();
}

const Download music("/bundle/tavilon/ver380/bgm_20210116", bundle);

}  // namespace
}  // namespace service

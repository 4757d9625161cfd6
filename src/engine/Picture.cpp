/*
 * Asks the registered sources in order for a picture by its plain name; the first sheet found
 * wins.
 */
#include "engine/Picture.h"

#include "engine/Guard.h"
#include "engine/Resources.h"

namespace engine::pictures {
namespace {
// Built on first use, so sources can register during static initialization.
std::vector<Source>& sources() {
  static std::vector<Source> list;
  return list;
}
}  // namespace

void addSource(Source source) { sources().push_back(std::move(source)); }

std::optional<Sheet> load(const std::string& name) {
  const std::string plain = resources::plain(name);
  for (const Source& source : sources()) {
    std::optional<Sheet> sheet;
    // A source that throws is logged and passed over.
    guarded("picture " + plain, "load", [&] { sheet = source(plain); });
    if (sheet) return sheet;
  }
  return {};
}

}  // namespace engine::pictures

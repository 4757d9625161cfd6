/*
 * Fetches a bundle by version and name, or takes it from the data folder if a usable copy is
 * there. A copy counts as usable only while the digest stored beside it matches the tracks that
 * came with the game. A download is parsed before it is stored, and each failure on that path
 * reaches the caller's errorAct with the address in front.
 */
#include "start/BundleDownloader.h"

#include <nlohmann/json.hpp>

#include "engine/Resources.h"
#include "engine/Strings.h"
#include "engine/device/Clock.h"
#include "engine/device/DataFolder.h"
#include "engine/device/Settings.h"
#include "engine/net/Http.h"

namespace {

constexpr const char* folder = "bundle";
// 64 << 20 is 67108864, the size limit given to the download.
constexpr size_t largest = 64 << 20;
constexpr double longest = 600;  // seconds

std::string address(int version, const std::string& fileName) {
  const std::string& given = BundleDownloader::BundleBaseURL;
  const std::string base = given.empty() ? Settings::text("service.address") + "/bundle/tavilon/ver{0}/" : given;
  // For version 12, "ver{0}" becomes "ver12". The time makes the address vary, so that a cache on
  // the way is less likely to answer with an old file.
  return text::replaced(base, "{0}", std::to_string(version)) + fileName +
         "?time=" + std::to_string(Clock::now().second());
}

/// Throws for anything else than an object of texts.
BundleDownloader::Bundle read(const std::string& content) {
  return nlohmann::json::parse(content).get<BundleDownloader::Bundle>();
}

/// Changes with the tracks that came with the game. The bundle's version doesn't, and its tracks replace those.
std::string ownTracksDigest() {
  std::string all;
  for (const std::string& track : resources::names("music"))
    all += track + resources::read(*resources::file("music", track));
  return std::to_string(std::hash<std::string>()(all));
}

std::optional<BundleDownloader::Bundle> readCached(const std::string& name) {
  std::optional<BundleDownloader::Bundle> bundle;
  guarded(std::string("bundle"), "read", [&] {
    // A missing digest counts as a different one. The result also stays empty if the content is
    // missing or can't be parsed, and the caller then downloads.
    if (DataFolder::read(name + ".tracks") != ownTracksDigest()) return;
    if (const auto content = DataFolder::read(name)) bundle = read(*content);
  });
  return bundle;
}

}  // namespace

void BundleDownloader::DownloadAndCache(Owner owner, int version, const std::string& fiileName, onCompleteLoad callback,
                                        std::function<void(const std::string&)> errorAct,
                                        std::function<void(float)> loadingAct, ClearCache clearCache) {
  const std::string name = fmt::format("{}/{}.{}", folder, fiileName, version);
  // Clearing removes the whole folder, so bundles of other names and versions go too. With a kept
  // copy, callback runs before this function returns and loadingAct isn't called at all.
  if (clearCache == ClearCache::Yes)
    guarded(std::string("bundle"), "clear", [] { std::filesystem::remove_all(DataFolder::path() / folder); });
  else if (const auto kept = readCached(name))
    return callback(*kept);

  const std::string from = address(version, fiileName);
  const auto fail = [errorAct, from](const std::string& error) { errorAct(from + "\n" + error); };
  Http::download(
      owner, from, largest, longest,
      [=](const std::string& content) {
        Bundle bundle;
        try {
          bundle = read(content);
          // The content goes first and its digest second. If writing stops in between, the file
          // has no digest yet and readCached passes it over.
          DataFolder::write(name, content);
          DataFolder::write(name + ".tracks", ownTracksDigest());
        } catch (const std::exception& error) {
          return fail(error.what());
        }
        // Outside the try block, so an exception from the callback isn't reported as a failed
        // download.
        callback(bundle);
      },
      [fail](const Http::Error& error) { fail(error.text); }, loadingAct);
}

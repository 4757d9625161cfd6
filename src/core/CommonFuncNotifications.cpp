/*
 * Shows short-lived banners on the StrongBoad object, starts fades and grants titles. Map names
 * run as a routine that waits for field animations and then pushes the older banners up; the other
 * banners share show(), which fills in the words and destroys the banner after five seconds.
 * ViewingMapNameNotificationList holds the map banners on screen, so they are taken away through
 * removeMapName().
 */
#include "core/CommonFunc.h"
#include "core/CoreHooks.h"
#include "core/SyougouBase.h"
#include "core/behaviours/AnimatorExtension.h"
#include "engine/Strings.h"
#include "engine/draw/Text.h"
#include "save/CollectFunc.h"
#include "save/SaveGroups.h"

namespace CommonFunc {
namespace {

Ref<GameObject> strongBoad() { return World::find("StrongBoad"); }

// Map names

constexpr float pushed = 20, outOfSight = 900;

void removeMapName(const Ref<GameObject>& banner) {
  // Both the frame check and the two-second timer can get here for one banner; the second call
  // finds nothing to erase and no object to destroy.
  std::erase(ViewingMapNameNotificationList, banner);
  if (banner) banner->destroy();
}

void rise(const Ref<GameObject>& banner) {
  // Each newer banner adds one more mover: after two of them the oldest climbs 40 per frame.
  eachFrame(banner, [banner] { banner->setPosition(banner->position() + Vec3(0, pushed)); });
}

// The name is taken by value because the routine outlives the call, and a reference could dangle
// after the wait.
Routine showMapName(std::string mapName) {
  co_await until([] { return !coreHooks.isFieldAnimating(); });
  const auto parent = strongBoad();
  if (!parent) co_return;
  // This comes before the new banner joins the list, or it would be pushed itself.
  for (const auto& older : ViewingMapNameNotificationList) rise(older);
  const auto banner = createPrefab(parent, "Hosyu/MapNameNotification");
  ViewingMapNameNotificationList.push_back(banner);
  banner->getBelow<Text>()->text = mapName;
  eachFrame(banner, [banner] {
    // It would slide over a popup or the chat that opens meanwhile.
    const bool isCovered = World::find("PopupGround") || World::find("LogInputField");
    if (banner->position().y > outOfSight || isCovered) removeMapName(banner);
  });
  after(Owner::process(), 2, [banner] { removeMapName(banner); });
}

// The other banners don't move.

/// "{0}" in the template's text is the placeholder for a name.
enum class Words { Whole, Name };

void show(const char* path, const std::string& words, Words kind) {
  const auto parent = strongBoad();
  const auto banner = parent ? createPrefab(parent, path) : nullptr;
  if (!banner) return log::error("no place for the banner {}", words);
  std::string& text = banner->getBelow<Text>()->text;
  // With Name, a template text "Got {0}" and the words "Hero" give "Got Hero"; with Whole the
  // template's text is dropped.
  text = kind == Words::Name ? engine::text::replaced(text, "{0}", words) : words;
  after(Owner::process(), 5, [banner] {
    if (banner) banner->destroy();
  });
}

void showWithSound(const char* path, const std::string& words, Words kind) {
  show(path, words, kind);
  // Played even when show() found no place for the banner.
  coreHooks.sound("gachaResult2");
}

// Fades

Ref<GameObject> fade(const char* path, Action nextFrameAction, Action endAction, const Ref<GameObject>& parent) {
  const auto made = createPrefab(parent ? parent : strongBoad(), path);
  // Without an object neither action runs, so nothing that depends on endAction happens.
  if (made)
    AnimatorExtension::Play(*made->getBelow<Animator>(), "fade", 0, 0, std::move(nextFrameAction),
                            std::move(endAction));
  return made;
}

}  // namespace

void ViewMapNameNotification(const std::string& mapName) { run(Owner::process(), showMapName(mapName)); }
void ViewEncountFinishNotification(const std::string& message) {
  show("Hosyu/SyougouNotification", message, Words::Whole);
}
void ViewSyougouNotification(const std::string& syougouName) {
  showWithSound("Hosyu/SyougouNotification", syougouName, Words::Name);
}
void ViewZukanNotification(const std::string& charaName) {
  showWithSound("Hosyu/ZukanNotification", charaName, Words::Name);
}
void ViewTyukanNotification(const std::string& text) { showWithSound("Hosyu/TyukanNotification", text, Words::Whole); }

Ref<GameObject> FadeIn(Action nextFrameAction, Action endAction, Ref<GameObject> parent) {
  return fade("Common/Fade/FadeIn", std::move(nextFrameAction), std::move(endAction), parent);
}
Ref<GameObject> FadeOut(Action nextFrameAction, Action endAction, Ref<GameObject> parent) {
  return fade("Common/Fade/FadeOut", std::move(nextFrameAction), std::move(endAction), parent);
}

void GetSyoutou(const std::string& syougouClassName) {
  const auto owned = CollectFunc::getList("syougouClassNames", SG_SYOUGOU_DATA);
  if (std::find(owned.begin(), owned.end(), syougouClassName) != owned.end()) return;
  const auto title = coreHooks.title(syougouClassName);
  // An unknown name is logged and not stored, so a later call tries again.
  if (!title) return log::error("there is no title {}", syougouClassName);
  ViewSyougouNotification(title->name);
  CollectFunc::write(syougouClassName, "syougouClassNames", SG_SYOUGOU_DATA);
}

}  // namespace CommonFunc

/*
 * Joins the store.address setting and a fixed path to the app's store page.
 */
#include "core/status/Version.h"

#include "engine/device/Settings.h"

std::string CommonStatus::getAppUrl() {
  return engine::Settings::text("store.address") + "/store/apps/details?id=com.orvith.tavilon";
}

/*
 * Opens an address or shows a notice instead, depending on how its host name ends.
 */
#include "menu/OutsidePage.h"

#include "engine/device/Device.h"
#include "menu/TojiruPopupScript.h"

bool isOutsidePageSet(const std::string& address) {
  const size_t host = address.find("//") + 2;
  // The path is cut off first, so its ending doesn't count.
  return !address.substr(0, address.find('/', host)).ends_with(".example");
}

void openOutsidePage(const std::string& address) {
  if (isOutsidePageSet(address))
    device::openAddress(address);
  else
    TojiruPopupScript::create("このページは　まだ用意されていません(´・ω・｀)");
}

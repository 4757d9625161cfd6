#include "menu/OutsidePage.h"

#include "engine/device/Device.h"
#include "menu/TojiruPopupScript.h"

void openOutsidePage(const std::string& address) {
  const size_t host = address.find("//") + 2;
  if (address.substr(0, address.find('/', host)).ends_with(".example"))
    TojiruPopupScript::create("このページは　まだ用意されていません(´・ω・｀)");
  else
    device::openAddress(address);
}

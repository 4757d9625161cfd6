/*
 * Holds what several arena screens need: a request that describes the adventure party, and a
 * window that shows a party. Both only read the model; sending the request is left to the caller,
 * who may still replace its message or its way of giving up.
 */
#include "versus/arena/TogijoKit.h"

#include "core/status/Possessions.h"
#include "model/CharaBox.h"
#include "online/FailedRequest.h"
#include "screens/creatures/Portrait.h"

ServiceCall togijo::partyCall(const std::string& endpoint, const std::string& accessCode, engine::Form before,
                              const engine::Form& after) {
  // The box is dereferenced at once, so it must exist before a request is made.
  const CharaBox& box = *CommonStatus::charaBox;
  ServiceCall call{.path = "Togijo/" + endpoint,
                   .accessCode = accessCode,
                   .form = std::move(before),
                   .message = "通信に失敗しました(´・ω・`)",
                   .giveUp = failedRequest::stay};
  call.form.emplace_back("strength", std::to_string(box.getBoukenMemberStrength()));
  call.form.emplace_back("max_lv", std::to_string(box.getBoukenMemberMaxLv()));
  call.form.insert(call.form.end(), after.begin(), after.end());
  return call;
}

void togijo::showParty(look::Parent parent, const std::string& caption, const CharaList& party) {
  constexpr float step = 136;
  const Vec2 size = parent.object->size();
  const auto window = look::plate(parent, "PartyWindow", {0, 0, size.x, size.y}, look::Skin::Window);
  const auto title =
      look::text(window, "PartyCaption", {0, size.y / 2 - 44, size.x - 60, 44}, "", look::Type::Heading, Align::Center);
  // Tags are switched off before the caption is set, because a caption can contain a player's
  // name.
  title->tags = false;
  title->text = caption;
  title->size = 32;
  // Centres the row: six members start at -136 * 5 / 2 = -340 and end at 340, and a single one
  // stands at 0.
  float x = -step * (float(party.size()) - 1) / 2;
  for (const auto& member : party) {
    Portrait::build(window, {x, -6, step - 8, size.y - 132}, "CharaImage")->showWithHealth(*member, 0.3f);
    look::text(window, "LevelText", {x, 42 - size.y / 2, step - 8, 36}, fmt::format("Lv.{}", member->lv),
               look::Type::Small, Align::Center);
    x += step;
  }
}

/*
 * Builds the rows that fill the lists of players in the friend popups. Four templates share one
 * layout, and three of them also share the names of its parts; a fifth is a notice without icon or
 * button. `add` makes a row from a template and finds the icon and button by name, so the names
 * given to `buildRow` must match those looked up there. `tintByStatus` is a separate step for
 * lists that show requests.
 */
#include "community/friends/FriendRows.h"

#include "community/timeline/TimelineKit.h"
#include "core/CommonFunc.h"
#include "menu/ScreenKit.h"

namespace {

constexpr float rowWidth = 760;

void buildRow(GameObject& root, const std::string& iconName, const std::string& buttonName) {
  look::asPlate(root, {rowWidth, 130});
  timeline::icon(root, iconName, {-310, 0}, 110);
  look::button(root, buttonName, {65, 0, 600, 100}, "");
}
void buildFriendRow(GameObject& root) { buildRow(root, "FriendIconImage", "FriendSyousaiButton"); }

const DefineTemplate friendRow("Timeline/FriendRecord", buildFriendRow);
const DefineTemplate candidateRow("Timeline/FriendSinseiRecord", buildFriendRow);
const DefineTemplate requestRow("Timeline/FriendSyouninRecord", buildFriendRow);
const DefineTemplate selectRow("MemberTaisen/MemberTaisenSelectRecord",
                               [](GameObject& root) { buildRow(root, "IconImage", "FriendSelectButton"); });

const DefineTemplate nearNotice("Timeline/FriendSinseiNotFindRecord", [](GameObject& root) {
  look::asPlate(root, {rowWidth, 130}, look::Skin::Parchment);
  look::text(root, "Text", {0, 0, rowWidth - 50, 110},
             "同じ場所にいる人がこの下に出るよ\n見つからないときは名前で探してね", look::Type::Body, Align::Center);
});

}  // namespace

Ref<Button> friendRows::add(const Ref<GameObject>& list, std::string_view rowTemplate, const FriendData& data,
                            std::function<void()> pressed) {
  const auto row = CommonFunc::createPrefab(list, rowTemplate);
  // The icon's name tells the two sets of names apart: "MemberTaisen/MemberTaisenSelectRecord" has
  // no "FriendIconImage", so it takes "IconImage" and "FriendSelectButton".
  const bool isFriendRow = bool(row->child("FriendIconImage"));
  row->child(isFriendRow ? "FriendIconImage" : "IconImage")->get<Image>()->sprite =
      CommonFunc::getSprite(data.icon_path, data.sprite_index);
  const auto button = screens::buttonOf(*row, isFriendRow ? "FriendSyousaiButton" : "FriendSelectButton");
  screens::textOf(button->object(), "Text")->text = data.player_name;
  screens::onTap(button, std::move(pressed));
  return button;
}

void friendRows::tintByStatus(GameObject& button, std::string_view sinseiStatus) {
  // Accepted, or any other value, leaves the colour that the template gave.
  if (sinseiStatus == FriendData::requested) button.get<Image>()->color = CommonFunc::getFloatColorFor255(106, 154, 80);
  if (sinseiStatus == FriendData::rejected) button.get<Image>()->color = CommonFunc::getFloatColorFor255(245, 130, 80);
}

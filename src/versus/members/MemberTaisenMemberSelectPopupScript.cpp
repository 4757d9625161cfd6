/*
 * Lists the parties registered on the service and lets the player choose, inspect, delete or
 * favour one. open() only creates the popup: its caller sets what a choice does and then calls
 * updateList(), which fetches the parties and fills the rows through selectSuccess() and
 * fillRecord(). A choice goes to `SelectButtonAct` if that is set, and otherwise into the static
 * data of `MemberTaisenPopupScript`. After a successful deletion or favourite change the list is
 * fetched again instead of being edited in place.
 */
#include "versus/members/MemberTaisenMemberSelectPopupScript.h"

#include "community/friends/TimelineFriendPopupScript.h"
#include "community/timeline/TimelineKit.h"
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "menu/AudioScript.h"
#include "menu/ScreenKit.h"
#include "menu/TallPopup.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

using Script = MemberTaisenMemberSelectPopupScript;

class MemberTaisenSetumeiPopupScript : public OrvithMonoBehaviour {
public:
  Ref<Text> setumeiText;

  void pushCloseButton() { timeline::closeWithSound(object()); }
};

const DefineTemplate description("MemberTaisen/MemberTaisenSetumeiPopup", [](GameObject& root) {
  const auto script = root.add<MemberTaisenSetumeiPopupScript>();
  const auto window = look::popup(root, "MemberSetumeiWindow", {0, 0, 800, 740}, "メンバーの説明");
  const auto paper = look::plate(window, "Paper", {0, 50, 720, 500}, look::Skin::Parchment);
  script->setumeiText =
      look::paragraph(look::list(paper, "SetumeiPage", {0, 0, 670, 440}), "SetumeiText", {0, 0, 650, 0}, "");
  // The description is a player's own text, so it is shown literally and can't format itself.
  script->setumeiText->tags = false;
  screens::backButton(window, "SetumeiCloseButton", {0, -280, 420, 100}, "とじる")
      ->listen(script.get(), &MemberTaisenSetumeiPopupScript::pushCloseButton);
});

const DefineTemplate record("MemberTaisen/MemberTaisenMemberSelectRecord", [](GameObject& root) {
  look::asPlate(root, {800, 230});
  const auto name = look::text(root, "MemberText", {-95, 50, 560, 100}, "");
  name->tags = false;
  name->wraps = false;
  const auto owner = look::text(root, "OwnerText", {35, 26, 300, 40}, "", look::Type::Small, Align::Right);
  owner->tags = false;
  owner->wraps = false;
  look::button(root, "SelectButton", {294, 50, 180, 96}, "決定", look::Skin::Primary);
  look::button(root, "SyousaiButton", {-294, -56, 180, 88}, "ようす");
  look::button(root, "SetsumeiButton", {-104, -56, 180, 88}, "説明");
  look::button(root, "FavButton", {86, -56, 180, 88}, "");
  look::button(root, "DeleteButton", {294, -56, 180, 88}, "削除", look::Skin::Danger);
});

const DefineTemplate popup("MemberTaisen/MemberTaisenMemberSelectPopup", [](GameObject& root) {
  const auto script = root.add<Script>();
  // Positions count from the centre, so a taller window moves its top by half the gain. With 200
  // more the window is 1600 high, the heading goes from 605 to 705, and the list takes the whole
  // 200.
  const float more = tallExtra();
  const auto window = look::popup(root, "MemberSelectWindow", {0, -10, 870, 1400 + more}, "登録メンバー");
  script->setsumeiText =
      look::text(window, "SetsumeiText", {0, 605 + more / 2, 700, 50}, "", look::Type::Body, Align::Center);
  script->dataTypeDropdown =
      look::dropdown(window, "DataTypeDropdown", {0, 515 + more / 2, 520, 96}, {"テスト対戦用", "冒険用"});
  script->list = lists::recycling(window, "PartyList", {0, -110, 810, 1120 + more},
                                  "MemberTaisen/MemberTaisenMemberSelectRecord", "登録されたメンバーがいません");
  look::closeButton(window, "MemberSelectCloseButton")->listen(script.get(), &Script::pushCloseButton);
});

std::string describeParty(const MemberData& data) {
  int64_t highest = 0;
  // "12,40,7" gives 40. A level that can't be read counts as 0, and so does an empty list.
  for (const std::string& level : text::split(data.chara_lvs, ','))
    highest = std::max(highest, numbers::readLong(level).value_or(0));
  constexpr const char* marks[] = {"自", "友", "全"};
  // The type comes from the service, so it is checked before it is used as an index. Outside 0 to
  // 2 the brackets stay empty.
  const bool hasMark = data.koukai_type >= 0 && data.koukai_type < int(std::size(marks));
  return fmt::format("{}\nLv.{} ({})", CommonFunc::clearWordForName(data.member_name), highest,
                     hasMark ? marks[data.koukai_type] : "");
}

/// A change of one party. Every reply goes to `answered`; a failure is reported and not repeated.
void post(const std::string& endpoint, const std::string& accessCode, engine::Form form,
          std::function<void(const std::string& res)> answered) {
  ServiceCall{.path = "Member/" + endpoint,
              .accessCode = accessCode,
              .form = std::move(form),
              .message = "通信に失敗しました(´・ω・｀)",
              .onFailure = ServiceCall::OnFailure::Report}
      .send([answered](const std::string& res) -> ServiceCall::Action { return [answered, res] { answered(res); }; });
}

}  // namespace

// The list stays empty until the caller runs updateList(), which needs `mss` for the first data
// type.
Ref<Script> MemberTaisenMemberSelectPopupScript::open(int koukaiType, const Ref<MemberSelectScript>& mss) {
  const auto picker = screens::openPopup("MemberTaisen/MemberTaisenMemberSelectPopup")->get<Script>();
  picker->koukaiType = koukaiType;
  picker->mss = mss;
  return picker;
}

void MemberTaisenMemberSelectPopupScript::openFrom(TimelineFriendPopupScript& friends, int koukaiType,
                                                   const std::string& select_player_id) {
  AudioScript::startSE_Select1();
  Script& picker = *open(koukaiType, friends.mss->get<MemberSelectScript>());
  picker.select_player_id = select_player_id;
  picker.tfps = &friends;
  // For loading, a choice rebuilds the player's party through `mss`. Otherwise `SelectButtonAct`
  // stays empty and `mtps` must be set, because choose() then writes to the versus popup.
  if (friends.type == TimelineFriendPopupScript::TYPE_BOUKEN_LOAD)
    picker.SelectButtonAct = [&picker](const MemberData& data) { picker.askToLoad(data); };
  else
    picker.mtps = friends.mtps->get<MemberTaisenPopupScript>();
  // Last, since the heading and the request depend on the fields set above.
  picker.updateList();
}

void MemberTaisenMemberSelectPopupScript::updateList() {
  // Only the first call takes the type from `mss`; later ones keep what the player picked. The
  // value is set before the listener is added, so that setting it can't start a second request.
  if (!std::exchange(inited, true)) {
    dataTypeDropdown->setValue(int(mss->dataType));
    dataTypeDropdown->onChanged.listen(this, [this](int) { updateList(); });
  }
  setsumeiText->text = SelectButtonAct ? "構成するメンバーを選んでください" : "対戦するメンバーを選んでください";
  // For the own list any id set by the caller is replaced.
  if (koukaiType == KOUKAI_TYPE_MY) select_player_id = CommonStatus::getKaniId();
  ServiceCall{.path = "Member/SelectMemberData_v3.php",
              .accessCode = "memberRead",
              .form = {{"data_type", std::to_string(dataTypeDropdown->value())},
                       {"select_player_id", select_player_id},
                       {"koukai_type", std::to_string(koukaiType)}},
              .message = "通信に失敗しました",
              .overlayName = "FriendPopupListUpdate"}
      .read<MemberData>([self = Ref(this)](const auto& parties) {
        // The popup may have been closed before the reply comes.
        if (self) self->selectSuccess(parties);
      });
}

void MemberTaisenMemberSelectPopupScript::selectSuccess(const std::vector<MemberData>& parties) {
  // The parties are copied into the function because the list reuses its rows and fills them again
  // while it scrolls, long after this call.
  list->show(parties.size(), [this, parties](GameObject& row, int index) { fillRecord(row, parties[size_t(index)]); });
  // A new list starts at the top, whatever the offset in the previous one was.
  list->get<ScrollView>()->setOffset(0);
}

void MemberTaisenMemberSelectPopupScript::fillRecord(GameObject& row, const MemberData& data) {
  // Each tap keeps its own copy of the party, so it doesn't depend on the list's data, which the
  // next update replaces.
  const auto bind = [&](const char* name, void (Script::*push)(const MemberData&)) {
    screens::onTap(screens::buttonOf(row, name), [this, push, data] {
      AudioScript::startSE_Select1();
      (this->*push)(data);
    });
  };
  screens::textOf(row, "MemberText")->text = describeParty(data);
  screens::textOf(row, "OwnerText")->text = data.player_name;
  screens::textOf(row, "FavButton/Text")->text = fmt::format("{}{}", data.my_fav_cnt ? "★" : "☆", data.fav_cnt);
  // Set in both directions, because a row may have served another party before.
  row.child("DeleteButton")->setActive(koukaiType == KOUKAI_TYPE_MY);
  bind("SelectButton", &Script::choose);
  bind("SyousaiButton", &Script::inspect);
  bind("SetsumeiButton", &Script::showDescription);
  bind("FavButton", &Script::askToToggleFavourite);
  bind("DeleteButton", &Script::askToDelete);
}

void MemberTaisenMemberSelectPopupScript::showDescription(const MemberData& data) {
  const auto shown = screens::openPopup("MemberTaisen/MemberTaisenSetumeiPopup")->get<MemberTaisenSetumeiPopupScript>();
  shown->setumeiText->text = data.member_setsumei;
  // After the text is set, since the arrangement depends on its height.
  Layout::arrangeBelow(shown->object());
}

// Choosing

void MemberTaisenMemberSelectPopupScript::choose(const MemberData& data) {
  // A set action takes over completely, including any question to the player.
  if (SelectButtonAct) return SelectButtonAct(data);
  YesNoPopupScript::create(data.quotedName() + "に決定しますか？", [this, data] {
    using Battle = MemberTaisenPopupScript;
    // The side is read when the player confirms, not when the row is tapped. The data must be
    // stored before updateMemberInfo() shows it.
    const bool isEnemy = Battle::memberDataSelectMode == Battle::MEMBER_DATA_SELECT_MODE_ENEMY;
    (isEnemy ? Battle::enemyData : Battle::mikataData) = data;
    mtps->updateMemberInfo();
    closeAfterChoice();
  });
}

void MemberTaisenMemberSelectPopupScript::askToLoad(const MemberData& data) {
  YesNoPopupScript::create(data.quotedName() +
                               "を可能な限り構成しますか？\n"
                               "※装着していないS-ROMや所持していないタビロンや装備は構成されません",
                           [this, data] {
                             // The party is handed over without HP and PP, which party() leaves
                             // empty.
                             mss->ExecemberAutoSelectFromDB(data.party());
                             closeAfterChoice();
                           });
}

void MemberTaisenMemberSelectPopupScript::closeAfterChoice() {
  // `tfps` is emptied first, so destroyed() doesn't show the friends popup again while it is being
  // removed. `mtps` stays set and comes back.
  if (const auto friends = std::exchange(tfps, {})) friends->object().destroy();
  object().destroy();
  AudioScript::startSE_Select1();
}

// Deleting and favourites

void MemberTaisenMemberSelectPopupScript::askToDelete(const MemberData& data) {
  // The result is told even if this popup has been closed meanwhile; only the refresh needs it.
  const auto answered = [self = Ref(this)](const std::string& res) {
    if (res != "success") {
      TojiruPopupScript::create("削除に失敗しました(´・ω・｀)");
      return;
    }
    TojiruPopupScript::create("削除しました（ ・∀・）", [self] {
      AudioScript::startSE_Select1();
      if (self) self->updateList();
    });
  };
  YesNoPopupScript::create(data.quotedName() + "を削除します。本当によろしいですか？", [answered, id = data.member_id] {
    post("DeleteMemberData.php", "memberDelete", {{"member_id", id}}, answered);
  });
}

void MemberTaisenMemberSelectPopupScript::askToToggleFavourite(const MemberData& data) {
  // Taken from the row as it was tapped and kept until the reply, so question, request and message
  // agree. A `my_fav_cnt` of 0 adds with mode "I", any other value removes with "D".
  const bool adds = data.my_fav_cnt == 0;
  const auto answered = [self = Ref(this), adds](const std::string& res) {
    if (self) self->showFavouriteReply(res, adds);
  };
  YesNoPopupScript::create(data.quotedName() + (adds ? "をお気に入りに追加しますか？" : "をお気に入りを外しますか？"),
                           [answered, adds, id = data.member_id] {
                             post("CreateMemberFav.php", "memberFav", {{"member_id", id}, {"mode", adds ? "I" : "D"}},
                                  answered);
                           });
}

void MemberTaisenMemberSelectPopupScript::showFavouriteReply(const std::string& res, bool adds) {
  // Only a success fetches the list again, which renews the star and the count. "inserted" and
  // "record_max" make sense as replies to adding; for a removal they get a puzzled message. Any
  // other reply counts as a failure.
  if (res == "success")
    TojiruPopupScript::create(adds ? "お気に入り登録しました（ ・∀・）" : "お気に入りを外しました（ ・∀・）",
                              [this] { updateList(); });
  else if (res == "inserted")
    TojiruPopupScript::create(adds ? "既に登録されています(ﾟ∀ﾟ)" : "なんか変な処理だ(´・ω・｀)？");
  else if (res == "record_max")
    TojiruPopupScript::create(adds ? "登録数が上限に達しました(ﾟ∀ﾟ)" : "なんか変な処理だ(´・ω・｀)？？");
  else
    TojiruPopupScript::create("お気に入り登録に失敗しました(´・ω・｀)");
}

void MemberTaisenMemberSelectPopupScript::pushCloseButton() { timeline::closeWithSound(object()); }

// Brings back the popups behind this one, however it was closed. After a choice only `mtps` can be
// left, since closeAfterChoice() has emptied `tfps`.
void MemberTaisenMemberSelectPopupScript::destroyed() {
  if (tfps) tfps->object().setActive(true);
  if (mtps) mtps->object().setActive(true);
}

/*
 * Loads one page of posts for the mode given by the derived class, turns them into rows and
 * handles the buttons on each row. updateList() sends the request and show() rebuilds the list
 * from the reply; deleting a post leads back to updateList(). The paging window, the cooldown and
 * goodAfterFlg are shared between these steps. addPager() and tweetList must be set up before the
 * first load, because show() writes to both.
 */
#include "community/timeline/TweetListScript.h"

#include "community/timeline/TimelineMainScript.h"
#include "community/timeline/TweetPopupScript.h"
#include "core/CommonFunc.h"
#include "core/status/Player.h"
#include "engine/Strings.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

using screens::buttonOf;
using screens::textOf;

namespace {

// Counts lines after wrapping, not just those the writer typed.
constexpr size_t shownLines = 5;
// The heights belong to a message of one line; fitMessage() adds to both.
constexpr float rowWidth = 820, rowHeight = 240, messageHeight = 40;

/// The row of a post of one line. `fitMessage` moves what is above the middle up and the rest down.
void buildRow(GameObject& root, look::Skin skin) {
  using look::Type;
  look::asPlate(root, {rowWidth, rowHeight}, skin);
  timeline::icon(root, "UserIcon", {-340, 50}, 110);
  look::text(root, "UserNameText", {-130, 80, 280, 50}, "", Type::Heading)->color = palette::butter;
  look::text(root, "PlayerIdText", {90, 80, 140, 40}, "", Type::Small)->size = 22;
  const auto message = look::text(root, "TweetText", {60, 28, 660, messageHeight}, "");
  // Long messages are cut by fitMessage() and are not to be shrunk to fit.
  message->get<look::Shrinks>()->remove();
  // Text starts at the top edge, so further lines fill the box downwards.
  message->rise = Rise::Top;
  message->size = 30;
  // The message is written by players, so markup in it is shown as typed.
  message->tags = false;
  look::text(root, "DateTimeText", {280, 80, 230, 40}, "", Type::Small, Align::Right)->size = 22;
  const auto detail = look::button(root, "TweetReplySyousaiButton", {-180, -62, 420, 90}, "", look::Skin::Quiet);
  textOf(detail->object(), "Text")->size = 26;
  look::button(root, "TweetGoodButton", {130, -62, 160, 90}, "999", look::Skin::Normal, "heart");
  look::button(root, "TweetReplyButton", {310, -62, 170, 90}, "返信");
  // Has the same place as the reply button; fillRow() switches on exactly one of the two.
  look::button(root, "TweetDeleteButton", {310, -62, 170, 90}, "削除", look::Skin::Quiet);
}

const DefineTemplate evenRow("Timeline/TweetRecord", [](GameObject& root) { buildRow(root, look::Skin::Card); });
const DefineTemplate oddRow("Timeline/TweetRecord_2", [](GameObject& root) { buildRow(root, look::Skin::Field); });

/// Shows the first lines of a message, and makes the row as high as they need.
void fitMessage(GameObject& row, const std::string& words) {
  const auto message = textOf(row, "TweetText");
  auto typedLines = text::split(words, '\n');
  // The minimum keeps resize() from padding a short message with empty lines.
  typedLines.resize(std::min(typedLines.size(), shownLines));
  message->text = text::join(typedLines, "\n");
  // Typed lines can wrap, so five of them may still take more than five lines on screen. The cut
  // is then made where the sixth begins.
  if (const auto& layout = message->layout(); layout.lines().size() > shownLines) {
    const size_t firstCut = layout.lines()[shownLines].first;
    // Cut position and limit are taken before the text is changed, because they describe the
    // layout of the old text.
    const auto& lines = layout.lines();
    const int units = firstCut < layout.glyphs().size() ? layout.glyphs()[firstCut].unit : layout.units();
    // Half a line of tolerance: five lines stay below the limit and six exceed it. With a line
    // height of 36 the limit is 198.
    const float limit = lines[0].height * (shownLines + 0.5f);
    message->text = text::first(message->text, units);
    // Empty lines have no glyph to cut at.
    while (message->preferredHeight() > limit)
      message->text = text::first(message->text, text::length(message->text) - 1);
  }
  // Rounded up to a multiple of 6 and never negative. A preferred height of 75 is 35 too much,
  // which gives 36: the message box becomes 76 high and the row 276.
  const float extra = std::max(std::ceil((message->preferredHeight() - messageHeight) / 6) * 6, 0.0f);
  for (const auto& part : row.children()) {
    // The message stays in place and grows around its own centre, so its top rises by half of the
    // extra, just like the parts above it.
    if (part.get() == &message->object()) continue;
    const Vec3 at = part->position();
    // The row grows around its middle, so each half gains half of the extra: with 36, the name
    // goes up by 18 and the buttons go down by 18.
    part->setPosition({at.x, at.y + (at.y > 0 ? extra : -extra) / 2});
  }
  message->object().setSize({message->object().size().x, messageHeight + extra});
  row.setSize({row.size().x, rowHeight + extra});
}

}  // namespace

void TweetListScript::addPager(look::Parent parent, Vec2 at) {
  const auto pager = look::pager(parent, at, 320);
  pager.left->listen(this, &TweetListScript::pushPrevPageButton);
  pager.right->listen(this, &TweetListScript::pushNextPageButton);
  pageText_ = pager.text;
  pageText_->text = window_.text();
}

void TweetListScript::updateList() {
  // Every load restarts the wait, whether it comes from a button, a page turn or a finished
  // action.
  cooldown.updateButtonTimeCnt = 0;
  auto call = timeline::call("SelectTimelineData_v3.php", "timelineRead", {{"mode", mode_}});
  window_.addTo(call.form);
  call.overlayName = overlayName_;
  call.giveUp = [self = Ref(this)] {
    // Without this, a failed reload would leave the flag set, and the next page would open without
    // going to the top.
    if (self) self->goodAfterFlg = false;
  };
  call.read<TimelineData>([self = Ref(this)](const auto& posts) {
    if (self) self->show(posts);
  });
}

void TweetListScript::show(const std::vector<TimelineData>& posts) {
  CommonFunc::DestroyChildren(tweetList);
  // Even and odd rows use templates that differ only in their skin.
  for (size_t i = 0; i < posts.size(); i++)
    fillRow(*CommonFunc::createPrefab(tweetList, i % 2 == 0 ? "Timeline/TweetRecord" : "Timeline/TweetRecord_2"),
            posts[i]);
  // Comes after all rows are filled, since fitMessage() changes their heights.
  Layout::arrangeBelow(*tweetList);
  timeline::showIfEmpty(tweetList, posts.empty());
  pageText_->text = window_.text();
  // Reads the flag and clears it in one step, so it keeps the scroll position for one reload only.
  if (!std::exchange(goodAfterFlg, false)) timeline::rewind(tweetList);
}

// Takes the post by value: the names are cleaned in this copy, and the listeners below keep copies
// of it.
void TweetListScript::fillRow(GameObject& row, TimelineData data) {
  // The service checks only the names of profiles, and one can reply without a profile.
  data.player_name = CommonFunc::clearWordForName(data.player_name);
  data.to_player_name = CommonFunc::clearWordForName(data.to_player_name);
  row.child("UserIcon")->get<Image>()->sprite = CommonFunc::getSprite(data.icon_path, data.sprite_index);
  textOf(row, "UserNameText")->text = data.player_name;
  textOf(row, "PlayerIdText")->text = "@" + text::first(data.kani_player_id, 7);
  textOf(row, "DateTimeText")->text = data.create_dt;
  fitMessage(row, data.message);

  const bool isOwn = data.kani_player_id == CommonStatus::getKaniId();
  row.child("TweetDeleteButton")->setActive(isOwn);
  row.child("TweetReplyButton")->setActive(!isOwn);
  buttonOf(row, "TweetDeleteButton")->listen(*this, [this, data] { pushTweetDeleteButton(data.timeline_id); });
  buttonOf(row, "TweetReplyButton")->listen(*this, [this, data] {
    pushTweetReplyButton(data.timeline_id, data.kani_player_id, data.player_name);
  });

  const auto good = buttonOf(row, "TweetGoodButton");
  // A post the player has not liked yet gets a like, any other loses it.
  good->listen(*this, [this, data] { pushGoodButton(data.timeline_id, data.my_love_flg == 0); });
  textOf(good->object(), "Text")->text = std::to_string(data.love_cnt);
  good->object().child("Icon")->get<Image>()->sprite =
      sprites::get(data.my_love_flg ? "Icon/heart" : "Icon/heart-empty");
  good->get<Image>()->color = data.my_love_flg ? CommonFunc::getFloatColorFor255(220, 150, 150)
                                               : CommonFunc::getFloatColorFor255(140, 100, 100);

  const auto detail = buttonOf(row, "TweetReplySyousaiButton");
  const bool isReply = !data.to_timeline_id.empty();
  // Without a receiver the button is hidden. With a receiver and a post it opens the details. With
  // a receiver alone it is a direct message, and only the label remains.
  detail->object().setActive(!data.to_kani_player_id.empty());
  textOf(detail->object(), "Text")->text = data.to_player_name + (isReply ? "への返信" : "へのメッセージ");
  if (isReply) {
    detail->listen(*this, [this, data] { pushTweetReplySyousaiButton(data); });
  } else {
    detail->get<Image>()->color = palette::white.withAlpha(0);
    // Removes just the button component, after its last use here; the label stays visible.
    detail->remove();
  }
}

void TweetListScript::pushTweetDeleteButton(const std::string& timelineId) {
  YesNoPopupScript::create("メッセージを削除しますか？", [self = Ref(this), timelineId] {
    if (self) self->deleteTweet(timelineId);
  });
}

void TweetListScript::deleteTweet(const std::string& timelineId) {
  timeline::write({{"mode", "D"}, {"timeline_id", timelineId}}, [self = Ref(this)] {
    // The list reloads when the player closes the message, and then starts from its top.
    TojiruPopupScript::create("削除しました( ´∀｀)", [self] {
      if (self) self->updateList();
    });
  });
}

void TweetListScript::pushTweetReplyButton(const std::string& timelineId, const std::string& playerId,
                                           const std::string& playerName) {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto popup = screens::openPopup("Timeline/TweetReplyPopup")->get<TweetReplyPopupScript>();
  // In the popup of replies this is the timeline that opened it, not the popup itself.
  popup->tlms = mainScript();
  popup->toTimelineId = timelineId;
  popup->toPlayerId = playerId;
  popup->toPlayerName = playerName;
}

void TweetListScript::pushTweetReplySyousaiButton(const TimelineData& data) {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto popup = screens::openPopup("Timeline/TweetReplySyousaiPopup")->get<TweetReplySyousaiPopupScript>();
  popup->data = data;
  // Called once the data is in place, since the popup has nothing to show before.
  popup->updateMessage();
}

void TweetListScript::pushGoodButton(const std::string& timelineId, bool plus) {
  if (!cooldown.check()) return;
  // "IL" adds the like and "DL" takes it away. The count on the row is not changed here; it comes
  // with the next load.
  timeline::write({{"mode", plus ? "IL" : "DL"}, {"timeline_id", timelineId}}, [self = Ref(this)] {
    if (self) self->goodAfter();
  });
}

void TweetListScript::turnPage(int step) {
  // Both checks come before the turn; otherwise a refused touch would move the window without
  // loading its page.
  if (!CommonFunc::singleTouchCheck() || !cooldown.check()) return;
  window_.turn(step);
  updateList();
}

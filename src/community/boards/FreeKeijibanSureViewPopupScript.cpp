#include "community/boards/FreeKeijibanSureViewPopupScript.h"

#include "community/MuteList.h"
#include "community/boards/Boards.h"
#include "community/boards/FreeKeijibanHeaderButtonsScript.h"
#include "community/boards/FreeKeijibanResuCreatePopupScript.h"
#include "community/boards/KeijibanMenuMainScript.h"
#include "core/CommonFunc.h"
#include "core/KoukokuAdfurikunScript.h"
#include "core/status/Player.h"
#include "core/status/Version.h"
#include "engine/Strings.h"
#include "engine/device/Device.h"
#include "engine/ui/Links.h"
#include "menu/AudioScript.h"
#include "menu/OutsidePage.h"
#include "menu/ScreenKit.h"
#include "menu/TojiruPopupScript.h"
#include "menu/YesNoPopupScript.h"

namespace {

constexpr const char* RegexURL = R"(https?://([\w\-]+\.)+[\w\-]+(/[\w\- ./?%&=]*)?)";
constexpr const char *copyAction = "をクリップボードにコピー", *muteAction = "をミュートする",
                     *unmuteAction = "のミュートを解除";
constexpr int mostPostsInARow = 3;

constexpr float postWidth = 834, postMargin = 22;

const DefineTemplate view("FreeKeijiban/FreeKeijibanSureViewPopup", FreeKeijibanSureViewPopupScript::build);

/// One post. A label each keeps a page quick to draw, and the tags of one post out of the next.
const DefineTemplate postCard("FreeKeijiban/ResusViewHyper", [](GameObject& root) {
  look::asPlate(root, {postWidth, 0}, look::Skin::Board);
  const auto label = look::text(root, "ResuText", {0, 0, postWidth - 2 * postMargin, 0}, "", look::Type::Art);
  label->get<look::Shrinks>()->remove();
  label->rise = Rise::Top;
  label->object().add<Links>();
});

bool isStageThread() {
  return KeijibanMenuMainScript::keijibanKind == KeijibanMenuMainScript::KEIJIBAN_KIND_CUSTOM_STAGE;
}

/// What muting goes by; empty for an id that is too short.
std::string shortId(const FreeKeijibanData& post) {
  constexpr int length = 5;
  return text::length(post.kani_player_id) < length ? "" : text::first(post.kani_player_id, length);
}

std::string linkText(int number, const char* action) { return fmt::format("【>>{}{}】", number, action); }
std::string linkPattern(const char* action) { return fmt::format("【>>[0-9]{{1,4}}{}】", action); }

int numberIn(std::string link) {
  std::erase_if(link, [](char c) { return c < '0' || c > '9'; });
  return numbers::readInt(link).value_or(0);
}

std::string entryOf(int number, const FreeKeijibanData& post, bool isMuted) {
  using CommonFunc::clearWordForName;
  const auto forbidsCopying = [](const std::string& text) { return text.find("コピー禁止") != text.npos; };
  const bool mayCopy = !forbidsCopying(post.title) && !forbidsCopying(post.naiyou);
  return fmt::format(
      "<size=25>{} 名前：<color=\"#008800\">{}</color> {} ID:{} (AppVer:{})\n{} {}\n</size><size=10>\n</size>{}",
      number, clearWordForName(post.player_name), post.create_dt, boards::maskedId(shortId(post)),
      clearWordForName(post.app_ver), mayCopy ? linkText(number, copyAction) : "",
      linkText(number, isMuted ? unmuteAction : muteAction), isMuted ? "" : post.naiyou);
}

/// As much as a popup has room for.
std::string beginningOf(const std::string& text) {
  constexpr int mostLines = 6, longest = 150;
  size_t end = text.find('\n');
  for (int line = 1; line < mostLines && end != text.npos; line++) end = text.find('\n', end + 1);
  const std::string shown = text::first(text.substr(0, end), longest);
  return shown.size() < text.size() ? shown + "…" : text;
}

void openLink(const std::string& address) {
  if (!CommonFunc::singleTouchCheck()) return;
  const auto allows = [&](const std::string& start) { return !start.empty() && address.starts_with(start); };
  if (std::ranges::none_of(CommonStatus::urlWhiteList, allows)) {
    TojiruPopupScript::create("許可されていないURLなので開けませんでした");
    return;
  }
  YesNoPopupScript::create("以下のURLを開こうとしています。よろしいですか？\n" + beginningOf(address),
                           [address] { openOutsidePage(text::replaced(text::trimmed(address), " ", "%20")); });
}

/// An arrow with a second one behind it.
Ref<Button> endButton(look::Parent parent, const std::string& name, float x, const std::string& arrow) {
  const auto button = look::iconButton(parent, name, {x, 0}, arrow);
  const float shift = x < 0 ? -10 : 10;
  button->object().child("Icon")->setPosition({shift, look::pixel});
  look::icon(button, "SecondIcon", {-shift, look::pixel}, arrow);
  return button;
}

}  // namespace

void FreeKeijibanSureViewPopupScript::build(GameObject& root) {
  using Script = FreeKeijibanSureViewPopupScript;
  const auto script = root.add<Script>();
  const auto [head, posts, pages, foot] = look::strips(boards::tallPopup(root, "SureViewWindow"), {96, 0, 90, 100});
  script->Title = look::text(head, "SureTitleText", {-55, 0, 704, 96}, "", look::Type::Heading);
  script->Title->color = palette::butter;
  script->Title->tags = false;
  script->favButton = look::iconButton(head, "FavButton", {367, 0}, "star");
  script->favButton->listen(script.get(), &Script::pushFavButton);
  boards::tintFavButton(*script->favButton, false);

  script->listObj = look::list(posts, "ResuList", {}, 8);
  script->scrollRect = script->listObj->getUpwards<ScrollView>();
  script->emptyHint = look::emptyHint(posts, "まだ書き込みはないよ")->object().parent();
  script->emptyHint->setActive(false);

  script->maxLeftButton = endButton(pages, "MaxLeftButton", -367, "arrow-left");
  script->leftButton = look::iconButton(pages, "PrevPageButton", {-255, 0}, "arrow-left");
  script->pageText = look::text(pages, "ResuPageText", {0, 0, 380, 70}, "", look::Type::Number, Align::Center);
  script->pageText->wraps = false;
  script->rightButton = look::iconButton(pages, "NextPageButton", {255, 0}, "arrow-right");
  script->maxRightButton = endButton(pages, "MaxRightButton", 367, "arrow-right");
  screens::onTap(script->maxLeftButton, [script] { script->turnTo(0); });
  screens::onTap(script->leftButton, [script] { script->turnTo(script->resuSkipNum - RESU_BUNKATSU_NUM); });
  screens::onTap(script->rightButton, [script] { script->turnTo(script->resuSkipNum + RESU_BUNKATSU_NUM); });
  screens::onTap(script->maxRightButton, [script] { script->turnTo(script->kakikomiNum - RESU_BUNKATSU_NUM); });
  script->updateButton();

  screens::backButton(foot, "TojiruButton", {-292, 0, 250, 100}, "とじる")
      ->listen(script.get(), &Script::pushTojiruButton);
  look::button(foot, "ResuCreateButton", {75, 0, 450, 100}, "レスする", look::Skin::Primary, "pencil")
      ->listen(script.get(), &Script::pushResuCreateButton);
  look::iconButton(foot, "DownButton", {367, 0}, "arrow-down")->listen(script.get(), &Script::pushDown);
}

Ref<FreeKeijibanSureViewPopupScript> FreeKeijibanSureViewPopupScript::open(const std::string& sureId,
                                                                           const std::string& surePlayerId,
                                                                           const std::string& titleData,
                                                                           const BanList& banList) {
  const auto view =
      screens::openPopup("FreeKeijiban/FreeKeijibanSureViewPopup")->get<FreeKeijibanSureViewPopupScript>();
  view->sureId = sureId;
  view->surePlayerId = surePlayerId;
  view->titleData = titleData;
  view->banList = banList;
  view->updateSure();
  return view;
}

void FreeKeijibanSureViewPopupScript::started() {
  KoukokuAdfurikunScript::_ShowInter(KoukokuAdfurikunScript::KeijibanInter);
}

// Loading

/// A failure closes the view, once the player has read about it.
ServiceCall FreeKeijibanSureViewPopupScript::call(const char* path, const char* accessCode, const char* errorCode,
                                                  Form form) {
  ServiceCall call = reportedCall(path, accessCode, errorCode, std::move(form));
  call.onFailure = ServiceCall::OnFailure::ReportFirst;
  call.giveUp = [self = Ref(this)] {
    if (self) self->object().destroy();
  };
  return call;
}

void FreeKeijibanSureViewPopupScript::updateSure() {
  Title->text = titleData;
  selectKeijibanData();
}

void FreeKeijibanSureViewPopupScript::selectKeijibanData() {
  call("FreeKeijiban/SelectSureView_v3.php", "sureView", "SSVE-1",
       {{"sure_id", sureId}, {"limit", "1010"}, boards::kindField()})
      .send([self = Ref(this)](const std::string& reply) {
        return [self, posts = FreeKeijibanData::readList(reply)] {
          if (self) self->selectSureViewSuccess(posts);
        };
      });
}

void FreeKeijibanSureViewPopupScript::selectSureViewSuccess(const FreeKeijibanData::List& posts) {
  CommonFunc::DestroyChildren(listObj);
  shown_.clear();
  kakikomiNum = 0;
  rentouCnt = 0;
  const auto muted = MuteList::ids();
  int place = 0;
  for (const auto& post : posts) {
    kakikomiNum++;
    if (!post || banList.hides(post->kani_player_id)) continue;
    rentouCnt = post->kani_player_id == CommonStatus::getKaniId() ? rentouCnt + 1 : 0;
    place++;
    if (place > resuSkipNum && place <= resuSkipNum + RESU_BUNKATSU_NUM) addPost(kakikomiNum, *post, muted);
  }
  emptyHint->setActive(shown_.empty());
  updateButton();
  Layout::arrangeBelow(*listObj);
  scrollRect->setOffset(0);
  SelectSureIdFav();
}

void FreeKeijibanSureViewPopupScript::addPost(int number, const FreeKeijibanData& post,
                                              const std::vector<std::string>& muted) {
  shown_[number] = post;
  const std::string id = shortId(post);
  if (id.empty()) log::warning("プレイヤーIDが短すぎるか空です。\n>>{}", number);
  const auto card = CommonFunc::createPrefab(listObj, "FreeKeijiban/ResusViewHyper");
  const auto label = screens::textOf(*card, "ResuText");
  label->text = entryOf(number, post, !id.empty() && std::ranges::find(muted, id) != muted.end());
  const float height = label->preferredHeight();
  label->object().setSize({label->object().size().x, height});
  card->setSize({postWidth, height + 2 * postMargin});

  const auto links = label->get<Links>();
  links->add(linkPattern(copyAction), palette::blood, [this](const auto& link) { copyPost(link); });
  links->add(linkPattern(muteAction), palette::blood, [this](const auto& link) { changeMute(link, true); });
  links->add(linkPattern(unmuteAction), palette::blood, [this](const auto& link) { changeMute(link, false); });
  links->add(RegexURL, palette::sea, openLink);
}

// Links

/// Anyone can type what looks like a link, with any number.
const FreeKeijibanData* FreeKeijibanSureViewPopupScript::linkedPost(const std::string& link) const {
  const auto found = shown_.find(numberIn(link));
  return found == shown_.end() ? nullptr : &found->second;
}

void FreeKeijibanSureViewPopupScript::copyPost(const std::string& link) {
  const FreeKeijibanData* post = linkedPost(link);
  if (!post || !CommonFunc::singleTouchCheck()) return;
  device::setClipboard(post->naiyou);
  TojiruPopupScript::create(
      fmt::format(">>{}のレスをコピーしました↓\n\n{}", numberIn(link), beginningOf(post->naiyou)));
}

void FreeKeijibanSureViewPopupScript::changeMute(const std::string& link, bool mutes) {
  const FreeKeijibanData* post = linkedPost(link);
  const std::string id = post ? shortId(*post) : "";
  if (id.empty() || !CommonFunc::singleTouchCheck()) return;
  const auto report = [self = Ref(this), id, mutes] {
    TojiruPopupScript::create(boards::maskedId(id) + (mutes ? "をミュートしました" : "のミュートを解除しました"));
    if (self) self->updateSure();
  };
  YesNoPopupScript::create(boards::maskedId(id) + (mutes ? "をミュートしますか？" : "のミュートを解除しますか？"),
                           [id, mutes, report] {
                             (mutes ? MuteList::add : MuteList::remove)(id);
                             MuteList::SaveServerMuteData(report);
                           });
}

// Buttons

void FreeKeijibanSureViewPopupScript::updateButton() {
  maxLeftButton->interactable = leftButton->interactable = resuSkipNum != 0;
  maxRightButton->interactable = rightButton->interactable = resuSkipNum + RESU_BUNKATSU_NUM < kakikomiNum;
  pageText->text =
      shown_.empty() ? "" : fmt::format("{}-{} / {}", shown_.begin()->first, shown_.rbegin()->first, kakikomiNum);
}

void FreeKeijibanSureViewPopupScript::turnTo(int skip) {
  AudioScript::startSE_karuiSelect2();
  resuSkipNum = std::max(skip, 0);
  selectKeijibanData();
}

void FreeKeijibanSureViewPopupScript::pushDown() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_karuiSelect2();
  scrollRect->scrollTo(scrollRect->range(), 0.25f);
}

void FreeKeijibanSureViewPopupScript::pushResuCreateButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  if (kakikomiNum > boards::fullThread) {
    TojiruPopupScript::create(boards::fullThreadMessage);
  } else if (CommonStatus::getSureRyoku() < FreeKeijibanHeaderButtonsScript::RESU_NEED_SURERYOKU) {
    TojiruPopupScript::create(
        "レスをするにはスレ力が20以上必要です（荒らし対策。未到達の間は掲示板の雰囲気をよく掴んでおきましょう）");
  } else if (surePlayerId != CommonStatus::getKaniId() && rentouCnt >= mostPostsInARow) {
    TojiruPopupScript::create("同じスレへの連投は3回までです。\n別の人が書き込むまで待ってくださいです。。。");
  } else {
    AudioScript::startSE_Select1();
    const auto popup =
        screens::openPopup("FreeKeijiban/FreeKeijibanResuCreatePopup")->get<FreeKeijibanResuCreatePopupScript>();
    popup->sureId = sureId;
    popup->fksvp = this;
  }
}

void FreeKeijibanSureViewPopupScript::pushTojiruButton() {
  if (!CommonFunc::singleTouchCheck()) return;
  AudioScript::startSE_Modoru1();
  object().destroy();
}

// Favourites. Those of a stage's comments are the stage's own.

void FreeKeijibanSureViewPopupScript::SelectSureIdFav() {
  const ServiceCall request = isStageThread()
                                  ? call("Stage/SelectStageFav.php", "stageFavRead", "SSIFE-1", {{"stage_id", sureId}})
                                  : call("FreeKeijiban/SelectSureIdFav_v3.php", "sureFavRead", "SSIFE-1",
                                         {{"sure_id", sureId}, boards::kindField()});
  request.read<FreeKeijibanFavData>([self = Ref(this)](const auto& marks) {
    if (!self) return;
    self->favFlg = !marks.empty();
    boards::tintFavButton(*self->favButton, self->favFlg);
  });
}

void FreeKeijibanSureViewPopupScript::pushFavButton() {
  favFlg = !favFlg;
  AudioScript::startSE_karuiSelect2();
  const Form::value_type mode{"mode", favFlg ? "insert" : "delete"};
  const ServiceCall request =
      isStageThread() ? call("Stage/UpdateStageFav.php", "stageFavUpdate", "UFE-1", {{"stage_id", sureId}, mode})
                      : call("FreeKeijiban/UpdateFav_v2.php", "sureFavUpdate", "UFE-1",
                             {{"sure_id", sureId}, boards::kindField(), mode});
  request.post([self = Ref(this)] {
    if (self) boards::tintFavButton(*self->favButton, self->favFlg);
  });
}

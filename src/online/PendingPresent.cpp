/*
 * Collects a present from the mailbox so that it is neither lost nor given twice if the game stops
 * on the way. The present is stored first, then its mail is deleted on the service, and only the
 * reply "success" leads to the grant. Stones are credited through ItemBox under the present's
 * receipt; other rewards are noted with the counts from before the grant, which makes adding them
 * repeatable. The stored present is cleared at the end, and until then resume or
 * repairInterruptedGrant can pick it up.
 */
#include "online/PendingPresent.h"

#include "core/CommonFunc.h"
#include "core/SavedValue.h"
#include "core/status/Possessions.h"
#include "core/status/Story.h"
#include "engine/Json.h"
#include "engine/device/Secure.h"
#include "menu/AudioScript.h"
#include "menu/TojiruPopupScript.h"
#include "model/CharaBox.h"
#include "model/ItemBox.h"
#include "online/MailboxData.h"
#include "online/ServiceCall.h"
#include "online/ServicePost.h"

namespace PendingPresent {
namespace {

constexpr const char* deletion = "Mailbox/DeleteMyMailbox_v2.php";

struct Present {
  std::string receipt, type, title, giveDate, className;
  int num = 0;
  /// The mail is deleted, and the two counts are those from before the grant.
  bool isGranting = false;
  int64_t numBefore = 0, hoseiBefore = 0;
};
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Present, receipt, type, title, giveDate, className, num, isGranting, numBefore,
                                   hoseiBefore)

const SavedValue<std::string> stored{"PendingPresent", "", SG_SUB_DATA};

void save(const Present& present) { stored.save(nlohmann::json(present).dump()); }
void clear() { stored.save(""); }

// Text that can't be parsed is cleared, since it would fail again at each later load.
std::optional<Present> load() {
  const std::string text = stored.load();
  if (text.empty()) return {};
  std::optional<Present> present;
  if (!guarded("pending present", "read", [&] { present = nlohmann::json::parse(text).get<Present>(); })) clear();
  return present;
}

std::shared_ptr<CharaBase> ownedChara(const std::string& className) {
  for (const auto& chara : CommonStatus::charaBox->charas)
    if (chara->className == className) return chara;
  return nullptr;
}

// Must run before the reward is added, and its result must be saved before that too; a repeated
// grant starts from these counts.
void noteCounts(Present& present) {
  present.isGranting = true;
  if (present.type == "chara") {
    const auto chara = ownedChara(present.className);
    // With -1 for a character not yet owned, a hosei of 0 is already above the noted value and
    // shows that the character has been added.
    present.hoseiBefore = chara ? chara->hosei : -1;
  } else if (const auto item = CommonStatus::itemBox->fiindItemForClassName(present.className)) {
    present.numBefore = item->num;
    present.hoseiBefore = item->hosei;
  }
}

// These two return the message for the player.

std::string addChara(const Present& present) {
  const auto chara = CharaBase::create(present.className, 1, 0);
  const auto owned = ownedChara(present.className);
  // A hosei above the noted one means that an earlier attempt already added the character, so just
  // the message is made again.
  if (!owned || owned->hosei <= present.hoseiBefore) CommonStatus::charaBox->addCharaData(chara);
  return chara->name + "\nを手に入れた！";
}

std::string addItem(const Present& present) {
  if (const auto owned = CommonStatus::itemBox->fiindItemForClassName(present.className)) {
    // Goes back to the noted counts before adding. With 4 before and 3 in the present the result
    // is 7, whether or not an earlier attempt had already made it 7.
    owned->num = present.numBefore;
    owned->hosei = present.hoseiBefore;
  }
  const auto item = ItemBase::create(present.className, present.num);
  CommonStatus::itemBox->addItem(*item);
  return fmt::format("{}　x{}個\nを手に入れた！", std::string_view(item->name), item->num);
}

void addToSave(const Present& present) {
  const std::string message = present.type == "chara" ? addChara(present) : addItem(present);
  clear();
  CommonStatus::PreparationAfterAutoSave();
  TojiruPopupScript::create(message);
}

// The title of the mail must match exactly; other mails bring no such extra reward.
void grantRankingTitle(const std::string& mailTitle) {
  static const std::map<std::string, std::string> titles{{"闘技場ランキング　1位報酬", "Syougou00206"},
                                                         {"闘技場ランキング　2位報酬", "Syougou00207"},
                                                         {"闘技場ランキング　3位報酬", "Syougou00208"}};
  if (const auto found = titles.find(mailTitle); found != titles.end()) CommonFunc::GetSyoutou(found->second);
}

void grant(Present present, const Done& done) {
  AudioScript::startSE_takarabako();
  grantRankingTitle(present.title);
  // Stones are counted in the player's row on the server, so the local counts can't guard them.
  // The receipt in the column "MailReceipt" does, and the stored present stays until the credit is
  // finished. As isGranting remains false, it is resume that continues after a stop.
  if (present.type == "item" && present.className == "Item00001") {
    const auto credited = [done] {
      clear();
      done();
    };
    return CommonStatus::itemBox->loadIshiNumForShopTypeKakin(present.num, credited, {"MailReceipt", present.receipt});
  }
  noteCounts(present);
  // Saved with isGranting set before anything is added, so that a stop during the next step is
  // repaired instead of asking the service again.
  save(present);
  addToSave(present);
  done();
}

void deleteMail(const Present& present, const Done& done, const Done& refused) {
  // The reward is sent too: two mails of one day may have the same title.
  const ServiceCall call{.path = deletion,
                         .accessCode = "mailDelete",
                         .form = {{"mail_type", present.type},
                                  {"mail_title", present.title},
                                  {"give_date", present.giveDate},
                                  {"housyu_class_name", present.className},
                                  {"housyu_num", std::to_string(present.num)},
                                  {"receipt", present.receipt}},
                         .message = MAIL_FAILURE_MESSAGE,
                         .giveUp = refused,
                         .overlayName = "MailBoxSyorityu"};
  // "success" grants the present and "none" discards it with a message. For another reply there is
  // no action, and the present stays stored.
  call.send([present, done](const std::string& reply) -> ServiceCall::Action {
    if (reply == "success") return [=] { grant(present, done); };
    if (reply != "none") return {};
    return [done] {
      clear();
      TojiruPopupScript::create("プレゼントがありません(´・ω・｀)");
      done();
    };
  });
}

}  // namespace

void receive(const MailboxData& mail, Done done, Done changed) {
  // There is room for one stored present. An earlier one is finished first, and the mail passed
  // here is left alone, to be received by another call.
  if (load()) return resume(changed);
  const Present present{.receipt = secure::text(16),
                        .type = mail.mail_type,
                        .title = mail.mail_title,
                        .giveDate = mail.give_date,
                        .className = mail.housyu_class_name,
                        .num = mail.housyu_num};
  // Has to precede the request: once the mail is deleted, this copy is what remains of the present
  // if the reply gets lost.
  save(present);
  deleteMail(present, done, [changed] {
    // The present is forgotten only if the deletion can't have reached the service. Otherwise it
    // is kept, so that resume can send the same receipt again.
    if (!ServicePost::mayHaveArrived(deletion)) clear();
    changed();
  });
}

void resume(Done done) {
  // Comes first because it clears a present whose mail is already deleted; the deletion below is
  // then sent just for one that still waits for its answer.
  repairInterruptedGrant();
  if (const auto present = load())
    deleteMail(*present, done, done);
  else
    done();
}

// Finishes a grant on this device without a request, and leaves a present alone that hasn't got
// that far. The boxes of characters and items must be loaded, as the reward goes straight into
// them.
void repairInterruptedGrant() {
  if (const auto present = load(); present && present->isGranting) addToSave(*present);
}

}  // namespace PendingPresent

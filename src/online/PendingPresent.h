#pragma once

#include <functional>

struct MailboxData;

/// Moves a present from the service's mailbox into the save, exactly once. The mail and a receipt are saved before the
/// deletion is requested and removed after the grant, and each step between them can be repeated.
namespace PendingPresent {

/// Also runs when the service no longer had the mail; nothing was granted then.
using Done = std::function<void()>;

/// The mail must name a known reward. While an earlier present is pending, that one is finished instead, and `changed`
/// runs: the mailbox is no longer as it was shown. It also runs after a refusal, which leaves the present pending if
/// the service may have let go of it.
void receive(const MailboxData& mail, Done done, Done changed);
/// Finishes the present that is pending, if it can. Without one, `done` runs at once.
void resume(Done done);
/// Completes a grant that was cut off between two writes of the save. It compares with the counts from before that
/// grant, so it must run before the player can change them.
void repairInterruptedGrant();

}  // namespace PendingPresent

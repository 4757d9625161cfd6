#pragma once

#include <functional>
#include <optional>

#include "engine/net/Http.h"
#include "online/UserDataTable.h"

class BackendRecord;
class RequestBase;

/// The two copies of the player's save that outlive the data folder: the record in the backend table "UserData" and the
/// row of the web service. Each request shows an overlay, and after a failure a popup that repeats it.
/// Where the service refuses a copy, the caller's action runs all the same.
namespace ServerCopy {

using Action = std::function<void()>;

/// The lists and the thread power of the save as it is now.
UserDataTable summary();
/// The same values of a backend record, with its player's id and name.
UserDataTable summaryOf(const BackendRecord& record);

/// Writes the device, the thread power and the lists.
void setUserData(BackendRecord& record);
/// Writes the platform, the version, and the player's id and name.
void setPlayer(BackendRecord& record);
/// The lists as form fields.
engine::Form listFields();
void setUserDataRequest(RequestBase& request);

/// Uploads both copies. Needed after a change that the merge at the next start would undo, such as a lowered level.
void saveUserDataForNCMB(Action sccessAct);
// These upload the row only.
void saveUserDataToRezodeDB(int ishiNum, Action sccessAct);
void saveUserDataNoIshiToRezodeDB(Action successAction);
/// Uploads only after `CommonStatus::PreparationAfterAutoSave`.
void AutoSaveUserDataNoIshiToDerevDB(Action successAction, Action skipAction = {});

void selectUserDataFromRezodeDB(std::function<void(const std::optional<UserDataTable>& row)> successAction);

/// The fields of a user log entry, for callers that wait for the reply.
engine::Form userLogFields(const std::string& method);
/// Shows nothing and ignores the reply.
void sendUserLog(const std::string& method);

}  // namespace ServerCopy

#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "core/CristalStatus.h"
#include "core/StoryBase.h"

struct EventFlag;

/// The story that is played, and the progress in it.
namespace CommonStatus {

enum class StoryMode { Unknown = -1, Bouken, AnotherStory, EventStory, FieldCustomEditor, FieldCustom };

inline StoryMode storyMode = StoryMode::Bouken;
inline StoryMode getStoryMode() { return storyMode; }
inline void setStoryMode(StoryMode mode) { storyMode = mode; }
inline std::shared_ptr<StoryBase> story = std::make_shared<StoryBase>();
inline void releaseStory() { story = std::make_shared<StoryBase>(); }
/// Back to the adventure, on which the menus act. Each that the fields of another story can lead to begins with this.
inline void endStory() {
  setStoryMode(StoryMode::Bouken);
  releaseStory();
}
inline std::string getStoryClassName() { return story ? story->className : ""; }

inline CristalStatus _CristalStatus;
inline std::optional<RestoreCristalStatus> _RestoreCristalStatus;

void saveEventFlg(const EventFlag& ev, bool flg);
void loadEventCodeFlg(EventFlag& ev);
void eventCodeFlgAllClear();
int64_t getEventResetCnt();
void saveEventRestCnt(int64_t value);
inline void addEventResetCnt() { saveEventRestCnt(getEventResetCnt() + 1); }
/// Has the player ever seen the last ending?
inline std::optional<bool> IsZenkuri;
bool ZenkraiCheck();
void Zenkuri();
/// 1さん is home, and his door to the back world is gone. A reset of the story brings the door back.
bool isIchisanHome();
/// The flag that tells it: the last talk of the last ending.
inline constexpr const char* ichisanHomeFlg = "FieldEvent00368";
inline constexpr int ichisanHomeSaveGroup = 600004;

inline bool afterSave_AutoSaveUserData = false;
/// Makes sure that the next upload of the player's data is not skipped.
void PreparationAfterAutoSave();

void eventItemAllDelete();
/// Resets the items on the field's action buttons to a story's defaults.
void FieldMenuSelectItemResetForStory();
/// Fills only the empty slots.
void FieldMenuNullSelectItemResetForStory();

}  // namespace CommonStatus

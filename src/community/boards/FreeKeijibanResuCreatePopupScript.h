#pragma once

#include "community/boards/FreeKeijibanData.h"
#include "core/OrvithMonoBehaviour.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

class FreeKeijibanSureViewPopupScript;

/// Writes a reply in three requests: it reads the thread's count, sends the post, and reports the new count.
class FreeKeijibanResuCreatePopupScript : public OrvithMonoBehaviour {
public:
  std::string sureId;
  Ref<FreeKeijibanSureViewPopupScript> fksvp;
  Ref<InputField> naiyou;
  Ref<Toggle> sageToggle;

  void sakuseiPush();
  void pushCloseButton();

  void started() override;

private:
  void selectKeijibanData();
  void createSureRecord(int kakikomiNum, const std::string& titleData);
  void updateKakikomiNumTo1noResu(int kakikomiNum) const;

  std::string naiyouData;
  /// What was typed but not sent, for the next opening in any thread.
  static inline std::string hozonNaiyou;
};

#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/system/Unit.h"
#include "ui/pages/UIBase.h"

/// The rows of Page_HandBook_UnitInfo.
namespace game {

/// Whether the conditions of a fact, a voice or a record hold. One without any stays locked.
bool IsUnlocked(const UnlockColumns& row);

class Com_HandBook_UnitInfo_Skill final : public UIBase {
public:
    void Fresh(int skillId);

private:
    View<Image> imgSkill{this, "imgSkill"};
    View<Text> txtAp{this, "txtAp"};
};

class Com_HandBook_UnitInfo_Fact final : public UIBase {
public:
    /// The row may be null. What is unknown or locked reads "???".
    void Fresh(const UnitInfoCSVDataInfo* row);

private:
    View<Text> txtTitle{this, "txtTitle"}, txtContent{this, "txtContent"};
};

/// What voices and records share: a title, or in its place what is missing to unlock them.
class Com_HandBook_UnitInfo_Line : public UIBase {
protected:
    /// Returns whether it is unlocked.
    bool ShowLine(const UnlockColumns& row, const std::string& title, bool inUse);

private:
    View<Node> Img_InUse{this, "Img_InUse"}, Tran_Unlocked{this, "Tran_Unlocked"}, Tran_Lock{this, "Tran_Lock"};
    View<Text> Txt_DisplayName{this, "Txt_DisplayName"}, Txt_LockCondition{this, "Txt_LockCondition"};
};

class Com_HandBook_UnitInfo_Voice final : public Com_HandBook_UnitInfo_Line {
public:
    void Fresh(const UnitVoiceCSVDataInfo& row, bool listening);

private:
    View<Node> Tran_VoiceFlag{this, "Tran_VoiceFlag"};
    Scope waves_;
};

class Com_HandBook_UnitInfo_Record final : public Com_HandBook_UnitInfo_Line {
public:
    void Fresh(const UnitRecordCSVDataInfo& row, int index, bool isReading);

private:
    View<Node> Tran_Content{this, "Tran_Content"};
    View<Text> Txt_Content{this, "Txt_Content"};
};

} // namespace game

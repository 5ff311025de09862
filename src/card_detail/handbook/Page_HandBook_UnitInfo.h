#pragma once
#include <set>

#include "card_detail/handbook/UnitInfoRows.h"
#include "tables/Descriptions.h"
#include "ui/kit/Strip.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The profile of a card or a role in the handbook: its facts, its voices and its records.
class Page_HandBook_UnitInfo final : public UIBase {
public:
    /// Begins with the profile. Whoever comes back from the stories finds the tab that he left.
    void Refresh(IHandBookUnitInfo unit);

private:
    using Voice = const UnitVoiceCSVDataInfo*;
    using Record = const UnitRecordCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void Fill() override;

    void ShowProfile();
    void ShowVoices();
    void ShowRecords();
    void OnSkillTapped(int skillId) const;
    void OnVoiceTapped(Voice voice);
    void StopVoice();

    Tabs tabs_{this, "Tran_Tabs", {"Tran_Profile", "Tran_Voices", "Tran_Records"}};
    View<Image> Img_PhotoBg{this, "Img_PhotoBg"}, Img_Photo{this, "Img_Photo"};
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Tran_Experience{this, "Tran_Experience"};
    View<Com_HandBook_UnitInfo_Fact> painter_{this, "Tran_Painter"};
    Strip<Com_HandBook_UnitInfo_Skill> skills_{this, "Tran_skill"};
    Strip<Com_HandBook_UnitInfo_Fact> facts_{this, "Tran_InfoBg"};
    Strip<Com_HandBook_UnitInfo_Voice> voices_{this, "Tran_Content_Voice"};
    Strip<Com_HandBook_UnitInfo_Record> records_{this, "Tran_Content_Record"};

    IHandBookUnitInfo unit_;
    std::set<Record> unfolded_;
    Voice playing_ = nullptr;
    /// Stops the voice when it ends.
    Scope listening_;
};

} // namespace game

#pragma once
#include "common/widgets/PriceTag.h"
#include "engine/ui/InputField.h"
#include "guild/browse/Com_GuildListItem.h"
#include "guild/widgets/GuildLooks.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The page of a player without a guild: he founds one, looks for one, or sees where he has applied.
class Page_Guild final : public UIBase {
private:
    enum Tab { kCreate, kJoin, kApplied };
    using GuildList = RowList<Com_GuildListItem, pb::MsgBreifGuildInfo>;

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void AskServer() override;
    void Fill() override;
    void OnSignetChange(int flag, int mark);
    void OnClickCreate();
    void OnClickSearch();
    void OnClickFresh();

    Tabs tabs_{this, "TogGr_Opreate", {"GO_Create", "GO_Join", "GO_Apply"}}, joinMode_{this, "TogGr_CheckType"};
    View<InputField> Ipt_Name{this, "Ipt_Name"}, Ipt_Desc{this, "Ipt_Desc"}, Ipt_Search{this, "Ipt_Search"};
    GuildSignet signet_{this};
    PriceTag cost_{this, "Img_Cost", "Txt_Cost"};
    View<Node> GO_SignetSet{this, "GO_SignetSet"}, GO_Sure{this, "GO_Sure"}, GO_Search{this, "GO_Search"},
        GO_Fresh{this, "GO_Fresh"};
    GuildList browsed_{this, "List_FreshList", {.cell = {1890, 160}}},
        applied_{this, "List_ApplyList", {.cell = {1890, 160}}};
    int flag_ = 0, mark_ = 0;
    /// The real time at which the player last refreshed the list.
    double refreshedAt_ = 0;
};

} // namespace game

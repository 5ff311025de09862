#pragma once
#include "guild/fight/FightRows.h"
#include "guild/fight/GuildFight_StatusBase.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

/// The members who have signed up, with the time that is left of the phase.
class GuildFightRoster : public GuildFight_StatusBase {
public:
    void Fill() override;
    void FreshTime() override;

protected:
    void OnCreate() override;

    View<Text> Txt_People{this, "Txt_People"};

private:
    View<Text> Txt_CountDown{this, "Txt_CountDown"};
    RowList<Com_SignUpUnitItem, std::int64_t> people_{this, "List_People", {.cell = {740, 148}}};
};

/// The roster while members can sign up.
class GuildFight_Status_SignUp final : public GuildFightRoster {
public:
    void Fill() override;

private:
    void OnCreate() override;

    View<Image> Img_SignUp_SignUp{this, "Img_SignUp_SignUp"};
    View<Text> Txt_SignUp_SignUp{this, "Txt_SignUp_SignUp"}, Txt_SignUp_PeopleTip{this, "Txt_SignUp_PeopleTip"};
};

/// The roster while the server looks for opponents.
class GuildFight_Status_Divied final : public GuildFightRoster {
private:
    void OnCreate() override;

    View<Node> Img_Divied_Divied{this, "Img_Divied_Divied"};
};

/// The ranking of the guilds and that of the own members at each fort, with the fight button.
class GuildFight_Status_Fighting final : public GuildFight_StatusBase {
public:
    void SelectGuilds() { tabs_.Begin(kGuilds); }
    void OnOpen() override;
    void AskServer() override;
    void Fill() override;
    void FreshTime() override;

private:
    enum Tab { kGuilds, kMembers };
    static constexpr RowShape kRows{.cell = {740, 148}};

    void OnCreate() override;
    void RefresList();
    /// Offers to locate the own row when the row that has just come into sight is far from it.
    void OfferLocation(int index);

    Tabs tabs_{this, "TogGr_Rank", {"Tran_Guilds", "Tran_Members"}}, forts_{this, "GO_FortBtns"};
    RowList<Com_GuildRankUnitItem, pb::MsgGuildFightRank> guilds_{this, "List_Rank_Guild", kRows};
    RowList<Com_PeopleGuildRank, std::int64_t> members_{this, "List_Rank_Member", kRows};
    View<Image> Img_Rank_Fight{this, "Img_Rank_Fight"};
    View<Text> Txt_Rank_Fight{this, "Txt_Rank_Fight"}, Txt_Rank_CountDown{this, "Txt_Rank_CountDown"};
    View<Node> GO_Rank_Location{this, "GO_Rank_Location"};
    int selfIndex_ = -1;
};

/// A tab with the name of a fort.
class FortTap final : public CheckToggleGroupItem {
public:
    void ShowName(const std::string& name) {
        SelectTxt->SetText(name);
        UnSelectTxt->SetText(name);
    }

private:
    View<Text> SelectTxt{this, "SelectTxt"}, UnSelectTxt{this, "UnSelectTxt"};
};

/// Names the tabs of a bar after the forts, and hides those without one.
void NameFortTabs(ToggleGroup& tabs);

} // namespace game

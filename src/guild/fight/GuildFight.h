#pragma once
#include "guild/fight/FortViews.h"
#include "guild/fight/PhaseViews.h"
#include "guild/hall/GuildPage.h"

namespace game {

/// The views of the tab. The first six have the numbers of the server's phases. `Allocation` shows the map alone.
enum class EGuildFightPage { None, SignUp, Allocation, Divied, Fighting, Blance, DivLine, FortInfo = 8, FortMonster };

/// The fourth tab of the hall: the map of the forts, and beside it the view of the phase or of a fort.
class GuildFight final : public GuildPage {
private:
    void OnCreate() override;
    void OnOpen() override;
    void OnClose() override;
    void AskServer() override;
    /// Shows the forts, the buttons and the current view anew. A new phase begins with a view of its own.
    void Fill() override;
    void ShowForts();
    void FreshTime();

    /// Goes to a view. That of a fort remembers the one below it; any other ends all views of forts.
    void ChangeStatus(EGuildFightPage page);
    /// Goes back to the view below. Only where there is none, the map loses the mark of the chosen fort.
    void OpenPrevStatus();
    void Show(EGuildFightPage page);
    /// Returns null for a page without a view.
    GuildFight_StatusBase* ViewOf(EGuildFightPage page);

    void OpenFort(EGuildFightPage page, int missionId);
    void OnFortClick(int missionId);
    void OnTipsClick();

    View<GuildFight_Status_SignUp> signUp_{this, "GO_SignUp"};
    View<GuildFight_Status_Divied> divided_{this, "GO_Divied"};
    View<GuildFight_Status_Fighting> rankings_{this, "GO_Rank"};
    View<GuildFight_FortInfo> fortInfo_{this, "GO_FortAllocation"};
    View<GuildFight_FortMonster> monsters_{this, "GO_FortMonster"};
    std::array<View<Com_Fort>, 3> forts_{{{this, "Tran_Fort0"}, {this, "Tran_Fort1"}, {this, "Tran_Fort2"}}};
    View<Node> GO_Fight_Tips{this, "GO_Fight_Tips"}, GO_Ranks{this, "GO_Ranks"};
    View<Node> GO_Manage{this, "GO_Manage"}, GO_HelpInfo{this, "GO_HelpInfo"};
    View<Text> Txt_GuildFightTime{this, "Txt_GuildFightTime"};

    EGuildFightPage current_ = EGuildFightPage::None;
    std::vector<EGuildFightPage> below_;
    pb::GuildFightStatus phase_ = pb::GUILD_FIGHT_DEFAULT;
    int selectedFort_ = guildFight::kNoFort;
};

} // namespace game

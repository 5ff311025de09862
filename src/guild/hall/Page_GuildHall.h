#pragma once
#include "guild/hall/GuildScene.h"
#include "ui/kit/Tabs.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The home of a guild's member: the scene with the members' figures, and four tabs over it.
class Page_GuildHall final : public UIBase, public IToggleGroupItem {
private:
    enum Tab { kHall, kMembers, kApplications, kFight, kTabCount };

    void OnCreate() override;
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void BeginVisit() override;
    void OnOpenUI() override;
    void OnCloseUI() override;
    void OnRelease() override;
    void AskServer() override;
    void Fill() override;

    /// Closes all other tabs. An index without a tab closes all.
    void OpenTab(int selected);

    // The tab of the guild fight is locked until the server opens it.
    bool CheckClick(ToggleGroupItem& item) override;
    void OnStateChange(bool selected, ToggleGroupItem& item) override;
    void OnPageOpen(ToggleGroupItem& item) override { OnStateChange(item.Index() == tabs_.Selected(), item); }

    Tabs tabs_{this, "TogGr_Opreate", {"GO_Hall", "GO_Member", "GO_Apply", "GO_Fight"}};
    View<Node> panels_[kTabCount]{{this, "GO_Hall"}, {this, "GO_Member"}, {this, "GO_Apply"}, {this, "GO_Fight"}};
    View<GuildScene> scene_{this, "GuildScene"};
    View<Node> GO_ApplyRedPoint{this, "Tab2/GO_ApplyRedPoint"}, GO_HallDonateRed{this, "Tab0/GO_HallDonateRed"};
};

} // namespace game

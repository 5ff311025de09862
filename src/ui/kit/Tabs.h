#pragma once
#include <map>

#include "ui/widgets/ToggleGroup.h"

namespace game {

/// A bar of tabs with the panels that they switch between.
///
///     Tabs tabs_{this, "TogGr_Menu", {{"UI_TAB_PLAYERS", "Tran_Players"}, {"UI_TAB_GUILDS", "Tran_Guilds"}}};
///     RowList<Com_Guild> guilds_{this, "Tran_Guilds/List_Guilds", {.cell = {1715, 155}}};
///
///     tabs_.Load([this](int tab) { Refresh(tab); }); // in OnCreate
///     tabs_.Select(0);                               // in OnOpenUI
class Tabs {
public:
    struct Tab {
        /// For a stand-in; a drawn template has labels of its own.
        const char* labelKey;
        /// The node that is shown while it is selected, if there is one.
        const char* panel = nullptr;
    };

    /// The name is that of the ToggleGroup.
    Tabs(UIBase* page, const char* name, std::initializer_list<Tab> tabs);

    /// Selects none yet. `selected` comes when the panel of the tab is shown.
    void Load(ToggleGroup::OnSelect selected = {}, Ref<IToggleGroupItem> handler = {});
    /// Is told even when it is selected already, as it may be in a page that comes from the cache.
    void Select(int index) { group_->Fresh(index); }
    int Selected() const { return group_->Select(); }
    Ref<ToggleGroup> Group() const { return group_; }

private:
    View<ToggleGroup> group_;
    /// By the index of the tab.
    std::map<int, View<Node>> panels_;
};

} // namespace game

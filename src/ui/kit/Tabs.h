#pragma once
#include <map>

#include "ui/widgets/ToggleGroup.h"

namespace game {

/// A bar of tabs with the panels that they switch between.
///
///     Tabs tabs_{this, "TogGr_Menu", {"Tran_Players", "Tran_Guilds"}};
///     RowList<Com_Guild, Guild> guilds_{this, "Tran_Guilds/List_Guilds", {.cell = {1715, 155}}};
///
///     tabs_.Load([this](int) { AskServer(), Fill(); }); // in OnCreate
///     tabs_.Begin(0);                                   // in OnOpenUI; the page is filled by itself afterwards
class Tabs {
public:
    /// The name is that of the ToggleGroup. Each tab has the node that is shown while it is selected, or null.
    Tabs(UIBase* page, const char* name, std::initializer_list<const char*> panels = {});

    /// Selects none yet. `selected` comes when the panel of the tab is shown.
    void Load(ToggleGroup::OnSelect selected = {}, Ref<IToggleGroupItem> handler = {});
    /// Is told even when it is selected already, as it may be in a page that comes from the cache.
    void Select(int index) { group_->Fresh(index); }
    /// Selects the tab with which a visit begins. `selected` isn't told, since the page asks the server and fills
    /// itself after OnOpenUI anyway.
    void Begin(int index);
    int Selected() const { return group_->Select(); }
    Ref<ToggleGroup> Group() const { return group_; }

private:
    View<ToggleGroup> group_;
    /// By the index of the tab.
    std::map<int, View<Node>> panels_;
    bool begins_ = false;
};

} // namespace game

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
///     tabs_.Begin(0);                                   // in BeginVisit; the page is filled by itself afterwards
class Tabs {
public:
    /// The name is that of the ToggleGroup. Each tab has the node that is shown while it is selected, or null.
    Tabs(UIBase* page, const char* name, std::initializer_list<const char*> panels = {});

    /// Prepares the tabs and selects none. `selected` is called after the panel of a tab was shown.
    void Load(ToggleGroup::OnSelect selected = {}, Ref<IToggleGroupItem> handler = {});
    /// Selects a tab. `selected` is called even when the tab was selected before, as in a page from the cache.
    void Select(int index) { group_->Fresh(index); }
    /// Selects the tab with which a visit begins. `selected` isn't told, since the page asks the server and fills
    /// itself after OnOpenUI anyway.
    void Begin(int index);
    int Selected() const { return group_->Select(); }
    Ref<ToggleGroup> Group() const { return group_; }

private:
    View<ToggleGroup> group_;
    /// The panels, by the indexes of their tabs.
    std::map<int, View<Node>> panels_;
    /// Above 0 while Begin selects a tab.
    int begins_ = 0;
};

} // namespace game

/*
 * Ties a toggle group to panels, so that selecting a tab shows its panel and hides the others.
 * Load installs the callback that does this, and both Select and Begin reach it through the group.
 */
#include "ui/kit/Tabs.h"

#include "engine/base/Hold.h"

namespace game {

Tabs::Tabs(UIBase* page, const char* name, std::initializer_list<const char*> panels) : group_(page, name) {
    for (int index = 0; const char* panel : panels) {
        // A null still uses up an index: {"A", nullptr, "B"} gives panels 0 and 2.
        if (panel) panels_.try_emplace(index, page, panel);
        ++index;
    }
}

void Tabs::Load(ToggleGroup::OnSelect selected, Ref<IToggleGroupItem> handler) {
    const auto show = [this, selected = std::move(selected)](int tab) {
        // The others first, since several tabs may share a panel.
        for (const auto& [index, panel] : panels_)
            if (index != tab) panel->SetActive(false);
        if (panels_.contains(tab)) panels_.at(tab)->SetActive(true);
        // During Begin the panels still switch, and only this call is left out.
        if (selected && begins_ == 0) selected(tab);
    };
    group_->Load(show, ToggleGroup::kNone, handler);
}

void Tabs::Begin(int index) {
    const Hold begins(begins_);
    group_->Fresh(index);
}

} // namespace game

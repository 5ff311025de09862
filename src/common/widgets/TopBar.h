#pragma once
#include <string>
#include <vector>

#include "tables/Protocol.h"
#include "ui/pages/UIBase.h"

namespace game {

/// What the bar along the top edge of a page shows.
struct TopBarOptions {
    /// The key of the title. An empty one shows none.
    std::string title{};
    /// What the back button does; without an action it closes the page.
    Action back{};
    bool showBack = true;
    /// The button that leads to the city.
    bool showBackCity = true;
    /// The help button, which also needs a text: content/helpinfo/<class of the page>.txt.
    bool showHelp = true;
    bool showNotice = false;

    /// The group on the right: all counters, the bag and the mail.
    bool showRight = true;
    /// Stamina and action points, each with the time of its next recovery.
    bool showPhysical = true, showExecution = false;
    bool showExtractTicket = false;
    /// Counters beside gold and diamonds, such as pb::SPECIAL_GUILD.
    std::vector<pb::SpecialID> specials{};
    /// Counters of activity currencies, by the ids of their rows.
    std::vector<int> currencies{};
};

/// Shows the bar in the page's node "Tran_Top" until the page is closed or covered. A page calls it in OnOpenUI, and
/// again whenever the bar is to show something else.
///
///     ShowTopBar(*this, {.title = "UI_PAGE_GUILD", .specials = {pb::SPECIAL_GUILD}});
void ShowTopBar(UIBase& page, TopBarOptions options);

} // namespace game

#pragma once
#include "card_detail/page/CardInfoAnimation.h"
#include "cards/model/Card.h"
#include "ui/pages/UIBase.h"

namespace game {

class Page_CardInfo;

/// The content of one tab of the card page: a part of 1000 by 880 that lies on the page's panel. It is made when its
/// tab is first shown. CardTabs.cpp lists all tabs.
///
/// The page closes a tab (OnCloseUI) when it is closed or covered itself and when it turns to another card, and opens
/// it again before its next refresh. So a tab listens with WhileOpen in OnOpenUI, like a page.
class CardTab : public UIBase {
public:
    /// Called by the page when the tab appears, and again when the card or the bag has changed.
    void Show(Page_CardInfo& page, CardPtr card);
    /// Called by the page when the player turns to another tab.
    virtual void OnLeave() {}

    /// Moves the widgets in and out. A tab adds its widgets in OnCreate.
    CardInfoAnimation AniData;

protected:
    /// Shows all of ShownCard() anew.
    virtual void Refresh() = 0;

    /// These two may be called from the first Refresh on, but not in OnCreate or in the first OnOpenUI.
    Page_CardInfo& Page() const { return *page_; }
    const CardPtr& ShownCard() const { return card_; }

private:
    Page_CardInfo* page_ = nullptr;
    CardPtr card_;
};

} // namespace game

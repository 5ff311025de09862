#pragma once
#include "common/widgets/TopBar.h"
#include "ui/kit/RowList.h"
#include "ui/pages/UIBase.h"

namespace game {

class Page_Shop;

enum class ShopType { None, Store, ShoppingMall, ActivityStore, Skin };

/// The store that is shown when no other is asked for, and the only one whose goods can be renewed for a price.
inline constexpr int kNormalStoreId = 1;

/// One small tab of a shop.
struct TabData {
    /// The id of a store, a ShopingMallTabType, or a tag of skins.
    int SmallType = 0;
    std::string Name;
    bool RedDot = false;
};

/// The base of the rows of all shops. Its top node has a FadeGroup.
class ShopRow : public UIBase {
public:
    /// Fades in after so many seconds. Without them it is visible at once.
    void Appear(std::optional<float> delay);

private:
    Scope fading_;
};

/// The base of the four kinds of shop. Each is a part of Page_Shop, which shows one at a time.
class ShopListData : public UIBase {
public:
    virtual std::vector<TabData> Tabs() const { return {}; }
    /// Returns what the top bar shows for the current tab.
    virtual TopBarOptions TopBar() const = 0;

    /// Follows the models of this tab until Leave. The next Fill shows the tab from its start, and its rows begin to
    /// fade in after `delay`.
    void Enter(Page_Shop& page, int smallType, float delay);
    void Leave();
    /// The page calls it in its own Fill.
    void Fill() final;

protected:
    /// The place to listen to events, with Shown.
    virtual void OnEnter() = 0;
    virtual void Refresh(Scroll scroll) = 0;

    /// A shop calls this whenever it fills a row.
    void PlayItemAnim(ShopRow& row, int index) const;
    Page_Shop& Page() const { return *page_; }
    int SmallType() const { return smallType_; }
    /// Ends when the tab is left.
    Scope& Shown() { return shown_; }

private:
    /// The page that this is a part of.
    Page_Shop* page_ = nullptr;
    int smallType_ = 0;
    /// Has a value from Enter until the end of the next Fill.
    std::optional<float> fadeDelay_;
    Scope shown_;
};

} // namespace game

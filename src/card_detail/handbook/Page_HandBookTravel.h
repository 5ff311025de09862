#pragma once
#include "card_detail/handbook/Com_HandBookEntry.h"
#include "card_detail/handbook/HandBookPage.h"
#include "engine/ui/RawImage.h"
#include "tables/system/HandBook.h"

namespace game {

class Com_HandBookTravel_Item final : public Com_HandBookEntry {
public:
    void Fresh(const HandBookTravelCSVDataInfo* entry);
};

/// One sight on the whole screen: a picture, or a stage that a camera of its own films.
class Page_HandBookTravelTip final : public UIBase {
public:
    /// The opener calls this in its callback. What it loads is held until the page closes.
    void Fresh(const HandBookTravelCSVDataInfo& entry);

private:
    void OnOpenUI() override;
    void ShowScene(const HandBookTravelCSVDataInfo& entry);

    View<RawImage> Raw_Content{this, "Raw_Content"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// The book of the sights.
class Page_HandBookTravel final
    : public HandBookPage<Com_HandBookTravel_Item, HandBookTravelCSVData, Page_HandBookTravelTip> {
public:
    Page_HandBookTravel()
        : HandBookPage({.title = "UI_HANDBOOK_TRAVEL",
                        .lockedToast = "UI_HANDBOOK_TRAVEL_LOCK",
                        .isFound = &HandBookManager::CheckTravel,
                        .shape = {.cell = {616, 392}, .perLine = 3}}) {}
};

} // namespace game

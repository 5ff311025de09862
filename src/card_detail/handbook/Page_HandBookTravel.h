#pragma once
#include "card_detail/handbook/Com_HandBookEntry.h"
#include "engine/ui/RawImage.h"
#include "tables/system/HandBook.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"

namespace game {

class Com_HandBookTravel_Item final : public Com_HandBookEntry {
public:
    void Fresh(const HandBookTravelCSVDataInfo* entry);
};

/// The book of the sights.
class Page_HandBookTravel final : public UIBase {
private:
    using Entry = const HandBookTravelCSVDataInfo*;

    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    Tabs tabs_{this, "Tran_Toggle"};
    RowList<Com_HandBookTravel_Item, Entry> entries_{this, "Tran_Content", {.cell = {616, 392}, .perLine = 3}};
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

} // namespace game

#pragma once
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "tables/activities/Adverts.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One picture of the city's carousel, with the time of its offer.
class Com_Advert final : public UIBase {
public:
    void Refresh(const AdvertCSVDataInfo& advert);
    /// Leads to the offer.
    void Jump() const;

    View<RawImage> Raw_bg{this, "Raw_bg"};

private:
    void ShowWindow(std::int64_t start, std::int64_t end, Text& closingLine);

    View<Text> Txt_Title{this, "Txt_Title"}, Txt_Time1{this, "Txt_Time1"}, Txt_Time2{this, "Txt_Time2"},
        Txt_TimeExtract{this, "Txt_TimeExtract"};
    const AdvertCSVDataInfo* advertConf = nullptr;
};

} // namespace game

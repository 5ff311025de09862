#pragma once
#include "common/widgets/Com_Item.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The name of an item; empty when the tables lack it.
std::string DonatedItemName(int itemId);

/// The item of a request, how much of it has been given, and how long the request still runs.
class DonationView {
public:
    explicit DonationView(UIBase* page)
        : item_(page, "GO_Item"),
          name_(page, "Txt_Name"),
          progressText_(page, "Txt_Progress"),
          endTime_(page, "Txt_EndTime"),
          progress_(page, "Sli_Progress") {}
    /// Shows the request, with the time that is left.
    void Show(const pb::MsgDonationInfo& donation);
    void Show(const pb::MsgDonationInfo& donation, std::string endText);

private:
    View<Com_Item> item_;
    View<Text> name_, progressText_, endTime_;
    View<Slider> progress_;
};

} // namespace game

#pragma once
#include "dormitory/model/DormitoryRules.h"
#include "dormitory/widgets/Com_LikingInfo.h"

namespace game {

/// Where the liking of a unit stands, or would stand with some more points.
struct LikingStand {
    int level = 0;
    LevelProgress progress;
};
LikingStand LikingStandOf(int unitId, int added = 0);

/// The name of a unit and its liking, on the page of a room.
class Com_RoleLikingPanel final : public UIBase {
public:
    void RefreshLiking(int unitId);
    /// Shows what the gifts of a held press would come to: `liking` in all, `lastAdded` by the last of them. Tells
    /// whether giving has to stop there.
    bool Preview(int unitId, int liking, int lastAdded);

private:
    void Show(int unitId, const LikingStand& stand, const std::string& figures);

    View<Text> Txt_RoleName{this, "Txt_RoleName"}, Txt_Desc{this, "Txt_Desc"}, Txt_LikingVal{this, "Txt_LikingVal"};
    View<Image> Img_Progress{this, "Img_Progress"};
    View<Com_LikingInfo> heart_{this, "Heart"};
};

} // namespace game

#pragma once
#include "dormitory/widgets/Com_LikingInfo.h"
#include "tables/rewards/Resource.h"
#include "ui/kit/Strip.h"

namespace ProtoNetWorkMessage {
class ResBatchReciveDefendReward;
}

namespace game {

/// One unit whose liking has grown.
class Com_CardLikingUpHead final : public UIBase {
public:
    void Fresh(int unitId, int likingVal, bool upper);

private:
    View<Image> head{this, "Img_Head"};
    View<Node> lvUp{this, "Tran_LvUp"};
    View<Com_LikingInfo> likingInfo{this, "Heart"};
    View<Text> addLiking{this, "Txt_AddLiking"};
};

/// Lists the liking that several units have gained, in their rooms or in the maze. The tap that closes it shows the
/// reward that came with the gains. It is opened by screens::openCardsLikingUp.
class Page_DormitoryCardsLikingUp final : public UIBase {
public:
    void Fresh(const pb::ResBatchReciveDefendReward& data);

private:
    void OnCreate() override;

    Strip<Com_CardLikingUpHead> heads_{this, "Tran_Content"};
    Resource reward_;
};

} // namespace game

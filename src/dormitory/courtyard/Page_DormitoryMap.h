#pragma once
#include "dormitory/courtyard/UnitHeads.h"
#include "ui/kit/Strip.h"

namespace game {

/// A room on the map, with the heads of those who are in it. The layout gives it the id of its room.
class Com_Building final : public UIBase {
public:
    void Fresh();

    static void Describe(Fields& fields);

private:
    void OnCreate() override;

    View<Image> build{this, "Img_Build"};
    View<Text> lockName{this, "Txt_LockName"}, unlockName{this, "Txt_UnlockName"};
    View<Node> buildInfo{this, "Tran_BuildInfo"};
    View<Com_Building_Head> assetHead{this, "AssetHead"};
    Strip<Com_Building_Head> heads_{this, "Tran_Heads"};
    int id_ = 0;
};

/// Shows all rooms at once. A tap on one goes there without the flight through the courtyard.
class Page_DormitoryMap final : public UIBase {
private:
    void OnCreate() override { SetCloseInfo(mask); }
    void Fill() override;

    View<Node> mask{this, "Img_Mask"};
};

} // namespace game

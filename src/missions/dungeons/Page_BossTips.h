#pragma once
#include "common/widgets/Com_Item.h"
#include "missions/widgets/Com_BossTips.h"

namespace game {

/// Describes an enemy of a daily mission. A tap anywhere closes it.
class Page_BossTips final : public UIBase {
public:
    static void Open(const EnemyCSVDataInfo& enemy);

private:
    void OnCreate() override;

    View<Com_BossTips> boss_{this, "Panel_Boss"};
};

/// Shows a plain icon of a reward with its count. Only items have a picture.
class Com_Reward final : public UIBase {
public:
    /// `size` scales the picture and its ground.
    void Refresh(const ResourceItem& reward, float size);

private:
    View<Com_Item> icon_{this, "Icon"};
    View<Text> Txt_Num{this, "Txt_Num"};
};

} // namespace game

#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

struct EnemyCSVDataInfo;

/// The portrait of an enemy with its element, 128 square. It binds no tap itself.
///
///     heads_.Show(enemies, [](Com_EnemyHead& head, const auto* enemy) { head.Refresh(*enemy); },
///                 [this](const auto*, int index) { heads_.At(index)->ShowTip(); });
class Com_EnemyHead final : public UIBase {
public:
    /// Shows an enemy. With `showType` an elite or a boss has a label that says so.
    void Refresh(const EnemyCSVDataInfo& enemy, bool showType = true);
    /// Opens the bubble that describes the enemy.
    void ShowTip();

private:
    View<Image> Img_pic{this, "Img_pic"}, Img_AtkType{this, "Img_AtkType"};
    View<Text> Txt_EnemyType{this, "Txt_EnemyType"};
    int enemyId_ = 0;
};

} // namespace game

#pragma once
#include "common/widgets/Com_EnemyHead.h"
#include "common/widgets/Com_Item.h"

namespace game {

/// A bubble that describes a card or an enemy, beside the icon that the player has tapped. Any tap closes it.
class Page_EnemyAndCardTips final : public UIBase {
public:
    void OpenCardTips(int cardId, Ref<Node> itemObj);
    void OpenEnemyTips(int enemyId, Ref<Node> itemObj);

private:
    void OnCreate() override;
    void Fill() override;
    void ShowTexts(std::string name, std::string description);

    View<Node> Tran_Tips{this, "Tran_Tips"};
    View<Com_Item> card_{this, "Tran_Card"};
    View<Com_EnemyHead> enemy_{this, "Tran_Enemy"};
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Des{this, "Txt_Des"};
    Ref<Node> itemObj_;
};

} // namespace game

#pragma once
#include "cards/model/Card.h"
#include "common/widgets/PriceTag.h"

namespace game {

/// Asks whether a raised card is to go back to its starting state for diamonds.
class Page_CardReset final : public UIBase {
public:
    void InitData(std::int64_t cardUid) { cardUid_ = cardUid; }
    /// Whether a reset would take anything back.
    static bool IsRaised(const Card& card);

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;

    View<Node> Tran_Sure{this, "Tran_Sure"}, Tran_Cancle{this, "Tran_Cancle"}, GO_close{this, "GO_close"};
    PriceTag price_{this, "Img_Diamond", "Txt_Diamond"};
    std::int64_t cardUid_ = 0;
};

} // namespace game

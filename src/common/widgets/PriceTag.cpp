/*
 * Shows a price and colours its amount by what the player can pay, again at each change of his
 * property until the page closes.
 */
#include "common/widgets/PriceTag.h"

#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "framework/util/MiscUtil.h"

namespace game {

PriceTag::PriceTag(UIBase* page, const char* icon, const char* amount, PriceStyle style)
    : page_(*page), icon_(page, icon), amount_(page, amount), style_(style) {}

void PriceTag::Show(const ResourceItem& price) {
    price_ = price;
    ShowSmallIcon(icon_, price.Type, price.Id);
    const std::string amount = std::to_string(price.Num);
    amount_->SetText(style_.grouped ? MiscUtil::NumFormat(amount) : amount);
    Recolour();

    // A further Show while the page is open only redraws; the listener reads price_ and so follows
    // the new price.
    if (std::exchange(follows_, true)) return;
    following_.Listen(SharedEventMsg::RefreshPlayerProperty, [this] { Recolour(); });
    page_.WhileOpen().AtEnd(following_.Guard([this] {
        following_.End();
        follows_ = false;
    }));
}

void PriceTag::Recolour() {
    // Read before the first recolouring, or the colour for a short amount could be taken for the
    // usual one.
    if (!usual_) usual_ = amount_->GetColor();
    amount_->SetColor(CanAfford(price_) ? *usual_ : style_.whenShort);
}

} // namespace game

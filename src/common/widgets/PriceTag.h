#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/rewards/ResourceItem.h"
#include "ui/pages/UIBase.h"

namespace game {

struct PriceStyle {
    /// The colour of the amount while the player can't pay it. Otherwise it has that of the template.
    Color whenShort{227 / 255.f, 59 / 255.f, 59 / 255.f, 1};
    /// Writes "1,000" in place of "1000".
    bool grouped = false;
};

/// The icon of a currency and an amount, which is red while the player has less. It follows what he has until its page
/// is closed.
///
///     PriceTag price_{this, "Img_MoneyType", "Txt_MoneyNum"};
///
///     price_.Show(pb::SPECIAL_DIAMOND, count * unitPrice);
class PriceTag {
public:
    PriceTag(UIBase* page, const char* icon, const char* amount, PriceStyle style = {});

    void Show(const ResourceItem& price);
    void Show(pb::SpecialID currency, int amount) { Show({pb::RESOURCE_SPECIAL, currency, amount}); }
    /// Returns what is shown, so that Guards::Afford can check it.
    const ResourceItem& Price() const { return price_; }

private:
    void Recolour();

    UIBase& page_;
    View<Image> icon_;
    View<Text> amount_;
    PriceStyle style_;
    std::optional<Color> usual_;
    ResourceItem price_;
    bool follows_ = false;
    Scope following_;
};

} // namespace game

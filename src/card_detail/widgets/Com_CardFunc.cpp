/*
 * Fills a label from the table row of its id and keeps the explanation for TipsContent; an id
 * without a row hides the label.
 */
#include "card_detail/widgets/Com_CardFunc.h"

#include "common/widgets/Pictures.h"
#include "tables/cards/CardGrowth.h"

namespace game {

ENGINE_COMPONENT(Com_CardFunc);

void Com_CardFunc::Refresh(const int& id) {
    const auto* func = CardFuncTypeCSVData::Instance().getInfoByID(id);
    if (!func) return Active(false);
    ShowSprite(Img_Func, func->Bundle, func->Icon);
    ShowSprite(Img_Bg, func->Bundle, func->BoardImg);
    Txt_Func->SetText(func->Name);
    Txt_Func->SetColor(GetColor(id));
    tipsContent_ = func->explain;
}

Color Com_CardFunc::GetColor(int id) {
    constexpr int kPalette[][3]{{255, 255, 255}, {219, 142, 107}, {96, 172, 227}, {104, 181, 117}, {196, 157, 111}};
    // Ids outside 0 to 4 fall back to the white of entry 0. Id 1 gives 219 / 255, about 0.86, for
    // red.
    const auto& [red, green, blue] = kPalette[id >= 0 && id < std::ssize(kPalette) ? id : 0];
    return {red / 255.f, green / 255.f, blue / 255.f, 1};
}

} // namespace game

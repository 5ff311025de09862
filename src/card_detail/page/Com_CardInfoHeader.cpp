#include "card_detail/page/Com_CardInfoHeader.h"

#include "cards/Open.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/widgets/Pictures.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/CardGrowth.h"
#include "tables/fights/Stage.h"
#include "tables/system/Discrete.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_CardFunc);
ENGINE_COMPONENT(Com_CardInfoHeader);

namespace {

bool ResetIsOffered() {
    const auto* setting = DiscreteCSVData::Instance().getInfoByID("OPEN_REBORN");
    return setting && EqualIgnoringCase(setting->Value, "true");
}

} // namespace

void Com_CardFunc::Refresh(const CardFuncTypeCSVDataInfo* func) {
    ShowSprite(Img_Func, func->Bundle, func->Icon);
    ShowSprite(Img_Bg, func->Bundle, func->BoardImg);
    Txt_Func->SetText(func->Name);
    Txt_Func->SetColor(GetColor(func->ID));
}

Color Com_CardFunc::GetColor(int id) {
    constexpr int kPalette[][3]{{255, 255, 255}, {219, 142, 107}, {96, 172, 227}, {104, 181, 117}, {196, 157, 111}};
    const auto& [red, green, blue] = kPalette[id >= 0 && id < std::ssize(kPalette) ? id : 0];
    return {red / 255.f, green / 255.f, blue / 255.f, 1};
}

void Com_CardInfoHeader::OnCreate() {
    Tap(Tran_Lock, [this] { CardRequestDispatcher::Instance().ReqLockCard(card_->Uid); });
    Tap(Tran_Reset, [this] { OpenCardReset(card_->Uid); });
    Tap(Img_Atkelement, kPlain, [this] { onAtklementClick(); });
}

void Com_CardInfoHeader::Refresh(CardPtr card) {
    card_ = std::move(card);
    const auto& row = *card_->Config();
    CardArt::ShowQualityMark(Img_Q, &row);
    CardArt::ShowElement(Img_Atkelement, row);
    Txt_Name->SetText(row.Name);
    ShowSprite(Img_lock, atlas::kCommon, card_->Lock ? "00_icon_lock02" : "00_icon_lock01");
    Tran_Reset->SetActive(ResetIsOffered());

    std::vector<const CardFuncTypeCSVDataInfo*> funcs;
    for (const int id : row.FuncTypeInts())
        if (const auto* func = CardFuncTypeCSVData::Instance().Lookup(id)) funcs.push_back(func);
    funcs_.Show(funcs, &Com_CardFunc::Refresh, [this](const CardFuncTypeCSVDataInfo* func, int index) {
        tipsHandler(funcs_.At(index)->Owner(), func->explain);
    });
}

void Com_CardInfoHeader::onAtklementClick() {
    if (const auto* element = AtkElementCSVData::Instance().Lookup(card_->Config()->AtkElement()))
        tipsHandler(Img_Atkelement->Owner(), element->explain);
}

} // namespace game

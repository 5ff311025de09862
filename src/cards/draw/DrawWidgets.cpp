/*
 * Holds the parts that the draw pages share: the draw buttons with their prices, the full-length
 * view of a card, its small framed face and the progress bar. DrawButtons keeps the table row and
 * the free pool from its last Show, and a tap sends the draw with them. Its waiting_ flag blocks
 * further taps from the moment a request goes out until the return event or the next Show.
 */
#include "cards/draw/DrawWidgets.h"

#include "cards/model/CardManager.h"
#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "net/RequestFailed.h"
#include "proto/cards.pb.h"
#include "roles/widgets/CardArt.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/text/LocalizationText.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

struct DrawPrice {
    ResourceItem due;
    /// Before the discount.
    int listed = 0;
};

// Each usable cost overwrites the one before, and the loop stops at the first that the player can
// afford. If only the second of three can be paid, the second is returned; if none can, the third.
// Costs without an item are passed over, and with no item at all the result is empty, which hides
// the button.
std::optional<DrawPrice> PriceOfDraw(const SummonCSVDataInfo& summonConf, const DrawCosts& costs) {
    std::optional<DrawPrice> price;
    for (const auto& cost : costs) {
        const auto item = FirstItem(cost);
        if (!item) continue;
        price = {{item->Type, item->Id, CardManager::Instance().ExtractCardConsume(summonConf, *item)}, item->Num};
        if (CanAfford(price->due)) break;
    }
    return price;
}

} // namespace

ENGINE_COMPONENT(Com_ListCard);
ENGINE_COMPONENT(Com_CardRecruitFunc);

void DrawButtons::Bind() {
    owner_->Tap(GO_One, [this] { Draw(false); });
    owner_->Tap(GO_Ten, [this] { Draw(true); });
    owner_->WhileAlive(SharedEventMsg::EXTRACT_CARD_RETURN, [this] { waiting_ = false; });
}

void DrawButtons::Show(const SummonCSVDataInfo& summonConf, CardPoolPtr freeIn) {
    // Only the address is kept, so the row must live as long as the buttons may be tapped.
    summonConf_ = &summonConf;
    freeIn_ = std::move(freeIn);
    // The pages call this after a lost connection, too, and the answer may have been lost with that.
    waiting_ = false;

    const auto one = PriceOfDraw(summonConf, summonConf.OneConsumesRes());
    GO_One->SetActive(one.has_value());
    if (one) {
        ShowSmallIcon(Img_OnePic, one->due.Type, one->due.Id);
        Txt_OneMoneyNum->SetText(std::to_string(freeIn_ && freeIn_->FreeCount > 0 ? 0 : one->due.Num));
    }
    const auto ten = PriceOfDraw(summonConf, summonConf.TenConsumesRes());
    GO_Ten->SetActive(ten.has_value());
    if (ten) {
        ShowSmallIcon(Img_TenPic, ten->due.Type, ten->due.Id);
        Txt_TenMoneyNum->SetText(std::to_string(ten->due.Num));
        Txt_OldMoney->SetText(std::to_string(ten->listed));
        // The old price appears only if the discount changed something.
        Txt_OldMoney->Owner().SetActive(ten->listed != ten->due.Num);
    }
}

void DrawButtons::Draw(bool ten) {
    if (waiting_ || !summonConf_) return;
    // The flag is set by this callback and not directly, so a draw that ends before ExtractCard
    // calls it leaves the buttons usable.
    const auto sending = [this] { waiting_ = true; };
    CardManager::Instance().ExtractCard(ten ? pb::EXTRACT_TYPE_TEN : pb::EXTRACT_TYPE_SINGLE, *summonConf_, sending,
                                        ten ? nullptr : freeIn_);
}

bool ClosesDrawPage(const Event& lost) {
    return lost.Data<LostRequests>().contains(pb::ReqExtractCard::ID) && !tutorialRuns();
}

void TellOfLostDraw() {
    using LocalizationManager::GetLocalString;
    Page_Dialog::Show(GetLocalString("UI_BASIC_HINT"), GetLocalString("UI_DRAW_ANSWER_LOST"), {{"UI_OK", {}, true}});
}

void CardShowcase::Show(const CardCSVDataInfo& card) {
    AnimationUtil::ToLithography(SkeG_Role, Img_Lithography, card,
                                 {.SkinId = card.DefaultCardSkinId, .anim = "Role_Bg"});
    Txt_CardName->SetText(card.Name);
    CardArt::ShowElement(Img_Attr, card);
    // The member pointers in mark_ select the columns. Without a quality row the mark keeps its
    // previous picture.
    if (const auto* quality = QualityCSVData::Instance().getInfoByID(card.Rank))
        ShowSprite(Img_Q, quality->*mark_.bundle, quality->*mark_.sprite);
}

void Com_ListCard::Fresh(int cardId) {
    const auto* card = CardCSVData::Instance().getInfoByID(cardId);
    // Set before the early return, because owners read Rank right after Fresh, also for an unknown
    // card.
    Rank = card ? card->Rank : 0;
    CardArt::ShowFace(Img_card, card ? card->asset() : nullptr);
    Txt_Name->SetText(card ? std::string(card->Name) : "");
    if (!card) return;
    CardArt::ShowFrame(Img_bg, *card);
    CardArt::ShowElement(Img_Atk, *card);
}

void Com_CardRecruitFunc::Refresh(const int& func) {
    const auto* row = CardFuncTypeCSVData::Instance().getInfoByID(func);
    if (!row) return Active(false);
    ShowSprite(Img_Icon, row->Bundle, row->Icon);
    Txt_Name->SetText(row->Name);
}

void ShowDrawProgress(Ref<Slider> bar, Ref<Text> label, int value, int goal) {
    // The label shows the true numbers while the bar stops at full: 60 of 50 reads "60/50" with
    // the bar at 1. A goal of 0 or less also gives a full bar and avoids the division.
    label->SetText(Format("{0}/{1}", value, goal));
    bar->SetValue(goal > 0 ? std::min(static_cast<float>(value) / static_cast<float>(goal), 1.f) : 1);
}

} // namespace game

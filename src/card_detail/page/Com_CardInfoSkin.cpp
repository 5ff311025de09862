/*
 * Spreads the skins of a card as a fan and lets the player put on the selected one or go to where
 * it is obtained. LoadSkin fills `skins_` and chooses the start; arrows, drags and taps then move
 * `selected_` through ChangeSkin. ShowSelected brings the fan, the button, the phrase and the
 * page's figure in line with it. `worn_` remembers the skin that was worn at the last Refresh, and
 * only a change of it loads the list again.
 */
#include "card_detail/page/Com_CardInfoSkin.h"

#include "card_detail/page/CardSkinHelper.h"
#include "card_detail/page/Page_CardInfo.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/widgets/Pictures.h"
#include "framework/input/EventTriggerListener.h"
#include "framework/util/StringUtil.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_Skin);
ENGINE_COMPONENT(Com_CardInfoSkin);

namespace {

/// The fan: how far from the middle the skins lie that are 0, 1 and 2 places from the selected one.
constexpr std::array kFanOffsets{0.f, 80.f, 140.f};
constexpr float kFanShrinks = 0.1f, kFanSeconds = 0.2f;
/// The pixels of a drag for each step.
constexpr float kFanDragStep = 100;

bool OwnsSkin(const CardSkinCSVDataInfo& skin) { return CardManager::Instance().CardHasSkin(skin.CardId, skin.ID); }

/// The button shares its texts with the marks on the skins. Of a Chinese text it shows the second and the third
/// character, which are the verb; any other text stays whole.
std::string SkinButtonText(const std::string& text) {
    constexpr size_t kBytes = 3;
    // In UTF-8, the common Chinese characters take three bytes and begin with E4 to E9.
    const auto isWide = [](unsigned char byte) { return byte >= 0xE4 && byte <= 0xE9; };
    const bool chinese =
        text.size() >= 3 * kBytes && isWide(text[0]) && isWide(text[kBytes]) && isWide(text[2 * kBytes]);
    // A text of three such characters has nine bytes, of which bytes 3 to 8 are returned. A fourth
    // character would be dropped as well.
    return chinese ? text.substr(kBytes, 2 * kBytes) : text;
}

} // namespace

void Com_Skin::Refresh(const CardSkinCSVDataInfo& skin, bool isDresing) {
    const auto* card = CardCSVData::Instance().getInfoByID(skin.CardId);
    const bool isDefault = card && card->DefaultCardSkinId == skin.ID;
    ShowSprite(Img_Skin, skin.ShowSkinBundle, skin.ShowSkinImg);
    Txt_Name->SetText(isDefault ? LocalizationManager::GetLocalString("CARDSKIN_DEFAULT_NAME") : skin.Name.Text());
    Tran_Dressed->SetActive(isDresing);
    Tran_L2D->SetActive(!StringUtil::IsEmpty(skin.Lithography));
    Tran_Cj->SetActive(!StringUtil::IsEmpty(skin.ExclusiveSceneImg));
    // The mark is for skins the player doesn't own. Its text may say that the skin is sold out,
    // unlike that of the button.
    Tran_Statu->SetActive(!OwnsSkin(skin));
    Txt_Statu->SetText(CardSkinHelper::GetSkinSourceString(skin, true));
}

void Com_CardInfoSkin::OnCreate() {
    Tap(Tran_Left, [this] { ChangeSkin(false); });
    Tap(Tran_Right, [this] { ChangeSkin(true); });
    Tap(Tran_ChangeSkin, [this] { OnClickFunc(); });
    BindDrag();
    AniData.SetActionAniData(ECardAniData::Item, {Tran_Preview});
    AniData.SetActionAniData(ECardAniData::SureBtn, {Tran_Button});
}

void Com_CardInfoSkin::BindDrag() {
    const auto finger = EventTriggerListener::Get(fan_.Parent());
    finger->onBeginDrag.Set([this](const PointerEventPtr& event) { dragX_ = event->position.x; });
    finger->onDrag.Set([this](const PointerEventPtr& event) {
        const float way = event->position.x - dragX_;
        // A drag from x 500 to 390 makes -110, which is beyond 100 and selects the next skin.
        // Counting restarts at 390, so the next step comes below 290. One event moves by one skin
        // at most, however far it went.
        if (std::abs(way) <= kFanDragStep) return;
        dragX_ = event->position.x;
        ChangeSkin(way < 0);
    });
}

void Com_CardInfoSkin::OnOpenUI() {
    CardTab::OnOpenUI();
    // The tab may open again for another card. With no remembered skin, the next Refresh loads the
    // list in any case and returns to the worn skin.
    worn_.reset();
}

void Com_CardInfoSkin::Refresh() {
    const int worn = CardManager::Instance().GetCardLiking(ShownCard()->DefId).CardSkinId;
    // Stores the new id before LoadSkin reads it, and compares the old one. An empty `worn_`
    // differs from every id, even 0.
    if (std::exchange(worn_, worn) != worn) LoadSkin();
    ShowSelected();
}

// The figure still shows the skin that was selected last, which need not be the worn one, so it is
// put back for the other tabs.
void Com_CardInfoSkin::OnLeave() {
    if (const auto* worn = ShownCard()->Config()->Info()) Page().Figure().ShowArt(*worn, {.raycast = true});
}

void Com_CardInfoSkin::LoadSkin() {
    const auto& rows = CardSkinCSVData::Instance().GetCardSkinsByCardId(ShownCard()->DefId);
    skins_.assign(rows.begin(), rows.end());
    // Starts at the worn skin, or else at the default one, or else at the first. The index is also
    // 0 for an empty list, so it must not be used before checking for that.
    auto start = std::ranges::find(skins_, *worn_, &CardSkinCSVDataInfo::ID);
    if (start == skins_.end())
        start = std::ranges::find(skins_, ShownCard()->Config()->DefaultCardSkinId, &CardSkinCSVDataInfo::ID);
    selected_ = start == skins_.end() ? 0 : static_cast<int>(start - skins_.begin());
}

void Com_CardInfoSkin::ChangeSkin(bool isNext) {
    const int index = selected_ + (isNext ? 1 : -1);
    // The fan doesn't wrap around: a step beyond either end changes nothing.
    if (index < 0 || index >= std::ssize(skins_)) return;
    selected_ = index;
    ShowSelected();
}

void Com_CardInfoSkin::ShowSelected() {
    fan_.Show(
        skins_, [this](Com_Skin& view, const CardSkinCSVDataInfo* skin) { view.Refresh(*skin, skin->ID == worn_); },
        [this](const CardSkinCSVDataInfo*, int index) {
            // A tap on a skin two places away moves only one place towards it.
            if (index != selected_) ChangeSkin(index > selected_);
        });
    // Hidden before the check for an empty list, because OnClickFunc reads the selected skin
    // without checking.
    Tran_ChangeSkin->SetActive(false);
    if (skins_.empty()) return;
    const auto& skin = *skins_[selected_];
    SpreadFan();
    FreshBtn(skin);
    Page().showSkinPhrase(skin.Des);
    Page().Figure().ShowArt(skin, {.raycast = true});
}

void Com_CardInfoSkin::SpreadFan() {
    // From the outside in, so that the selected skin ends up on top.
    for (int distance = fan_.Count(); distance >= 0; --distance) {
        // Distance 0 places the selected skin twice at the same spot, which does no harm.
        for (const int side : {-1, 1}) {
            const auto view = fan_.At(selected_ + side * distance);
            if (!view) continue;
            // Only distances 0 to 2 have an offset, so at most five skins are visible.
            view->Active(distance < std::ssize(kFanOffsets));
            if (distance >= std::ssize(kFanOffsets)) continue;
            const Ref<Node> node = view->Owner();
            node->SetLastSibling();
            // A quick second step can come while the skins still move, and the old tweens would
            // work against the new ones.
            KillTweens(node);
            // Two places to the left means x -140 at a scale of 0.8.
            MoveXTo(node, side * kFanOffsets[distance], kFanSeconds);
            ScaleTo(node, 1 - kFanShrinks * distance, kFanSeconds);
        }
    }
}

void Com_CardInfoSkin::FreshBtn(const CardSkinCSVDataInfo& skin) {
    // Asks for the source without the sold-out text. The button thus stays usable when an offer
    // has ended, and a tap tells the player so.
    const std::string text = OwnsSkin(skin) ? LocalizationManager::GetLocalString("CARDSKIN_NOT_DRESS")
                                            : CardSkinHelper::GetSkinSourceString(skin, false);
    // There is nothing to do for the worn skin, or for one that is neither owned nor has a named
    // source.
    Tran_ChangeSkin->SetActive(skin.ID != worn_ && !text.empty());
    Txt_ChangeSkin->SetText(SkinButtonText(text));
}

void Com_CardInfoSkin::OnClickFunc() const {
    const auto& skin = *skins_[selected_];
    if (OwnsSkin(skin))
        CardRequestDispatcher::Instance().SendSetCardSkin(skin.ID);
    else
        CardSkinHelper::OnCardSkinSource(skin);
}

} // namespace game

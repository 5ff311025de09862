/*
 * Runs the cake game of a date. For each floor ShowChoice offers pieces, Choose brings the cake
 * in, AddLayer or AddTopping puts the piece on it, React lets the unit speak, and NextFloor starts
 * the round again. The game ends with a piece that is neither layer nor decoration, with a floor
 * that has no pieces, or with the skip bar. The steps share floor_ and wish_, and each hands the
 * next on as a callback, so a callback that is not run stops the game.
 */
#include "dormitory/dates/Page_DormitoryDateCake.h"

#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(CakeItem);
ENGINE_COMPONENT(Page_DormitoryDateCake);

namespace {

constexpr int kCakeLayer = 1, kCakeDecoration = 2;
constexpr float kCakeFloors = 5;

} // namespace

void CakeItem::SetCakeItemInfo(const DormitoryCakeTypeCSVDataInfo* piece) {
    ShowSprite(Img_CakeItem, piece->assetBundle, piece->asset);
    Txt_CakeName->SetText(piece->CakeName.Text());
}

void Page_DormitoryDateCake::OnCreate() {
    Tap(Tran_Skipbar, kPlain, [this] { EndDate(); });
}

void Page_DormitoryDateCake::OnOpenUI() {
    DatePage::OnOpenUI();
    floor_ = 1;
    cake_.JumpTo(false);
    choice_.JumpTo(false);
    // Hides whatever an earlier opening of this page may have left on the cake.
    for (const auto& layer : Layers()) Util::SetActive(layer, false);
    Util::SetActive(Img_FourthCake, false);
    Util::SetActive(Img_FifthCake, false);
    Util::SetActive(SkeG_CakeAnim, false);
    SkeG_CakeIdleAnim->SetActive(false);
    // Puts the unit back in the middle first, so that its move to -500 starts from the same place
    // at each opening. The height stays as it is.
    Tran_Rolebg->SetAnchoredPosition({0, Tran_Rolebg->AnchoredPosition().y});
    WhileOpen().Own(MoveAnchoredXTo(Tran_Rolebg, -500, 1));
    ShowChoice();
}

void Page_DormitoryDateCake::ShowChoice() {
    wish_ = DormitoryDateCakeCSVData::Instance().GetCurUnitFloorCakeInfo(date_.unitId, floor_);
    const auto offered =
        wish_ ? DormitoryCakeTypeCSVData::Instance().GetCurTypeItemInfo(wish_->CakeFloorType) : std::vector<Piece>();
    // Covers a missing wish as well, since that gives an empty list. Past this point wish_ is not
    // null, and the phrase below and React depend on that.
    if (offered.empty()) {
        log::Error("The unit {} has no pieces for the floor {} of its cake", date_.unitId, floor_);
        WhileOpen().After(1, [this] { EndDate(); });
        return;
    }
    Txt_CakeTitle->SetText(LocalizationManager::GetFormatLocalString("ui_date_cake_choose_Floor", floor_));
    // Floor 1 gives 0.2 and floor 5 fills the bar with 1.
    Sli_CakeCount->SetValue(static_cast<float>(floor_) / kCakeFloors);
    pieces_.Show(offered, &CakeItem::SetCakeItemInfo, [this](const Piece& piece) { Choose(piece); });
    choice_.SlideTo(true, [this] { voice_.Say(wish_->Phrase.Text(), wish_->Expression); });
}

void Page_DormitoryDateCake::Choose(Piece piece) {
    if (!choice_.Shown()) return; // a piece is on its way already
    SkeG_CakeIdleAnim->SetActive(false);
    choice_.SlideTo(false);
    cake_.SlideTo(true, [this, piece] {
        // There are pictures for the layers of floors 1 to 3, at indices 0 to 2. A layer on a
        // higher floor would replace the third one.
        if (piece->CakeType == kCakeLayer) return AddLayer(piece, Layers()[std::min(floor_, 3) - 1]);
        if (piece->CakeType == kCakeDecoration)
            return AddTopping(piece, Img_FifthCake, [this, piece] { React(piece, [this] { NextFloor(); }); });
        // The last topping fades in while the unit is already speaking. The date ends with the
        // speech and does not wait for the fade.
        AddTopping(piece, Img_FourthCake, {});
        React(piece, [this] { EndDate(); });
    });
}

void Page_DormitoryDateCake::AddLayer(Piece piece, Ref<Image> layer) {
    // Runs after the animation, or at once when the skeleton has no such animation, so the game
    // goes on either way. The still picture takes the place of the animation, and the idle one
    // starts.
    const auto added = [this, piece, layer] {
        ShowSprite(layer, piece->CakeBundle, piece->CakeAsset);
        Util::SetActive(SkeG_CakeAnim, false);
        SkeG_CakeIdleAnim->SetActive(true);
        React(piece, [this] { NextFloor(); });
    };
    if (!SkeG_CakeAnim->HasAnimation("chuxian")) return added();
    Node& animation = SkeG_CakeAnim->Owner();
    // The one animation serves all layers, so it takes the position and scale of the layer that it
    // stands in for.
    animation.SetLocalPosition(layer->Owner().LocalPosition());
    animation.SetLocalScale(layer->Owner().LocalScale());
    animation.SetActive(true);
    SkeG_CakeAnim->SetSkin(piece->SkinName);
    SkeG_CakeAnim->Play("chuxian").Completed().Add(WhileOpen().Guard(added));
}

void Page_DormitoryDateCake::AddTopping(Piece piece, Ref<Image> topping, Action added) {
    SkeG_CakeIdleAnim->SetActive(true);
    ShowSprite(topping, piece->CakeBundle, piece->CakeAsset);
    // Starts fully transparent and fades to opaque white in 2 seconds. `added` runs only after
    // that and may be empty.
    topping->SetColor({1, 1, 1, 0});
    WhileOpen().Own(ColorTo(topping, kWhite, 2).OnComplete(std::move(added)));
}

void Page_DormitoryDateCake::React(Piece piece, Action then) {
    // Compares the piece with the wish of the current floor, so it must run before NextFloor
    // replaces wish_. The result changes only the line that is spoken; `then` follows in both
    // cases.
    const bool liked = piece->FlavorType == wish_->CakeType;
    voice_.Say(liked ? DialogType::GIFT_LIKE : DialogType::GIFT_NORMAL, date_.unitId, std::move(then));
}

void Page_DormitoryDateCake::NextFloor() {
    // Must come before ShowChoice, which reads floor_ for the wish, the title and the bar. No
    // upper limit is checked here: a floor without pieces ends the date there.
    ++floor_;
    cake_.SlideTo(false);
    ShowChoice();
}

} // namespace game

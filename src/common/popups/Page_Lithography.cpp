/*
 * Shows the art of a skin, a role or a newly drawn card over a backdrop. Each opener looks up its
 * table rows, gives up silently if one it needs is missing, and passes unit, style and backdrop
 * through OpenArt to the single page. The page hides the old art, loads the new one and limits how
 * far it can be zoomed out.
 */
#include "common/popups/Page_Lithography.h"

#include "common/Open.h"

namespace game {
namespace {

constexpr const char *kArtBackdropBundle = "texture/big/bg.bundle", *kArtBackdrop = "bg";

void OpenArt(const IAssetInfo& unit, const LithographyStyle& style, const std::string& bundle = kArtBackdropBundle,
             const std::string& backdrop = kArtBackdrop) {
    UIManagerEx::Instance().OpenUI<Page_Lithography>(
        [=](auto& page) { page.serLithography(unit, style, bundle, backdrop); });
}

} // namespace

ENGINE_COMPONENT(Page_Lithography);

void OpenSkinArt(int skinId) {
    const auto* skin = CardSkinCSVData::Instance().getInfoByID(skinId);
    const auto* card = skin ? CardCSVData::Instance().getInfoByID(skin->CardId) : nullptr;
    if (!card) return;
    // A skin that has only a still picture shows it as it was drawn.
    OpenArt(*card, {.SkinId = skinId, .anim = "Role_Bg", .flip = !StringUtil::IsEmpty(skin->Lithography)});
}

void OpenRoleArt(int roleId) {
    if (const auto* role = RoleCSVData::Instance().getInfoByID(roleId))
        OpenArt(*role, {.anim = "Role_Bg", .flip = true});
}

void OpenDrawnCardArt(int cardId) {
    const auto* card = CardCSVData::Instance().getInfoByID(cardId);
    const auto* skin = card ? AnimationUtil::GetDefaultSkinInfo(*card) : nullptr;
    if (!skin) return;
    const LithographyStyle still{.SkinId = skin->ID, .isLithoraphy = false};
    const auto* quality = QualityCSVData::Instance().getInfoByID(card->Rank);
    // A quality without a background of its own falls back to the default backdrop of OpenArt.
    if (!quality || StringUtil::IsEmpty(quality->CardRecuitBg)) return OpenArt(*card, still);
    OpenArt(*card, still, quality->BundleCardRecuitBg, quality->CardRecuitBg);
}

void Page_Lithography::serLithography(const IAssetInfo& unit, LithographyStyle style, std::string_view bundle,
                                      std::string_view bg) {
    // The art of the last opening must not show while the new one loads.
    Tran_Role->Owner().SetActive(false);
    Img_Lithography->Owner().SetActive(false);
    Img_Lithography->Owner().SetLocalRotation({});
    AnimationUtil::ToLithography(Tran_Role, Img_Lithography, unit, std::move(style));
    Util::SetTexture(Raw_bg, bundle, bg);
}

void Page_Lithography::OnCreate() {
    border = Tran_Border;
    content = Tran_Content;
    Tap(Owner(), kPlain, [this] {
        // The end of a drag can reach this handler as a tap, and must not close the page.
        if (!Dragged()) Close();
    });
}

void Page_Lithography::OnOpenUI() {
    UIBase::OnOpenUI();
    // Undoes the moving and zooming of the last opening.
    content->SetAnchoredPosition({});
    content->SetLocalScale(1);
}

void Page_Lithography::Fill() {
    // The larger ratio covers both sides. A border of 1920 by 1080 over content of 1600 by 1200
    // gives 1.2 and 0.9; at 0.9 the width would leave gaps, so 1.2 is the limit.
    minScale = std::max(border->Width() / content->Width(), border->Height() / content->Height());
    FreshScale(0);
}

} // namespace game

/*
 * Finds the picture of a speaker and shows it as a moving skeleton or as a still picture from the
 * asset pool. Show asks ActorArt::For for the art and hands it to one of two methods, which share
 * the faded body. A still picture is borrowed: it is kept while the same asset is wanted, and goes
 * back to the pool before another picture or a figure takes its place. Moves act on the whole
 * actor and end in a shake, which acts on the body alone.
 */
#include "missions/stories/Com_StoryActor.h"

#include "framework/assets/AssetPoolManager.h"
#include "missions/model/LoadStoryData.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

constexpr std::string_view kSkeletonSuffix = "_SkeletonData";
constexpr Color kNotSpeaking{0.5f, 0.5f, 0.5f, 1};

// A unit without a skeleton falls back to its still picture, even if a moving one was asked for.
ActorArt ArtOfUnit(const IAssetInfo& unit, bool animated) {
    if (animated && !StringUtil::IsEmpty(unit.Lithography))
        return {true, unit.BundleLithography, unit.Lithography, unit.PortraitRes};
    return {false, unit.BundleExtractLith, unit.ExtractLith};
}

/// The role or the skin whose still picture has this name.
std::optional<IAssetInfo> UnitWithPicture(std::string_view name) {
    // Roles are searched before skins, so a role wins if both use the same picture name.
    for (const auto& role : RoleCSVData::Instance().mDataInfoList())
        if (role.ExtractLith == name) return As<IAssetInfo>(&role);
    for (const auto& skin : CardSkinCSVData::Instance().mDataInfoList())
        if (skin.ExtractLith == name) return As<IAssetInfo>(&skin);
    return {};
}

/// The bundle of a picture that no table knows follows from its name.
ActorArt ArtByName(const std::string& name, bool animated) {
    const std::string lower = LowerCase(name);
    if (!animated) return {false, fmt::format("atlas/static/static_{}.bundle", lower), name};
    // The bundle takes the name up to its second underscore, without the first.
    // "Role_Abc_01_SkeletonData" gives "role_abc", then "roleabc", and so
    // "lithographyrole/roleabc.bundle". The asset keeps its full name.
    const std::string twoPieces = lower.substr(0, lower.find('_', lower.find('_') + 1));
    const char* folder = name.find("Card") != std::string::npos ? "lithographycard" : "lithographyrole";
    return {true, fmt::format("{}/{}.bundle", folder, Replaced(twoPieces, "_", "")), name};
}

} // namespace

ActorArt ActorArt::For(std::string_view scriptName) {
    const auto* force = DiscreteCSVData::Instance().Lookup("Force_Play_Static_Unit");
    const bool mayMove = !force || force->Value != "1";

    const auto& context = LoadStoryData::Instance().Context();
    // A card goes before a role: -1 in IsCard leaves the choice to RoleId, and an id of 0 means
    // that the story is about no unit. If the unit has no asset info, the name in the script
    // decides after all.
    if (const int unitId = context.IsCard != -1 ? context.IsCard : context.RoleId; unitId != 0)
        if (const auto unit = AnimationUtil::GetAssetInfo(unitId, 0))
            return ArtOfUnit(*unit, mayMove && AnimationUtil::Moves(*unit));

    const std::string stillName = Replaced(scriptName, kSkeletonSuffix, "");
    // Only a skeleton's name changes when the suffix is cut off: "Abc_SkeletonData" becomes "Abc"
    // and may move, while a plain "Abc" stays still.
    const bool animated = mayMove && stillName != scriptName;
    if (const auto unit = UnitWithPicture(stillName)) return ArtOfUnit(*unit, animated);
    return ArtByName(animated ? std::string(scriptName) : stillName, animated);
}

void Com_StoryActor::Show(const StorySide& side) {
    const auto art = ActorArt::For(side.picName);
    Active(true);
    Util::SetActive(SkeG_Role, art.animated);
    art.animated ? ShowFigure(art, side) : ShowStill(art, side);
    if (IsNamed(side.ExpressionAudio)) GameAudioMgr::Instance().Play(side.ExpressionAudio, 1, false, soundType::Cv);
}

void Com_StoryActor::Highlight(bool highlighted) {
    const Color color = highlighted ? kWhite : kNotSpeaking;
    SkeG_Role->SetColor(color);
    if (still_)
        for (const auto& image : still_->Owner().GetBelow<Image>()) image->SetColor(color);
}

void Com_StoryActor::BeginEntrance(std::optional<Vec3> from) {
    // A move still running would overwrite the alpha and the place that are set here.
    move_.Kill();
    Tran_Body->SetAlpha(0);
    if (from) Owner().SetLocalPosition(*from);
}

void Com_StoryActor::Move(Vec3 to, float alpha, float seconds, RoleShackType shake) {
    move_.Kill();
    move_ = Sequence()
                .Append(MoveTo(Owner(), to, seconds))
                .Join(FadeTo(Tran_Body->Owner(), alpha, seconds))
                .Owner(*this)
                .OnComplete([this, shake] { Shake(shake); });
}

void Com_StoryActor::Shake(RoleShackType shake) {
    const Ref<Node> body = Tran_Body->Owner();
    shake_.Kill();
    // A shake that is cut short leaves the body off its centre, so it is put back before the next
    // one.
    body->SetAnchoredPosition({});
    if (shake == RoleShackType::None) return;

    const bool upright = shake == RoleShackType::UpAndDown;
    const auto moves = Sequence();
    // The body swings out to both sides and back, twice. Upright that is 30, -30, 0 in steps of
    // 0.15 seconds, 0.9 in all; sideways it is 20, -20, 0 in steps of 0.2, 1.2 in all.
    for (const float way : {1.f, -1.f, 0.f, 1.f, -1.f, 0.f})
        moves.Append(upright ? MoveAnchoredYTo(body, 30 * way, 0.15f) : MoveAnchoredXTo(body, 20 * way, 0.2f));
    shake_ = moves;
}

void Com_StoryActor::Clear() {
    move_.Kill();
    Shake(RoleShackType::None);
    ReleaseStill();
    SkeG_Role->SetData(nullptr);
    Tran_Body->SetAlpha(1);
    Active(false);
}

void Com_StoryActor::ShowFigure(const ActorArt& art, const StorySide& side) {
    ReleaseStill();
    SkeG_Role->SetSkin("");
    SkeG_Role->SetData(AssetLoadManager::LoadAsset<SkeletonData>(art.bundle, art.asset));
    if (!SkeG_Role->Data()) return;
    Tran_Body->SetAlpha(1); // it may have faded out
    SkeG_Role->SetSkin(art.skin);
    Highlight(side.IsHightlight);
    // An expression plays once and then gives way to the standing loop. A name that the skeleton
    // lacks leads straight to that loop.
    if (side.ExpressionName != AnimationUtil::kStanding && SkeG_Role->HasAnimation(side.ExpressionName)) {
        SkeG_Role->Play(side.ExpressionName);
        SkeG_Role->Queue(AnimationUtil::kStanding, true);
    } else {
        SkeG_Role->Play(AnimationUtil::kStanding, true);
    }
}

void Com_StoryActor::ShowStill(const ActorArt& art, const StorySide& side) {
    if (!still_ || stillAsset_ != art.asset) {
        ReleaseStill();
        const auto picture = AssetPoolManager::Instance().Load(art.bundle, "Static_" + art.asset, Tran_Card);
        if (!picture) return;
        Tran_Body->SetAlpha(1);
        picture->ResetPlace();
        still_ = picture->GetOrAdd<StaticCardController>();
        stillAsset_ = art.asset;
    }
    still_->SetExpression(art.bundle, art.asset, side.isBack ? "" : side.ExpressionName, side.isBack);
}

void Com_StoryActor::ReleaseStill() {
    if (!still_) return;
    Highlight(true); // other pages take the picture from the same pool
    still_->Release();
    // The reference is emptied in the same step, so a second call finds nothing to release.
    AssetPoolManager::Instance().Release(std::exchange(still_, {})->Owner());
}
ENGINE_COMPONENT(Com_StoryActor);

} // namespace game

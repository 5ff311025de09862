/*
 * Keeps one figure for each guild member on the floor of the hall and lets the figures wander.
 * Fill matches the figures to the members by their ids, and OnFrame keeps them drawn from back to
 * front. Each figure runs a loop of its own: DoAction waits, Walk moves to a place from
 * NextPosition, and its end leads back to DoAction. The wait and the movement share the scope
 * wandering_, so Stop can break off either.
 */
#include "guild/hall/GuildScene.h"

#include "engine/motion/Tween.h"
#include "framework/base/SharedEventMsg.h"
#include "framework/util/Chance.h"
#include "guild/model/GuildManager.h"
#include "guild/widgets/GuildLooks.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/LoadInto.h"
#include "ui/pages/UIManagerEx.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {
namespace {

constexpr float kGuildWalkSpeed = 100;
constexpr Color kOwnNameColor{253 / 255.f, 1, 118 / 255.f, 1}, kAwayNameColor{176 / 255.f, 175 / 255.f, 175 / 255.f, 1};

} // namespace

ENGINE_COMPONENT(GuildUnit);
ENGINE_COMPONENT(GuildScene);

void GuildUnit::Load(const pb::MsgGuildPlayerInfo& member) {
    // The id comes first, because NextPosition uses it to leave this figure out of the others.
    playerId_ = member.player_id();
    FreshInfo(member);
    Owner().SetAnchoredPosition(NextPosition());
    DoAction();

    const auto& player = PlayerDataManager::Instance();
    // The player's own figure takes its model from his own data, not from the guild's record of
    // him.
    const auto art = playerId_ == player.PlayerId ? AnimationUtil::GetAssetInfo(player.AssistorId, 0)
                                                  : AnimationUtil::GetAssetInfo(member.assistor(), member.skin_id());
    if (!art) return;
    LoadInto(SkeG_Role, art->BundleModel, art->Model, [this, skin = art->PortraitRes] {
        SkeG_Role->SetSkin(skin);
        SkeG_Role->Play("idle", true);
    });
}

void GuildUnit::FreshInfo(const pb::MsgGuildPlayerInfo& member) {
    const bool isSelf = member.player_id() == PlayerDataManager::Instance().PlayerId;
    Txt_PlayerName->SetText(member.name());
    // The player's own colour goes before the others. A negative offline time means that the
    // member is online, which gives white.
    Txt_PlayerName->SetColor(isSelf ? kOwnNameColor : member.offline_time() < 0 ? kWhite : kAwayNameColor);
    ShowAccessTag(Img_PlayerTag, member.access());
}

void GuildUnit::Stop() {
    wandering_.End();
    if (SkeG_Role->HasAnimation("idle")) SkeG_Role->Play("idle", true);
}

void GuildUnit::DoAction() {
    const int seconds = MiscUtil::RandInt(10);
    const bool walks = MiscUtil::RandInt(10) > 2;
    // A figure that does not walk draws a new wait, so several pauses can follow each other.
    wandering_.After(static_cast<float>(seconds), [this, walks] { walks ? Walk() : DoAction(); });
}

Vec2 GuildUnit::NextPosition() {
    const Vec2 area = Owner().Parent()->Size();
    const auto others = Owner().Parent()->GetBelow<GuildUnit>();
    // Figures are higher than the floor is deep, so only a place to the side of the others shows their names.
    const auto room = [&](Vec2 place) {
        // Distances are measured to where the others are heading, so two walkers do not end on one
        // spot. With targets at x -200 and 150, a place at 0 scores 150 and one at -400 scores
        // 200, so the latter wins. A lone figure scores the same everywhere and takes the first
        // place.
        float nearest = area.x;
        for (const auto& other : others)
            if (other->playerId_ != playerId_) nearest = std::min(nearest, std::abs(place.x - other->target_.x));
        return nearest;
    };
    std::array<Vec2, 16> places;
    for (auto& [x, y] : places) {
        x = (MiscUtil::RandFloat() - 0.5f) * area.x;
        y = (MiscUtil::RandFloat() - 0.5f) * area.y;
    }
    return target_ = *std::ranges::max_element(places, {}, room);
}

void GuildUnit::Walk() {
    const Vec2 target = NextPosition(), way = target - Owner().AnchoredPosition();
    const float distance = std::hypot(way.x, way.y);
    // There is hardly any way to go, so the figure waits again instead of starting a movement of
    // almost no length.
    if (distance < 0.1f) return DoAction();
    // Just the skeleton is mirrored for a way to the left; mirroring the whole figure would turn
    // its name around too.
    SkeG_Role->Owner().SetLocalScale({way.x < 0 ? -1.f : 1.f, 1, 1});
    // A figure that was made for fights only has the walk of those.
    const char* gait = SkeG_Role->HasAnimation("move") ? "move" : "walk";
    if (SkeG_Role->HasAnimation(gait)) SkeG_Role->Play(gait, true);
    // The time follows from the distance, so the speed stays the same: 250 units take 2.5 seconds.
    wandering_.Own(MoveAnchoredTo(Owner(), target, distance / kGuildWalkSpeed)).OnComplete([this] {
        // Stop has to come before DoAction, as it would otherwise end the wait that DoAction has
        // just begun.
        Stop();
        DoAction();
    });
}

void GuildScene::OnCreate() { Tran_Hall->InitNoScale(); }

void GuildScene::OnOpen() {
    using namespace SharedEventMsg;
    for (const auto event : {GUILD_ADD_PLAYER, GUILD_REAMOVE_PLAYER, GUILD_UPDATE_PLAYER, GUILD_PLAYER_FLUSH})
        shown_.Listen(event, [this] { Fill(); });
}

void GuildScene::OnClose() {
    shown_.End();
    // The figures do not outlast the closing, so a later Fill creates them anew at newly chosen
    // places.
    for (const auto& unit : std::exchange(units_, {})) Destroy(unit->Owner());
}

void GuildScene::OnFrame() {
    const auto depth = [](const Ref<GuildUnit>& unit) { return -unit->Owner().AnchoredPosition().y; };
    // This runs every frame, and the siblings are left alone as long as their order holds. Figures
    // at y 40 and -10 have the depths -40 and 10, so the higher one comes first.
    if (std::ranges::is_sorted(units_, {}, depth)) return;
    std::ranges::stable_sort(units_, {}, depth);
    // Each figure goes to the end in turn, which leaves the lowest one in front.
    for (const auto& unit : units_) unit->Owner().SetLastSibling();
}

void GuildScene::Fill() {
    const auto& guild = GuildManager::Instance();
    // Figures of remaining members are refreshed in place, so their walks go on. The others are
    // destroyed here and then dropped from the list.
    std::erase_if(units_, [&](const Ref<GuildUnit>& unit) {
        const auto* member = guild.GetGuildPlayer(unit->PlayerId());
        member ? unit->FreshInfo(*member) : Destroy(unit->Owner());
        return !member;
    });
    for (const auto& member : guild.GuildPlayers()) {
        const auto isShown = [&](const Ref<GuildUnit>& unit) { return unit->PlayerId() == member.player_id(); };
        if (std::ranges::none_of(units_, isShown)) units_.push_back(AddUnit(member));
    }
}

Ref<GuildUnit> GuildScene::AddUnit(const pb::MsgGuildPlayerInfo& member) {
    const auto unit = UIManagerEx::Instance().OnCreatUI<GuildUnit>(Tran_Floor);
    // Load needs the figure to be on the floor already, because NextPosition reads the size and
    // the other figures from its parent.
    unit->Load(member);
    unit->Tap(unit, kPlain, [this, unit] { tapped(*unit); });
    return unit;
}

} // namespace game

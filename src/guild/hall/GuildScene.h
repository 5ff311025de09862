#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "proto/guild.pb.h"
#include "tables/Protocol.h"
#include "ui/pages/UIBase.h"
#include "ui/widgets/ChapterDrag.h"

namespace game {

/// The figure of a member, which stands about and walks to random points of the floor.
class GuildUnit final : public UIBase {
public:
    /// Puts it somewhere in its parent, which is the walking area.
    void Load(const pb::MsgGuildPlayerInfo& member);
    /// Shows the name and the rank.
    void FreshInfo(const pb::MsgGuildPlayerInfo& member);
    std::int64_t PlayerId() const { return playerId_; }

    /// Stands still until DoAction.
    void Stop();
    /// Waits for a while, and then mostly walks.
    void DoAction();

private:
    /// Chooses a place for the figure: of a few random ones, that with the most room to its sides.
    Vec2 NextPosition();
    void Walk();

    View<SkeletonGraphic> SkeG_Role{this, "SkeG_Role"};
    View<Image> Img_PlayerTag{this, "Img_PlayerTag"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"};
    std::int64_t playerId_ = 0;
    /// Where it stands, or walks to.
    Vec2 target_;
    Scope wandering_;
};

/// The hall behind the guild's page, which the player drags up to its ends. It has a figure for each member while it is
/// open.
class GuildScene final : public UIBase {
public:
    std::function<void(GuildUnit& unit)> tapped;

    void OnOpen();
    void OnClose();
    /// Adds, refreshes and removes figures until they are those of the members.
    void Fill() override;
    /// Draws the figures that stand lower over those behind them.
    void OnFrame() override;

private:
    void OnCreate() override;
    Ref<GuildUnit> AddUnit(const pb::MsgGuildPlayerInfo& member);

    View<ChapterDrag> Tran_Hall{this, "Tran_Hall"};
    View<Node> Tran_Floor{this, "Tran_Hall/Tran_Floor"};
    /// The figures from the back to the front.
    std::vector<Ref<GuildUnit>> units_;
    Scope shown_;
};

} // namespace game

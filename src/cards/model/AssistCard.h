#pragma once
#include "cards/model/Card.h"

namespace ProtoNetWorkMessage {
class MsgAssisFightBriefInfo;
}

namespace game {

/// A card that is borrowed for one fight, from another player or from a robot. Its Uid is 0.
class AssistCard final : public Card {
public:
    /// Returns null for a card that the tables don't know.
    static std::shared_ptr<AssistCard> From(const pb::MsgAssisFightBriefInfo& offer);

    /// The name of the lender. It is shown as plain text.
    std::string nickName;
    /// The card's place in the server's offer, and the position in the team that the player has given it.
    int Index = 0, Position = 0;
    /// A row of AssistRobot; 0 for a player's card.
    int robotId = 0;
    /// The skin that it wears, and those that the lender owns for it.
    int CardSkinId = 0;
    Ints SkinList;
    /// The card's uid in the lender's collection.
    std::int64_t cardUid = 0;
    int likinglv = 0;
    std::int64_t playerid = 0;
    std::vector<FetterCardInfo> cardfetterInfo;
    /// These are shown, but add nothing to Pro.
    std::vector<GPBrief> gps;

    /// Returns the attributes with the lender's liking, partners and skins.
    CardProBox Pro() const override;
    /// The lender's partners and skins, for RefreshPro and ToView.
    CardProSources Sources() const { return {.fettercardInfo = cardfetterInfo, .CurCardSkinId = SkinList}; }
    /// The power of a robot stands in its row.
    int Power() const;

private:
    /// Counts all its skills at level 1, as a team does.
    int TeamSkillPower() const override;
};

} // namespace game

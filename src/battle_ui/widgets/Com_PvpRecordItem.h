#pragma once
#include "engine/ui/Text.h"
#include "proto/arena.pb.h"
#include "tables/Protocol.h"
#include "ui/kit/PlayerHead.h"

namespace game {

/// What all rows of the arena's lists show of a player.
class ArenaPlayerRow : public UIBase {
public:
    void ShowPlayer(const pb::MsgBCPlayer& player);

private:
    PlayerHead head_{this, "Img_Head", "Img_HeadBg"};
    View<Text> Txt_PlayerName{this, "Txt_PlayerName"}, Txt_Lv{this, "Txt_Lv"}, Txt_ServerName{this, "Txt_ServerName"};
    View<Text> Txt_Score{this, "Txt_Score"}, Txt_Power{this, "Txt_Power"};
};

/// A past fight, with its outcome and its age.
class Com_PvpRecordItem final : public ArenaPlayerRow {
public:
    void Refresh(const pb::MsgBCPlayer& record);

private:
    View<Text> Txt_Status{this, "Txt_Status"}, Txt_ChallengeTime{this, "Txt_ChallengeTime"};
};

/// How long ago a fight was, in its largest unit.
std::string AgeOfFight(std::int64_t milliseconds);

} // namespace game

/*
 * Draws the rows of the arena's lists: ShowPlayer fills the part about the player, and Refresh
 * adds the outcome and the age of a past fight. AgeOfFight turns that age into a localized text.
 */
#include "battle_ui/widgets/Com_PvpRecordItem.h"

#include "battle_ui/model/SinglePvpManager.h"
#include "common/widgets/Pictures.h"
#include "framework/util/TimeTexts.h"
#include "player/model/PlayerDataManager.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_PvpRecordItem);

void ArenaPlayerRow::ShowPlayer(const pb::MsgBCPlayer& player) {
    constexpr Color kSelfColor{106 / 255.f, 246 / 255.f, 1, 1};
    head_.Show(player.head_portrait_id(), player.head_frame_id());
    Txt_PlayerName->SetText(player.name());
    Txt_PlayerName->SetColor(player.uid() == PlayerDataManager::Instance().PlayerId ? kSelfColor : kWhite);
    Txt_Lv->SetText(fmt::format("Lv.{}", player.level()));
    Txt_ServerName->SetText(player.server_name());
    Txt_Score->SetText(std::to_string(player.score()));
    Txt_Power->SetText(std::to_string(SinglePvpManager::Instance().BCRankPower(player)));
}

void Com_PvpRecordItem::Refresh(const pb::MsgBCPlayer& record) {
    ShowPlayer(record);
    // A win counts from either side: as the attacker or as the defender. Any other status is
    // coloured as bad.
    const bool won = record.status() == pb::BCF_SUCCESS || record.status() == pb::BCF_DEF_SUCCESS;
    Txt_Status->SetText(LocalizationManager::GetLocalString(pb::BCFightStatus_Name(record.status())));
    Txt_Status->SetColor(won ? colors::kGood : colors::kBad);
    // The time of a past fight lies behind now, so the sign is turned to get a positive age.
    Txt_ChallengeTime->SetText(AgeOfFight(-MiscUtil::TimeUntil(record.time())));
}

std::string AgeOfFight(std::int64_t milliseconds) {
    using LocalizationManager::GetFormatLocalString;
    // Only the largest unit that isn't zero is shown: 26 hours give one day, and the other 2 hours
    // are dropped. Under an hour the minutes are shown, even when they are 0.
    const auto age = MiscUtil::TimeLeft(milliseconds);
    if (age.days > 0) return GetFormatLocalString("PVP_TIP_13", age.days);
    if (age.hours > 0) return GetFormatLocalString("PVP_TIP_14", age.hours);
    return GetFormatLocalString("PVP_TIP_12", age.minutes);
}

} // namespace game

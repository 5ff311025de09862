/*
 * Reads the state of the guild fight out of one record and turns it into answers, texts and the
 * look of the fight button. The small queries build on each other: StatusInfo supplies the record,
 * Phase and the sign-ups come from it, and the button and the entry check combine them.
 * ShowFightButton and CheckGuildFight test the same conditions, so a change to the rules for
 * fighting has to go into both.
 */
#include "guild/fight/FightStanding.h"

#include "common/widgets/Pictures.h"
#include "engine/ui/Canvas.h"
#include "framework/util/TimeTexts.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"
#include "guild/widgets/GuildLooks.h"
#include "roles/Open.h"
#include "roles/model/GroupManager.h"
#include "tables/contests/GuildFight.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/kit/Toast.h"

namespace game {

namespace guildFight {

// The default record lets callers read fields without a null check; with it there are no sign-ups
// and no forts.
const pb::MsgGuildFightData& StatusInfo() {
    const auto* fight = GuildManager::Instance().GuildFightData();
    return fight ? *fight : pb::MsgGuildFightData::default_instance();
}

pb::GuildFightStatus Phase() { return StatusInfo().fight_status(); }

// Relies on the order of the enum, since each status from FIGHTING upwards counts.
bool HasRankings() { return Phase() >= pb::GUILD_FIGHT_FIGHTING; }

std::vector<std::int64_t> SignUps() { return {StatusInfo().signups().begin(), StatusInfo().signups().end()}; }

bool HasEnoughPeople() {
    return StatusInfo().signups_size() >= *DiscreteCSVData::Instance().GUILD_FIGHT_MIN_SIGN_UP_NUM;
}

// 0 stands for a player without a member record.
std::int64_t OwnId() {
    const auto* self = GuildManager::Instance().SelfGuildPlayerInfo();
    return self ? self->player_id() : 0;
}

bool IsSignedUp() { return std::ranges::count(StatusInfo().signups(), OwnId()) > 0; }

int OwnFort() { return GuildManager::Instance().GetMissionIdByAllocPeopleId(OwnId()); }

bool MayDispatch() { return Phase() == pb::GUILD_FIGHT_DISPATCH && OwnGuildAccess() != pb::GUILD_STAFF; }

int FortAt(int index) {
    return index >= 0 && index < StatusInfo().fort_size() ? StatusInfo().fort(index).mission_id() : kNoFort;
}

// Adding the size before the step keeps the dividend from going negative: with 3 forts, going back
// from index 0 gives (0 + 3 - 1) % 3 = 2. The check for an empty list also prevents a division by
// zero.
int FortBeside(int missionId, bool next) {
    const auto& forts = StatusInfo().fort();
    if (forts.empty()) return kNoFort;
    const auto found = std::ranges::find(forts, missionId, &pb::MsgGuildFort::mission_id);
    const int index = found == forts.end() ? 0 : static_cast<int>(found - forts.begin());
    return FortAt((index + forts.size() + (next ? 1 : -1)) % forts.size());
}

std::string FortName(int missionId) {
    const auto* row = GuildFightMissionCSVData::Instance().getInfoByID(missionId, false);
    return row ? row->FortName.Text() : std::string();
}

std::string CrewText(size_t count) {
    return fmt::format("{}/{}", count, *DiscreteCSVData::Instance().GUILD_FIGHT_DISPATCH_NUM_MAX);
}

void ShowCountDown(Text& label) {
    const auto end = StatusInfo().time();
    label.SetText(MiscUtil::timeLeft(end));
    // The days don't count.
    label.SetColor(MiscUtil::TimeLeft(MiscUtil::TimeUntil(end)).hours == 0 ? colors::kBad : colors::kGood);
}

void ShowFightButton(Ref<Image> button, Ref<Text> label) {
    using namespace LocalizationManager;
    const bool over = Phase() == pb::GUILD_FIGHT_BLANCE;
    const bool possible = !over && HasEnoughPeople() && IsSignedUp();
    const int left = StatusInfo().left_fight_count(), all = *DiscreteCSVData::Instance().GUILD_FIGHT_COUNT;
    Com_DialogBtn::FreshButton(button, label, possible ? kConfirmButton : kUnusedButton);
    // Hits are blocked only once the fight is over. A button that merely looks unused still takes
    // the tap, so that CheckGuildFight can say what is lacking.
    button->Owner().GetOrAdd<FadeGroup>()->SetBlocksHits(!over);
    if (possible && left <= 0) label->SetColor(colors::kBad);
    label->SetText(over                ? GetLocalString("FIGHT_OVER")
                   : HasEnoughPeople() ? GetFormatLocalString("UI_GUILD_FIGHT_GUILD_ENTER_FIGHT", left, all)
                                       : GetLocalString("GUILD_FIGHT_PEOPLE_NOT_ENOUGH"));
}

// The first condition that fails picks the message, so the order decides what a player with
// several obstacles is told.
void CheckGuildFight() {
    if (!HasEnoughPeople()) return Toast("GUILD_FIGHT_PEOPLE_NOT_ENOUGH_TIPS");
    if (!IsSignedUp()) return Toast("GUILD_FIGHT_NOT_SIGNUP");
    if (StatusInfo().left_fight_count() <= 0) return Toast("GUILD_FIGHT_FIGHT_COUNT_NOT_ENOUGH");
    const int fort = OwnFort();
    if (fort == kNoFort) return Toast("GUILD_FIGHT_NO_FORT");
    const auto* row = GuildFightMissionCSVData::Instance().getInfoByID(fort);
    if (!row) return;

    // The fort is captured by value, while the assist is read only when this runs, so a later
    // choice still counts.
    const auto fight = [fort](int team) {
        if (!GroupManager::Instance().CheckEnterBattle(team, {})) return;
        const auto [index, position] = ChosenAssist();
        GuildRequestDispatcher::Instance().ReqEnterGuildFight(fort, team, index, position);
    };
    FightEntry{.dungeon = pb::DUNGEON_GUILD, .stageId = row->StageId, .cost = 0, .fight = fight}.Open();
}

} // namespace guildFight

} // namespace game

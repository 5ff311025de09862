/*
 * Keeps one arena fight computed by the server and answers questions about its turns.
 * ParseServerData sorts both line-ups into fixed lanes and stores the message whole. The queries
 * about a turn read that message through TurnOf, which supplies an empty turn when the index or
 * the message doesn't exist. Lane numbers from the server pass IsArenaLane before they index an
 * array, so a bad one is skipped and the rest of the fight still counts.
 */
#include "battle_ui/model/SinglePvpDataBord.h"

#include "tables/fights/Stage.h"

namespace game {
namespace {

constexpr int kArenaStageId = 11020013;
constexpr std::string_view kArenaScenery = "Stage5";
/// A lane shows its fighter and the card that waits behind it.
constexpr int kCardsShownInLane = 2;

bool IsArenaLane(int index) { return index >= 0 && index < SinglePvpDataBord::kLanes; }

SinglePvpDataBord::Formation LanesOf(const pb::MsgSFightFormation& formation) {
    SinglePvpDataBord::Formation lanes;
    // If a lane is named twice, the later line replaces the earlier.
    for (const auto& line : formation.line())
        if (IsArenaLane(line.index())) lanes[line.index()].assign(line.unit().begin(), line.unit().end());
    return lanes;
}

// A line-up may queue any number of cards in a lane; only the turns are limited to the two that
// are shown.
bool FitsTheStage(const pb::MsgSFightFormation& formation) {
    return std::ranges::all_of(formation.line(), IsArenaLane, &pb::MsgSFLine::index);
}

bool FitsTheStage(const pb::MsgSFightTurnFormation& formation) {
    return std::ranges::all_of(formation.line(), [](const pb::MsgSFightLine& line) {
        return IsArenaLane(line.index()) && line.position_size() <= kCardsShownInLane;
    });
}

bool BothSidesFitTheStage(const auto& message) {
    return FitsTheStage(message.atker()) && FitsTheStage(message.defer());
}

} // namespace

void SinglePvpDataBord::ParseServerData(const pb::S2CNotifySinglePvpBattle& message) {
    if (!BothSidesFitTheStage(message) || !std::ranges::all_of(message.turn(), BothSidesFitTheStage<pb::MsgSFightTurn>))
        log::Error("The arena fight names lanes or positions that don't exist");
    SceneRes = SceneResCSVData::Instance().getInfoByID(kArenaScenery);
    CurSceneConfig = StageCSVData::Instance().getInfoByID(kArenaStageId);
    SelfData = LanesOf(message.atker());
    EnemyData = LanesOf(message.defer());
    Balance = message;
}

void SinglePvpDataBord::Release() {
    CurSceneConfig = nullptr;
    SceneRes = nullptr;
    Balance.reset();
}

const pb::MsgSFUnitInfo* SinglePvpDataBord::GetCardInfoByCardID(eCamp camp, int lineIndex, int cardId) const {
    if (!IsArenaLane(lineIndex)) return nullptr;
    const auto& lane = FormationOf(camp)[lineIndex];
    const auto found = std::ranges::find(lane, cardId, &pb::MsgSFUnitInfo::card_id);
    // The pointer leads into SelfData or EnemyData, so it must not be kept beyond the next
    // ParseServerData.
    return found == lane.end() ? nullptr : &*found;
}

// Lanes queued 3, 1 and 0 deep count 2, 1 and 0, which gives 3, if no card id is 0.
int SinglePvpDataBord::GetInitFightCardCountByCamp(eCamp camp) const {
    int count = 0;
    for (const auto& lane : FormationOf(camp))
        for (int i = 0; i < kCardsShownInLane && i < std::ssize(lane); ++i) count += lane[i].card_id() != 0;
    return count;
}

int SinglePvpDataBord::InitFightCardCount() const {
    return GetInitFightCardCountByCamp(eCamp::Player) + GetInitFightCardCountByCamp(eCamp::Enemy);
}

std::vector<int> SinglePvpDataBord::GetTurnDeadCard(eCamp camp, int turn) const {
    const auto& dead = TurnOf(camp, turn).dead_cards();
    return {dead.begin(), dead.end()};
}

SinglePvpDataBord::Pairs SinglePvpDataBord::GetTurnFightCard(eCamp camp, int turn) const {
    Pairs pairs;
    for (const auto& line : TurnOf(camp, turn).line()) {
        const auto cardAt = [&](int i) { return i < line.position_size() ? line.position(i).card_id() : 0; };
        if (IsArenaLane(line.index())) pairs[line.index()] = {cardAt(0), cardAt(1)};
    }
    return pairs;
}

SinglePvpDataBord::ByLane<int> SinglePvpDataBord::GetCurrTurnFightCardHp(eCamp camp, int turn) const {
    // A lane that the turn doesn't list stays 0, just like a fighter with no health left.
    ByLane<int> health{};
    for (const auto& line : TurnOf(camp, turn).line())
        if (IsArenaLane(line.index()) && line.position_size() > 0) health[line.index()] = line.position(0).hp();
    return health;
}

// Compares each lane with the turn before, by table id. If a lane held 11 and 12, 11 died, and it
// now holds 12 and 13, then 12 stood there already and 13 is the card that joins. Turn 0 has
// nothing before it and gives zeros.
SinglePvpDataBord::ByLane<int> SinglePvpDataBord::GetChangeCard(eCamp camp, int turn) const {
    ByLane<int> joining{};
    if (turn <= 0) return joining;
    const Pairs before = GetTurnFightCard(camp, turn - 1);
    const std::vector<int> dead = GetTurnDeadCard(camp, turn - 1);
    for (const auto& [lane, pair] : GetTurnFightCard(camp, turn))
        for (const int cardId : pair) {
            const bool stoodThere = before.contains(lane) && std::ranges::count(before.at(lane), cardId) > 0;
            if (!stoodThere && std::ranges::count(dead, cardId) == 0) joining[lane] = cardId;
        }
    return joining;
}

const pb::MsgSFightTurnFormation& SinglePvpDataBord::TurnOf(eCamp camp, int turn) const {
    // Without a message TurnCount is 0, so the test also guards Balance. The default instance
    // lives as long as the program, which lets both cases return a reference.
    const auto& record = turn >= 0 && turn < TurnCount() ? Balance->turn(turn) : pb::MsgSFightTurn::default_instance();
    return camp == eCamp::Player ? record.atker() : record.defer();
}

} // namespace game

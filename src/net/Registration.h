#pragma once
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "framework/base/Singleton.h"

namespace game {

/// The order in which the dispatchers register. A new one has no place here and registers after these.
enum class DispatcherOrder {
    Login,
    Model,
    ActivityBoss,
    Activity,
    ActivityGrow,
    ActivityLimitGift,
    ActivityResourceGive,
    ActivitySandTable,
    ActivityShop,
    ActivityTask,
    ActivityTrial,
    AssistFight,
    Backpack,
    Card,
    Chat,
    DailyMission,
    Dormitory,
    EventMission,
    ExploreEvent,
    ExpMission,
    Fight,
    FightRole,
    FloatIsland,
    Fort,
    Friend,
    Group,
    Guild,
    HandBook,
    HideMission,
    History,
    LineDungeon,
    Mail,
    Marquee,
    Marze,
    MonthSign,
    NewPlayerBook,
    PayExtract,
    Player,
    PlayerGuide,
    PrivateLetter,
    Rank,
    Recharge,
    SandTable,
    SevenDay,
    ShoppingMall,
    Shop,
    SinglePvp,
    Story,
    System,
    Talent,
    Task,
    WeeklyCard,
    WorldBoss,
    ActivitySevenDay,
    GrainPrint,
    ActivityTrial2,
};

/// The dispatchers that take part in NetworkManager::ResetDispatcher. Most live on higher floors, so each joins by
/// itself; see Dispatcher::Join.
class Registration final : public Singleton<Registration> {
public:
    /// Throws when the place is taken.
    void Join(DispatcherOrder place, Action regist) {
        if (!joined_.try_emplace(place, std::move(regist)).second)
            throw std::logic_error("two dispatchers join at place " + std::to_string(static_cast<int>(place)));
    }
    void Join(Action regist) { later_.push_back(std::move(regist)); }
    void Run() const {
        for (const auto& [place, regist] : joined_) regist();
        for (const auto& regist : later_) regist();
    }

private:
    std::map<DispatcherOrder, Action> joined_;
    std::vector<Action> later_;
};

} // namespace game

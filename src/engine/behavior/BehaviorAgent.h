#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/behavior/BehaviorTree.h"
#include "engine/files/Files.h"

namespace engine {

/// Something that decides by a behaviour tree, such as an enemy that chooses its skills. Derive from it, and offer the
/// operations that trees may call. They take whole numbers and return nothing, a bool, a number or an enumeration:
///
///     class Monster final : public BehaviorAgent {
///     public:
///         Monster() {
///             Offer("CheckTurn", &Monster::CheckTurn);
///             Offer("SelectSkill", &Monster::SelectSkill);
///         }
///     };
///     Monster monster;
///     if (monster.LoadTree("Monst")) monster.Execute();
class BehaviorAgent {
public:
    BehaviorAgent() = default;
    virtual ~BehaviorAgent() = default;
    BehaviorAgent(const BehaviorAgent&) = delete;
    BehaviorAgent& operator=(const BehaviorAgent&) = delete;

    /// Takes "<name>.xml" of the folder in place of the tree it has. False, with one line in the log, when there is
    /// none or it is faulty; then the agent has no tree.
    bool LoadTree(std::string_view name, const files::Path& folder = files::Persistent("Assets/BehaviorTree"));

    /// Runs the tree once, from its root to its end, and remembers nothing of it. Tells whether the tree succeeded;
    /// without a tree nothing happens. An operation that throws ends the run and is logged.
    bool Execute();

protected:
    template <class Agent, class Result, class... Args>
    void Offer(std::string name, Result (Agent::*method)(Args...)) {
        OfferCall<Result, Args...>(std::move(name), static_cast<Agent*>(this), method);
    }
    template <class Agent, class Result, class... Args>
    void Offer(std::string name, Result (Agent::*method)(Args...) const) {
        OfferCall<Result, Args...>(std::move(name), static_cast<const Agent*>(this), method);
    }

private:
    template <class Result, class... Args, class Agent, class Method>
    void OfferCall(std::string name, Agent* self, Method method) {
        static_assert((std::is_same_v<Args, int> && ...), "trees know only whole numbers");
        BehaviorOperation operation{.arguments = sizeof...(Args), .call = {}, .names = {}};
        operation.call = [self, method](const std::vector<int>& arguments) {
            return [&]<size_t... I>(std::index_sequence<I...>) {
                if constexpr (std::is_void_v<Result>)
                    return (self->*method)(arguments[I]...), 1;
                else
                    return static_cast<int>((self->*method)(arguments[I]...));
            }(std::index_sequence_for<Args...>());
        };
        if constexpr (requires { EnumNames(Result{}); })
            for (const auto& [value, meaning] : EnumNames(Result{}))
                operation.names.emplace(value, static_cast<int>(meaning));
        operations_.insert_or_assign(std::move(name), std::move(operation));
    }

    BehaviorOperations operations_;
    std::string treeName_;
    std::shared_ptr<const BehaviorStep> tree_;
};

} // namespace engine

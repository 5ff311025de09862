#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string_view>
#include <vector>

#include "framework/base/MonoSingleton.h"
#include "framework/objects/AnyNode.h"
#include "ui/kit/Scope.h"

namespace game {

using EventNames = std::vector<std::string_view>;

/// Shows a red point while `isDue` returns true. Calls `isDue` at once, after each reconnect and after each of these
/// events, on either bus, until the scope ends.
///
///     WatchRedPoint(WhileOpen(), Img_MailRed, HasUnreadMail, {SharedEventMsg::MailChangeUI});
void WatchRedPoint(Scope& scope, AnyNode point, std::function<bool()> isDue, const EventNames& events);

/// Runs the action that refreshes a red point after a reconnect, and whenever one of its events is posted.
class RedPointManger final : public MonoSingleton<RedPointManger> {
public:
    /// Replaces what the node had. The action does not run yet, and no more once the node is destroyed.
    void Put(AnyNode point, Action refresh, const EventNames& events);
    /// Runs the action of the node, if it has one.
    void InitUI(AnyNode point);
    void Release(AnyNode point);

private:
    struct RedPoint {
        Ref<Node> node;
        Action refresh;
        Scope handlers;
    };

    /// The red points, by the ids of their nodes.
    std::map<std::int64_t, std::shared_ptr<RedPoint>> redPoints_;
};

} // namespace game

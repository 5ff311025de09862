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

/// Shows a red point while `isDue` returns true. Calls `isDue` at once, and whenever RedPointManger refreshes its
/// points, until the scope ends.
///
///     WatchRedPoint(WhileOpen(), Img_MailRed, HasUnreadMail);
void WatchRedPoint(Scope& scope, AnyNode point, std::function<bool()> isDue, const EventNames& events = {});

/// Refreshes the red points. Nearly all of them stand for what the server tells, so all actions run in each frame in
/// which it has told something. The heart-beat sees to those that depend on the clock. While a new connection brings
/// the records, none runs.
class RedPointManger final : public MonoSingleton<RedPointManger> {
public:
    /// Replaces what the node had. The action does not run yet, and no more once the node is destroyed. It also runs
    /// after each of these events of the scene: name those that tell what the player has changed without the server.
    void Put(AnyNode point, Action refresh, const EventNames& events = {});
    /// Runs the action of the node, if it has one.
    void InitUI(AnyNode point);
    void Release(AnyNode point);

private:
    struct RedPoint {
        Ref<Node> node;
        Action refresh;
        Scope handlers;
    };

    void OnFrame() override;

    /// The red points, by the ids of their nodes.
    std::map<std::int64_t, std::shared_ptr<RedPoint>> redPoints_;
    /// How much the server had told when the actions ran last.
    std::uint32_t heard_ = 0;
};

} // namespace game

/*
 * Keeps an action for each red point and runs them all when the network client's count of what it
 * received has changed. WatchRedPoint registers a point, runs it at once and releases it when the
 * scope ends.
 */
#include "common/widgets/RedPointManger.h"

#include "net/login/LoginDataManager.h"

namespace game {

ENGINE_COMPONENT(RedPointManger);

void WatchRedPoint(Scope& scope, AnyNode point, std::function<bool()> isDue, const EventNames& events) {
    const Ref<RedPointManger> points = RedPointManger::Instance();
    const Ref<Node> node = point;
    points->Put(node, [node, isDue = std::move(isDue)] { node->SetActive(isDue()); }, events);
    points->InitUI(node);
    scope.AtEnd([points, node] {
        if (points) points->Release(node);
    });
}

void RedPointManger::Put(AnyNode point, Action refresh, const EventNames& events) {
    if (!point) return;
    // Replacing the entry drops the map's hold on the old one, whose handlers belong to it.
    const auto entry = redPoints_[point->Id()] = std::make_shared<RedPoint>(point, std::move(refresh));
    for (const auto event : events) entry->handlers.Listen(event, [this, node = entry->node] { InitUI(node); });
}

void RedPointManger::InitUI(AnyNode point) {
    const auto found = point ? redPoints_.find(point->Id()) : redPoints_.end();
    if (found == redPoints_.end()) return;
    const auto entry = found->second; // the action may release its own point
    entry->refresh();
}

void RedPointManger::Release(AnyNode point) {
    if (point) redPoints_.erase(point->Id());
}

void RedPointManger::OnFrame() {
    const auto heard = NetworkManager::Instance().Client().Rec();
    // While asking isn't allowed, heard_ stays as it was, so news from that time still triggers a
    // run afterwards.
    if (heard == heard_ || !LoginDataManager::Instance().MayAsk()) return;
    heard_ = heard;
    std::erase_if(redPoints_, [](const auto& entry) { return !entry.second->node; });
    // An action may put, release or destroy points, so each step looks anew for the next one.
    for (auto next = redPoints_.begin(); next != redPoints_.end();) {
        const auto [id, entry] = *next;
        Fenced("red point", [&] { InitUI(entry->node); });
        // Searching by id works even if the action erased this entry: after 7 comes the next
        // greater id still present.
        next = redPoints_.upper_bound(id);
    }
}

} // namespace game

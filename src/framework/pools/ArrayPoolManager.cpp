/*
 * Keeps returned arrays in one queue for each shape: Put appends, Take removes from the front, and
 * a null from Take makes Get allocate a new array.
 */
#include "framework/pools/ArrayPoolManager.h"

namespace game {

ArrayPoolManager::Storage ArrayPoolManager::Store::Take(const Shape& shape) {
    const std::lock_guard lock(mutex_);
    auto& queue = waiting_[shape];
    if (queue.empty()) return nullptr;
    auto oldest = std::move(queue.front());
    queue.pop_front();
    return oldest;
}

void ArrayPoolManager::Store::Put(const Shape& shape, Storage storage) {
    const std::lock_guard lock(mutex_);
    waiting_[shape].push_back(std::move(storage));
}

} // namespace game

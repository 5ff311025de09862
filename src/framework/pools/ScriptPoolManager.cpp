/*
 * Sorts released objects into pools by their dynamic class, the same key that Get looks up with
 * typeid(T). Add pushes at the back and Take pops there, which makes the newest come out first.
 */
#include "framework/pools/ScriptPoolManager.h"

#include <fmt/format.h>

#include "engine/base/Text.h"

namespace game {

bool ScriptPoolManager::Add(std::shared_ptr<IScript> obj) {
    if (!obj || !obj->Enable()) return false;
    IScript& script = *obj;
    // Runs before the lock is taken. Release may give other objects back through Add, and locking
    // the same std::mutex twice in one thread would hang.
    script.Release();
    if (script.Enable()) return false;

    const std::lock_guard lock(mutex_);
    auto& pool = pools_[typeid(script)];
    if (pool.name.empty()) pool.name = PlainName(typeid(script));
    pool.waiting.push_back(std::move(obj));
    return true;
}

std::string ScriptPoolManager::ToString() const {
    const std::lock_guard lock(mutex_);
    std::string text = "ScriptPoolManager Info: \n";
    for (const auto& [type, pool] : pools_) text += fmt::format("{} => {}\n", pool.name, pool.waiting.size());
    return text;
}

std::shared_ptr<IScript> ScriptPoolManager::Take(const std::type_info& type) {
    const std::lock_guard lock(mutex_);
    Pool* pool = pools_.Find(type);
    if (!pool || pool->waiting.empty()) return nullptr;
    auto newest = std::move(pool->waiting.back());
    pool->waiting.pop_back();
    return newest;
}

} // namespace game

/*
 * Loads a behaviour tree from a file and runs it. LoadTree binds the XML to operations_ as they
 * are at that moment, so whatever a tree calls must be offered before it is loaded. Execute then
 * only runs the finished steps.
 */
#include "engine/behavior/BehaviorAgent.h"

#include "engine/base/Log.h"

namespace engine {
namespace {

constexpr std::int64_t kLargestFile = 1 << 20;

std::string ReadFile(std::string_view name, const files::Path& folder) {
    // LoadTree catches this, so a bad name ends as a line in the log and a false.
    if (!files::IsPlainName(name)) throw std::invalid_argument("this is no plain name");
    return files::Read(folder / fmt::format("{}.xml", name), kLargestFile);
}

} // namespace

bool BehaviorAgent::LoadTree(std::string_view name, const files::Path& folder) {
    tree_.reset();
    treeName_ = name;
    try {
        tree_ = std::make_shared<const BehaviorStep>(ReadBehaviorTree(ReadFile(name, folder), operations_));
    } catch (const std::exception& error) {
        log::Error("behaviour tree {}: {}", name, error.what());
    }
    return tree_ != nullptr;
}

bool BehaviorAgent::Execute() {
    // Held, since an operation may load another tree.
    const auto tree = tree_;
    // Stays false when an operation throws, since the assignment below is then never reached.
    bool succeeded = false;
    if (tree) Fenced("behaviour tree " + treeName_, [&] { succeeded = (*tree)() != 0; });
    return succeeded;
}

} // namespace engine

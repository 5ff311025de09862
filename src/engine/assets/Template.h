#pragma once
#include "engine/assets/Asset.h"
#include "engine/scene/Node.h"

namespace engine {

/// A tree of objects to make copies of: a page, a list row, an effect. Read once from the object JSON (see
/// ObjectReader.h) into a pattern that never wakes; from then on an instance costs no more than a clone.
class Template final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Template;

    /// Takes over a tree made within Life::Patterns.
    explicit Template(Ref<Node> pattern) : pattern_(pattern) {}
    ~Template() override { Destroy(pattern_); }

    /// A copy, last child of the parent or a root of the scene. It wakes in this call.
    Ref<Node> Instantiate(Ref<Node> parent = {}) const { return Clone(pattern_, parent); }
    const Ref<Node>& Pattern() const { return pattern_; }

private:
    Ref<Node> pattern_;
};

} // namespace engine

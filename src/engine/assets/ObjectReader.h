#pragma once
#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace engine {

/// Builds nodes from the object JSON of templates and scenes:
///
///     {
///         "name": "Txt_Count", "active": true, "layer": "UI",
///         "rect": {"min": [0, 1], "max": [1, 1], "pivot": [0.5, 1], "delta": [0, 96], "at": [0, -32]},
///         "pos": [0, 0, 5], "rot": 90, "scale": 1,
///         "components": [{"type": "Text", "text": "12", "size": 32}],
///         "children": [...]
///     }
///
/// Everything may be left out. "rect" hangs the node in its parent: anchors, pivot, size delta and anchored position.
/// "pos" is the place relative to the parent's pivot, for things of scenes; where both are there, "at" decides x and y.
/// "rot" takes degrees around z, or three. Components take the values that their class describes; an asset is written
/// "bundle:name" or "name", a node or a component on it "ref:path", with the path from the top down, or from the node
/// of the component when it begins with "./".
///
/// What can't be read is logged, one line each with its place, and left out; the rest counts.
class ObjectReader {
public:
    using FindAsset = std::function<std::shared_ptr<Asset>(AssetKind, std::string_view name)>;
    /// `source` begins the log lines, and names the top node when it has no name of its own.
    ObjectReader(std::string source, FindAsset findAsset)
        : source_(std::move(source)), findAsset_(std::move(findAsset)) {}

    /// Makes the nodes, as a root or below `top`, where paths then begin. Values are set at the end, when all that they
    /// refer to is there.
    Ref<Node> Build(const Json& json, Ref<Node> top = {});

private:
    struct Pending {
        Ref<Component> component;
        const Json* values;
        std::string place;
    };
    Ref<Node> BuildNode(const Json& json, Ref<Node> parent, const std::string& above);
    void AddComponent(const Json& json, Node& node, const std::string& place);
    void SetValues(const Pending& pending, const ValueContext& context);
    /// Runs the step and logs what it throws.
    template <class Step>
    void Try(const std::string& place, std::string_view what, Step&& step);

    std::string source_;
    FindAsset findAsset_;
    std::vector<Pending> pending_;
};

} // namespace engine

#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/motion/KeyLine.h"

namespace engine {

class ComponentType;

/// A movement made beforehand: values that run along curves, the pose of a skeleton, and events that call operations by
/// name. ClipPlayer and Animator play it. It is written by hand, as JSON:
///
///     {
///       "length": 0.5, "loop": false,
///       "skeleton": "attack",
///       "curves": [
///         {"path": "Tran_Bar", "value": "at", "keys": [[0, [-200, 0]], [0.5, [0, 0], "outCubic"]]},
///         {"path": "Tran_Bar/Img_Icon", "value": "Image.color.a", "keys": [[0, 0], [0.2, 1]]}
///       ],
///       "events": [[0.3, "Atk"], [0.5, "JumpEnd", 1]]
///     }
///
/// Without "length" it ends with its last key or event; what comes later than its length happens at its end.
///
/// "skeleton": the animation that the skeleton on the node, or the first one below it, shows meanwhile.
///
/// Curves: "path" leads from the node that plays the clip to the one that moves; without it that is the same. A value
/// is one of the node (pos, rot, scale, at, delta and active, as in templates) or one that a component describes, with
/// the name of its class before it. A last ".x", ".y", ".z", ".w", ".r", ".g", ".b" or ".a" picks one of its numbers,
/// and leaves the others as they are. Keys are those of KeyLine.
///
/// Events: [time, operation, number] calls the operation of that name on all components of the node that plays the clip
/// and have described one (Fields::AddCall). The number may be left out. Operations that nobody knows are ignored.
class AnimationClip final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Clip;

    struct Event {
        float time = 0;
        std::string call;
        float number = 0;
    };

    struct Curve {
        std::string path;
        /// The type of the component whose field moves. Null moves the node itself.
        const ComponentType* component = nullptr;
        std::function<void(const Object&, std::span<float>)> get;
        std::function<void(Object&, std::span<const float>)> set;
        /// The numbers of the field that move.
        size_t first = 0, count = 1;
        KeyLine<Vec4> line;
    };

    float length = 0;
    bool loop = false;
    std::string skeleton;
    std::vector<Curve> curves;
    /// The events, sorted by time.
    std::vector<Event> events;
};

/// Throws what is wrong with it.
std::shared_ptr<AnimationClip> ReadClip(const Json& json);

} // namespace engine

#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/KeyLine.h"
#include "engine/skeleton/Affine.h"

namespace engine {

/// A figure of pieces: bones, the pictures that hang on them, skins and animations. Many figures share one.
///
/// It is written by hand, as JSON. Lengths are canvas units (pixels of the pictures), y up, counted from where the
/// figure stands; angles are degrees against the clock, times seconds.
///
///     {
///       "size": [240, 360],
///       "bones": [                                        a bone stands below its parent
///         {"name": "Hip", "at": [0, 130]},
///         {"name": "Body", "parent": "Hip", "at": [0, 20], "rot": 5, "scale": [1, 1]}
///       ],
///       "slots": [                                        in the order of drawing, the lowest first
///         {"name": "Body", "bone": "Body", "picture": "figures_body"},
///         {"name": "Head", "bone": "Head", "picture": "figures_head", "at": [0, 30], "rot": 0, "scale": 1,
///          "color": "#ffffff", "box": [[-30, 0], [30, 0], [30, 70], [-30, 70]]}
///       ],
///       "skins": {
///         "red": {"Head": "figures_helmet", "Body": {"color": "#c04040"}}
///       },
///       "animations": {
///         "attack": {
///           "length": 0.8, "blend": 0.1,
///           "bones": {"Body": {"rot": [[0, 0], [0.3, -20], [0.8, 0]], "at": [[0, [0, 0]], [0.3, [40, 0], "linear"]]}},
///           "slots": {"Head": {"picture": [[0, "figures_head"], [0.3, ""]], "color": [[0, "#ffffff"]]}},
///           "events": [[0.3, "Hit"]]
///         }
///       }
///     }
///
/// Slots: the picture lies with its pivot on the bone, moved by "at", "rot" and "scale". "box", in units of the bone,
/// is where a finger hits it; without one it is the picture itself. A slot may have no picture.
///
/// Skins: what a slot shows in place of its own; what is not named stays as it is. A plain text is the picture, ""
/// shows nothing. A colour is enough to tell many figures apart that share pale pictures.
///
/// Animations: "at" is added to the place of rest of the bone, "rot" to its angle, "scale" multiplies. Keys are
/// [time, value, ease]; between keys without an ease the movement is smooth, see KeyLine. A picture of null is again
/// that of the slot or skin. "blend" is how long the figure takes to leave the pose in which the animation found it.
/// Without "length" it ends at its last key.
class SkeletonData final : public Asset {
public:
    static constexpr AssetKind kKind = AssetKind::Skeleton;

    struct Place {
        Vec2 at;
        float rot = 0;
        Vec2 scale{1, 1};
    };
    struct Bone {
        std::string name;
        int parent = -1;
        Place rest;
    };
    struct Piece {
        std::shared_ptr<const Sprite> picture;
        Affine place;
        Color color;
    };
    struct Slot {
        std::string name;
        int bone = 0;
        Piece piece;
        std::vector<Vec2> box;
    };
    struct Skin {
        std::string name;
        /// The pieces in the order of the slots.
        std::vector<Piece> pieces;
    };
    struct BoneLines {
        int bone = 0;
        KeyLine<Vec2> at, scale;
        KeyLine<float> rot;
    };
    struct PictureKey {
        float time = 0;
        /// The picture from here on. None stands for that of the slot or skin.
        std::optional<std::shared_ptr<const Sprite>> picture;
    };
    struct SlotLines {
        int slot = 0;
        KeyLine<Color> color;
        std::vector<PictureKey> pictures;
    };
    struct Event {
        float time = 0;
        std::string name;
    };
    struct Animation {
        std::string name;
        float length = 0, blend = 0;
        std::vector<BoneLines> bones;
        std::vector<SlotLines> slots;
        /// The events in the order of their times.
        std::vector<Event> events;
    };

    Vec2 size;
    std::vector<Bone> bones;
    std::vector<Slot> slots;
    std::vector<Skin> skins;
    std::vector<Animation> animations;

    /// -1 or null when there is none of that name.
    int FindBone(std::string_view name) const;
    int FindSlot(std::string_view name) const;
    const Skin* FindSkin(std::string_view name) const;
    const Animation* FindAnimation(std::string_view name) const;
};

} // namespace engine

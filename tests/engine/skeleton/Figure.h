/*
 * Gives the skeleton tests a figure without any files: ReadFigure sends JSON text through the
 * registered skeleton reader and answers its requests for pictures itself, and kDoll is the text
 * that most tests read. Errors of the reader pass through to the caller. In kDoll the events of
 * "wave" are listed out of order in time, while the tests expect them in order.
 */
#pragma once
#include "engine/assets/AssetReader.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {

/// Reads a skeleton whose pictures are plain white, 20 by 40 pixels; one named "missing" is missing.
inline std::shared_ptr<const SkeletonData> ReadFigure(std::string_view json) {
    // One texture serves the sprites of every figure, as it is made in the first call and kept.
    static const auto texture = std::make_shared<Texture>(Pixels(20, 40, kWhite));
    const AssetSource source{"doll", json, [](AssetKind, std::string_view name) -> std::shared_ptr<Asset> {
                                 if (name == "missing") return nullptr;
                                 return std::make_shared<Sprite>(texture);
                             }};
    auto asset = FindAssetReader(AssetKind::Skeleton)(source);
    // The source's name serves the warnings while reading, this one those that the finished
    // skeleton gives later.
    asset->SetName("doll");
    return std::dynamic_pointer_cast<const SkeletonData>(asset);
}

/// An arm on a shoulder that stands 100 above the ground.
inline constexpr std::string_view kDoll = R"({
    "size": [100, 200],
    "bones": [{"name": "Shoulder", "at": [0, 100]}, {"name": "Arm", "parent": "Shoulder", "at": [30, 0]}],
    "slots": [
        {"name": "Body", "bone": "Shoulder", "picture": "body"},
        {"name": "Arm", "bone": "Arm", "picture": "arm", "at": [0, -20], "box": [[-5, -40], [5, -40], [5, 0]]},
        {"name": "Mark", "bone": "Arm"}
    ],
    "skins": {"red": {"Body": {"color": "#ff0000"}, "Arm": ""}},
    "animations": {
        "idle": {"length": 1},
        "wave": {"length": 0.5, "bones": {"Arm": {"rot": [[0, 0], [0.5, 90, "linear"]], "at": [[0, [0, 10]]]}},
                 "events": [[0.5, "last"], [0, "first"], [0.2, "Hit"]]},
        "wink": {"length": 1, "slots": {"Body": {"picture": [[0, ""], [0.5, null]], "color": [[0, "#ffffff80"]]}}},
        "turn": {"length": 1, "blend": 0.5, "bones": {"Arm": {"rot": [[0, 40]]}}}
    }
})";

} // namespace engine

#pragma once
#include <memory>
#include <string>

#include "engine/draw/SpriteRenderer.h"
#include "engine/text/SceneText.h"
#include "tables/Protocol.h"
#include "ui/kit/Scope.h"

namespace game {

/// The dormitory, the guild hall and the house of the activities in the scene of the city: grey while they are locked,
/// with a red point while something waits inside. What the scene lacks is left out.
class CityBuildings final : public Component {
public:
    /// Finds them below its node. Their red points and locks are kept up to date from now on.
    void Init();
    /// Is called when the player comes back from where he may have changed something without the server.
    void RefreshRedPoints();
    void RefreshLocks();

private:
    struct Building {
        Ref<SpriteRenderer> picture;
        Ref<SceneText> lock;
        Ref<Node> redPoint;
    };

    /// Finds the parts of the building, and writes the caption on its sign.
    Building Find(const std::string& name, std::string caption) const;
    void ShowLock(const Building& building, pb::ModelType feature);
    void ShowOpen(const Building& building, bool open);

    Building dormitory_, guild_, activity_;
    Scope watched_;
    std::shared_ptr<const Material> plain_, grey_;
};

} // namespace game

#pragma once
#include "engine/ui/Text.h"
#include "framework/Namespace.h"

namespace game {

/// A text that has an outline. Code that shows texts grey recognises this class, and takes the outline away meanwhile.
class OutText final : public Text {
public:
    /// The material that it had before it was shown grey.
    const std::shared_ptr<const Material>& Mat() const { return mat_; }
    void SetMat(std::shared_ptr<const Material> mat) { mat_ = std::move(mat); }

private:
    std::shared_ptr<const Material> mat_;
};

} // namespace game

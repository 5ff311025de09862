#pragma once
#include "engine/ui/Layout.h"

namespace engine {

/// Lets a picture cover the whole parent, whatever its shape, without being distorted. While it does, anchors, position
/// and size of the node are its own; the pivot decides what is cut off.
class AspectFitter final : public LayoutPart {
public:
    bool CoversParent() const { return coversParent_; }
    void SetCoversParent(bool covers);
    /// Width by height. Unless set, it is that of the rectangle when covering begins.
    float Ratio() const { return ratio_; }
    void SetRatio(float ratio);

    void Place() override;
    static void Describe(Fields& fields);

private:
    float ratio_ = 0;
    bool coversParent_ = false;
};

} // namespace engine

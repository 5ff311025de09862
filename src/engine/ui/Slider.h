#pragma once
#include "engine/ui/Track.h"

namespace engine {

/// Sets or shows a value from 0 to 1: a volume, a zoom, a progress.
class Slider final : public Track {
public:
    Slider() : Track(false) {}

    /// Stretched over its parent from the start up to the value.
    Ref<Node> Fill() const { return fill_; }
    void SetFill(Ref<Node> fill);
    static void Describe(Fields& fields);

protected:
    void Show() override;

private:
    Ref<Node> fill_;
};

} // namespace engine

#pragma once
#include "engine/ui/Track.h"

namespace engine {

/// Shows by the place and the length of its handle which part of something is in view. A ScrollView that has it as one
/// of its bars keeps it up to date.
class ScrollBar final : public Track {
public:
    ScrollBar() : Track(true) {}

    /// The part that is in view; at most 1, which is all.
    float Size() const { return size_; }
    void SetSize(float size);
    static void Describe(Fields& fields);

protected:
    float HandleLength() const override { return size_; }

private:
    float size_ = 1;
};

} // namespace engine

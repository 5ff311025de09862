#pragma once
#include <vector>

#include "engine/draw/Pixels.h"

namespace pack {

/// The pictures of one bundle side by side on a few large ones, so that what is shown together is drawn together.
struct Atlas {
    /// Larger pictures get a texture of their own.
    static constexpr int kLargest = 1024;

    struct Place {
        size_t page = 0;
        int x = 0, y = 0;
    };
    /// Where each picture lies, in the order in which they were given.
    std::vector<Place> places;
    std::vector<engine::Pixels> pages;

    static Atlas Of(const std::vector<engine::Pixels>& pictures);
};

} // namespace pack

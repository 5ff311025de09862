#pragma once
#include "engine/ui/Layout.h"

namespace engine {

/// Makes its node as large as what is on it wants to be: the words of a text, the children of a layout group. The pivot
/// stays where it is.
class ContentFitter final : public LayoutPart {
public:
    bool FitsWidth() const { return fitsWidth_; }
    void SetFitsWidth(bool fits);
    bool FitsHeight() const { return fitsHeight_; }
    void SetFitsHeight(bool fits);

    void FitWidth() override;
    void FitHeight() override;
    static void Describe(Fields& fields);

private:
    bool fitsWidth_ = true, fitsHeight_ = true;
};

} // namespace engine

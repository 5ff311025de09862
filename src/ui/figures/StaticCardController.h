#pragma once
#include <string>
#include <string_view>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "ui/figures/TouchableFigure.h"

namespace game {

/// The still picture of a unit, "Static_<name>". It draws an expression over the body, or the body as a silhouette. It
/// answers touches and gazes only while it has a bubble.
///
/// The template needs only the image `CardStatic`. It may bring the image `CardHeadShow` for expressions and the zones
/// `Up`, `Middle` and `Down`; otherwise the expression covers the whole body and the zones are its thirds.
class StaticCardController final : public TouchableFigure, public PointerHandler {
public:
    /// Gets the drags on the picture.
    Ref<ScrollView> mScroll;

    /// Shows a body and an expression, both sprites of the bundle. A silhouette has no expression, and one that the
    /// bundle lacks is left out.
    void SetExpression(std::string_view bundle, std::string_view body, std::string_view expression,
                       bool silhouette = false);
    void InitCard(std::function<void(int part)> callback) { ClickCallback = std::move(callback); }
    /// Starts the wait for the next gaze anew, and ends the wait for the present phrase.
    void ResetTime() override;
    void Release() override;

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnWake() override;

private:
    bool Listens() const override { return static_cast<bool>(bg); }
    void Perform(const DialogueCSVDataInfo& phrase) override;
    void Express(std::string_view expression);
    /// The node of the template, or a new one that spans this part of the picture's height.
    Ref<Node> PartOfPicture(const char* name, float bottom, float top);

    Ref<Image> CardStatic, CardHeadShow;
};

} // namespace game

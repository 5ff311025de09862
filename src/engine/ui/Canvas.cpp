#include "engine/ui/Canvas.h"

#include "engine/ui/Graphic.h"

namespace engine {

ENGINE_COMPONENT(Canvas);
ENGINE_COMPONENT(RayCaster);
ENGINE_COMPONENT(FadeGroup);
ENGINE_COMPONENT(RectMask);

namespace {

/// Gives the screen's new size to all canvases, those of inactive nodes included.
class ScreenFollower final : public System {
public:
    ScreenFollower() {
        Screen::Get().resizing.Add([] {
            for (const auto& root : RootNodes())
                for (const auto& canvas : root->GetBelow<Canvas>()) canvas->SetSpace(canvas->GetSpace());
        });
    }
};

} // namespace

Ref<Canvas> Canvas::Of(const Node& node) { return node.GetInParents<Canvas>(); }

Ref<Canvas> Canvas::RootCanvas() {
    Ref<Canvas> root = *this;
    while (const auto parent = root->Owner().Parent()) {
        const auto above = Of(*parent);
        if (!above) break;
        root = above;
    }
    return root;
}

bool Canvas::FillsScreen() const {
    const auto parent = Owner().Parent();
    return space_ == Space::Screen && !(parent && Of(*parent));
}

void Canvas::Fit() {
    Engine::Get().Part<ScreenFollower>();
    if (FillsScreen())
        Owner().SetDrive(Node::Drive{Screen::Get().CanvasSize(), 1.0 / kUnitsPerWorld});
    else
        Owner().SetDrive({});
}

void Canvas::SetSpace(Space space) {
    space_ = space;
    Fit();
}

void Canvas::SetCamera(Ref<Camera> camera) { camera_ = camera; }
void Canvas::SetOverridesOrder(bool overrides) { overridesOrder_ = overrides; }

void Canvas::OnNodeChanged(Node& where, NodeChange change) {
    if (change == NodeChange::Hung || (change == NodeChange::Shown && &where == &Owner())) Fit();
}

void Canvas::Paint(Painter& painter) {
    for (const auto& graphic : Owner().GetBelow<Graphic>(Node::Which::Active)) graphic->Paint(painter);
}

std::span<const std::pair<std::string_view, Canvas::Space>> EnumNames(Canvas::Space) {
    static constexpr std::pair<std::string_view, Canvas::Space> kNames[] = {{"screen", Canvas::Space::Screen},
                                                                            {"world", Canvas::Space::World}};
    return kNames;
}

void Canvas::Describe(Fields& fields) {
    Renderable::Describe(fields);
    fields.Add<Canvas>("space", &Canvas::GetSpace, &Canvas::SetSpace)
        .Add<Canvas>("camera", &Canvas::GetCamera, &Canvas::SetCamera)
        .Add<Canvas>("overridesOrder", &Canvas::OverridesOrder, &Canvas::SetOverridesOrder);
}

void FadeGroup::SetAlpha(float alpha) {
    if (alpha_ == alpha) return;
    alpha_ = alpha;
    Owner().Tell(NodeChange::Looks);
}

void FadeGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<FadeGroup>("alpha", &FadeGroup::Alpha, &FadeGroup::SetAlpha)
        .Add<FadeGroup>("blocksHits", &FadeGroup::BlocksHits, &FadeGroup::SetBlocksHits);
}

} // namespace engine

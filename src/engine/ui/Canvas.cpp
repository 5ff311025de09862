#include "engine/ui/Canvas.h"

#include "engine/ui/CanvasContent.h"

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

Ref<Canvas> Canvas::RootCanvas() const {
    Ref<Canvas> root = const_cast<Canvas&>(*this);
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

void Canvas::SetOverridesOrder(bool overrides) {
    if (overridesOrder_ == overrides) return;
    overridesOrder_ = overrides;
    Owner().Tell(NodeChange::Shown);
}

bool Canvas::DrawnByAnother() const {
    const auto parent = Owner().Parent();
    return !overridesOrder_ && parent && Of(*parent);
}

bool Canvas::SeenBy(const Camera* camera) const {
    if (DrawnByAnother()) return false;
    const auto root = RootCanvas();
    if (root->camera_) return root->camera_.Get() == camera;
    return root->space_ == Space::World ? Renderable::SeenBy(camera) : !camera;
}

Projection Canvas::GetProjection() const {
    const auto root = RootCanvas();
    if (root->camera_) return root->camera_->GetProjection();
    if (root->space_ == Space::World) {
        const auto camera = Camera::Main();
        return camera ? camera->GetProjection() : Projection();
    }
    // Its rectangle covers the screen, wherever the node stands.
    const Rect rect = root->Owner().LocalRect();
    const Vec2 center = rect.Center();
    Projection projection;
    projection.fromWorld = Matrix::Of(-center.x, -center.y, 0, {}, {1, 1, 1}) * root->Owner().ToWorld().Inverse();
    projection.half = rect.Size() * 0.5f;
    projection.pixels = {{0, 0}, Screen::Get().Size()};
    projection.nearFar = {-1e6f, 1e6f};
    return projection;
}

const std::shared_ptr<const CanvasContent>& Canvas::Content() const {
    if (content_) return content_;
    // The canvas around must know this one, to tell it when groups and masks above change.
    const auto parent = Owner().Parent();
    if (auto around = parent ? Of(*parent) : Ref<Canvas>()) {
        while (around->DrawnByAnother()) around = Of(*around->Owner().Parent());
        around->Content();
    }
    return content_ = std::make_shared<const CanvasContent>(CanvasContent::Of(*this));
}

void Canvas::ForgetContent() {
    const auto content = std::exchange(content_, nullptr);
    if (!content) return;
    for (const auto& canvas : content->apart)
        if (canvas) canvas->ForgetContent();
}

std::vector<Ref<Graphic>> Canvas::Under(Vec2 screen) const {
    std::vector<Ref<Graphic>> hits;
    const Projection projection = GetProjection();
    const auto content = Content();
    for (auto item = content->items.rbegin(); item != content->items.rend(); ++item) {
        if (item->deaf || !item->graphic->TakesHits()) continue;
        const Node& node = item->graphic->Owner();
        const auto point = projection.OnPlane(node.ToWorld(), screen);
        if (point && node.LocalRect().Contains(*point) && content->InMask(item->mask, projection, screen))
            hits.push_back(item->graphic);
    }
    return hits;
}

std::optional<Vec2> ScreenToLocal(const Node& node, Vec2 screen, Ref<Camera> camera) {
    if (camera) return camera->GetProjection().OnPlane(node.ToWorld(), screen);
    const auto canvas = Canvas::Of(node);
    return canvas ? canvas->GetProjection().OnPlane(node.ToWorld(), screen) : std::nullopt;
}

void Canvas::OnNodeChanged(Node& where, NodeChange change) {
    if (change == NodeChange::Hung || (change == NodeChange::Shown && &where == &Owner())) Fit();
    if (change == NodeChange::Content || change == NodeChange::Placed || change == NodeChange::Sized) return;
    ForgetContent();
}

void Canvas::Paint(Painter& painter) {
    const auto content = Content();
    for (const auto& item : content->items) item.graphic->Paint(painter);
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

void FadeGroup::SetBlocksHits(bool blocks) {
    if (blocksHits_ == blocks) return;
    blocksHits_ = blocks;
    Owner().Tell(NodeChange::Looks);
}

void FadeGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<FadeGroup>("alpha", &FadeGroup::Alpha, &FadeGroup::SetAlpha)
        .Add<FadeGroup>("blocksHits", &FadeGroup::BlocksHits, &FadeGroup::SetBlocksHits);
}

} // namespace engine

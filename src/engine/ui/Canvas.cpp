/*
 * Gathers the graphics below a node, builds their meshes and quads when these are out of date, and
 * tests hits against the same gathered content. Content and quads are kept separately:
 * OnNodeChanged drops only the quads when something was placed, sized or given other looks, and
 * the content as well for other changes that concern this canvas. A nested canvas without an order
 * of its own leaves the building to the one around it. One with its own order keeps its own quads,
 * and hears through the content's apart list when groups or masks above it change.
 */
#include "engine/ui/Canvas.h"

#include "engine/scene/ActiveList.h"
#include "engine/ui/CanvasContent.h"

namespace engine {

ENGINE_COMPONENT(Canvas);
ENGINE_COMPONENT(RayCaster);
ENGINE_COMPONENT(FadeGroup);
ENGINE_COMPONENT(RectMask);

namespace {

/// What happens to all canvases.
class Canvases final : public System {
public:
    Canvases() {
        // Those of inactive nodes too.
        Screen::Get().resizing.Add([] {
            // Setting the space a canvas already has runs Fit again, which gives canvases that
            // fill the screen its new size.
            for (const auto& root : RootNodes())
                for (const auto& canvas : root->GetBelow<Canvas>()) canvas->SetSpace(canvas->GetSpace());
        });
        // A copy, since a mesh effect may do anything.
        Engine::Get().During(Phase::Meshes, [] {
            for (const auto& canvas : std::vector(ActiveList<Canvas>::All()))
                if (canvas) canvas->BuildMeshes();
        });
    }
};

} // namespace

Ref<Canvas> Canvas::Of(const Node& node) { return node.GetInParents<Canvas>(); }

Ref<Canvas> Canvas::Above() const {
    // Starts at the parent, so that the search can't find this canvas itself.
    const auto parent = Owner().Parent();
    return parent ? Of(*parent) : Ref<Canvas>();
}

Ref<Canvas> Canvas::RootCanvas() const {
    Ref<Canvas> root = const_cast<Canvas&>(*this);
    while (const auto above = root->Above()) root = above;
    return root;
}

void Canvas::OnEnabled() {
    shownSince_ = Engine::Get().RealTime();
    Renderable::OnEnabled();
    ActiveList<Canvas>::Add(*this);
}

void Canvas::OnDisabled() {
    Renderable::OnDisabled();
    ActiveList<Canvas>::Remove(*this);
}

bool Canvas::FillsScreen() const { return space_ == Space::Screen && !Above(); }

void Canvas::Fit() {
    Engine::Get().Part<Canvases>();
    // Depends on the place in the tree as well as on the space: a screen canvas hung into another
    // canvas loses its drive here, and gets it back when it is taken out.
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
    // Told as Shown on the own node, the one change there that ConcernsAnother lets through to the
    // canvas around, which must then move this one into or out of its apart list.
    Owner().Tell(NodeChange::Shown);
}

bool Canvas::DrawnByAnother() const { return !overridesOrder_ && Above(); }

bool Canvas::SeenBy(const Camera* camera) const {
    if (DrawnByAnother()) return false;
    // A disabled canvas also hides those below it that have a place of their own in the draw list.
    for (auto above = Above(); above; above = above->Above())
        if (!above->Enabled()) return false;
    // Camera and space of the outermost canvas decide, even for a nested one with its own order. A
    // null camera stands for the pass after all cameras, in which screen canvases without a camera
    // are seen.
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
    // Leads world points into the root's own space and then moves the middle of its rectangle to
    // the origin, since the projection reaches equally far to both sides. A rectangle from (0, 0)
    // to (800, 600) is moved by (-400, -300) and has a half size of (400, 300).
    projection.fromWorld = Matrix::Of(-center.x, -center.y, 0, {}, {1, 1, 1}) * root->Owner().ToWorld().Inverse();
    projection.half = rect.Size() * 0.5f;
    projection.pixels = {{0, 0}, Screen::Get().Size()};
    projection.nearFar = {-1e6f, 1e6f};
    return projection;
}

const std::shared_ptr<const CanvasContent>& Canvas::Content() const {
    if (content_) return content_;
    // The canvas around must know this one, to tell it when groups and masks above change.
    if (auto around = Above()) {
        while (around->DrawnByAnother()) around = around->Above();
        around->Content();
    }
    return content_ = std::make_shared<const CanvasContent>(CanvasContent::Of(*this));
}

void Canvas::ForgetContent() {
    // Must come before the content is given up, since ForgetQuads reads its masks and its apart
    // list.
    ForgetQuads();
    const auto content = std::exchange(content_, nullptr);
    if (!content) return;
    // Canvases apart inherit alpha, hits and masks from the nodes above them, so their content is
    // outdated together with this one.
    for (const auto& canvas : content->apart)
        if (canvas) canvas->ForgetContent();
}

void Canvas::ForgetQuads() {
    meshesKnown_ = quadsKnown_ = false;
    // Canvases apart depend on the placement of things here only through masks, whose corners are
    // part of their clips. Without a mask, their quads can stay.
    if (!content_ || content_->masks.empty()) return;
    for (const auto& canvas : content_->apart)
        if (canvas) canvas->ForgetQuads();
}

std::vector<Ref<Graphic>> Canvas::Under(Vec2 screen) const {
    std::vector<Ref<Graphic>> hits;
    const Projection projection = GetProjection();
    if (!projection.pixels.Contains(screen)) return hits; // beside the part of the screen that its camera fills
    const auto content = Content();
    // Runs backwards, since what is drawn last lies on top.
    for (auto item = content->items.rbegin(); item != content->items.rend(); ++item) {
        if (item->unhittable || !item->graphic->TakesHits()) continue;
        if (LiesOn(item->graphic->Owner(), projection, screen) && content->InMask(item->mask, projection, screen))
            hits.push_back(item->graphic);
    }
    return hits;
}

std::optional<Vec2> ScreenToLocal(const Node& node, Vec2 screen, Ref<Camera> camera) {
    // A given camera takes precedence over the canvas of the node. Without either, there is no
    // projection and so no point.
    if (camera) return camera->GetProjection().OnPlane(node.ToWorld(), screen);
    const auto canvas = Canvas::Of(node);
    return canvas ? canvas->GetProjection().OnPlane(node.ToWorld(), screen) : std::nullopt;
}

bool Canvas::ConcernsAnother(const Node& where, NodeChange change) const {
    if (!content_ || content_->apart.empty()) return false;
    // Climbs from the changed node to this canvas. Meeting a canvas apart on the way means that
    // the change lies inside that one and leaves the content here as it is. Shown on the very node
    // of that canvas is the exception, since it can decide whether the canvas still is apart.
    for (const Node* node = &where; node && node != &Owner(); node = node->Parent().Get())
        for (const auto& canvas : content_->apart)
            if (canvas && &canvas->Owner() == node) return node != &where || change != NodeChange::Shown;
    return false;
}

void Canvas::OnNodeChanged(Node& where, NodeChange change) {
    // Hanging a node elsewhere can put another canvas above this one or take it away, which
    // changes whether it fills the screen. This comes before the early return, so it happens even
    // when the content needs no change.
    if (change == NodeChange::Hung || (change == NodeChange::Shown && &where == &Owner())) Fit();
    if (change == NodeChange::Content || ConcernsAnother(where, change)) return;
    const bool sameThings = change == NodeChange::Placed || change == NodeChange::Sized || change == NodeChange::Looks;
    if (sameThings)
        ForgetQuads();
    else
        ForgetContent();
}

void Canvas::BuildMeshes() {
    // The canvas that draws this one has the same graphics among its items and builds their
    // meshes.
    if (meshesKnown_ || DrawnByAnother()) return;
    // First, since a mesh effect may move things and so ask for another round.
    meshesKnown_ = true;
    const auto content = Content();
    for (const auto& item : content->items)
        if (item.graphic) item.graphic->GetMesh();
}

const Quads* Canvas::KeptQuads() {
    if (quadsKnown_) return &quads_;
    // Quads are kept relative to the node of the canvas, so the clips below are brought into the
    // same space.
    const Matrix fromWorld = Owner().ToWorld().Inverse();
    quads_.Begin(fromWorld, GetProjection());
    if (fromWorld == Matrix::kNone) return &quads_; // scaled to nothing: built when there is something to see
    quadsKnown_ = true;
    const auto content = Content();
    const std::vector<Clip> clips = content->Clips(fromWorld);
    for (const auto& item : content->items) {
        if (!item.graphic || item.alpha == 0) continue;
        // Points into the finished list of clips, which doesn't grow during the loop, so the
        // address holds while the item is painted.
        const Clip* clip = item.mask < 0 ? nullptr : &clips[static_cast<size_t>(item.mask)];
        quads_.SetAround({item.alpha, item.graphic->DrawnGrey(), clip});
        Fenced("drawing", [&] { item.graphic->Paint(quads_); });
    }
    return &quads_;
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

std::optional<Clip> MasksAbove(const Node& node) {
    std::optional<Clip> clip;
    // Begins above the node, so a mask on the node itself doesn't cut it. The result stays absent
    // without an enabled mask, which differs from a clip that has been given corners.
    for (auto above = node.Parent(); above; above = above->Parent()) {
        const auto mask = above->Get<RectMask>();
        if (!mask || !mask->Enabled()) continue;
        if (!clip) clip.emplace();
        clip->Add(above->WorldCorners());
    }
    return clip;
}

void FadeGroup::SetAlpha(float alpha) {
    if (alpha_ == alpha) return;
    alpha_ = alpha;
    // Alpha is stored in each item of the content, so a canvas answers this change by gathering
    // anew, not just by painting again. Equal values return early to spare that.
    Owner().Tell(NodeChange::Around);
}

void FadeGroup::SetBlocksHits(bool blocks) {
    if (blocksHits_ == blocks) return;
    blocksHits_ = blocks;
    Owner().Tell(NodeChange::Around);
}

void FadeGroup::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<FadeGroup>("alpha", &FadeGroup::Alpha, &FadeGroup::SetAlpha)
        .Add<FadeGroup>("blocksHits", &FadeGroup::BlocksHits, &FadeGroup::SetBlocksHits);
}

} // namespace engine

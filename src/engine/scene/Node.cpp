/*
 * Carries the scene tree: hangs, orders and finds nodes, attaches components and works out where
 * each node sits. A place is stored relative to an anchor point in the rectangle of the parent,
 * and the world matrix is made from it on demand and kept until something changes. Setters of
 * place and size store the value, then go through Changed, which drops the kept matrices, tells
 * the watchers and lets stretched children follow. Ownership and waking belong to Life, whose
 * Settle is called once the tree is in order, because the hooks it runs may change the tree again.
 */
#include "engine/scene/Node.h"

#include "engine/scene/Life.h"

namespace engine {

Node::Node(std::string name) : name_(std::move(name)) {}
Node::~Node() = default;

Ref<Node> Node::Create(std::string name, Ref<Node> parent) {
    auto& life = Life::Get();
    Node* node = life.Adopt(std::unique_ptr<Node>(new Node(std::move(name))), parent.Get());
    if (parent) {
        // Taken over once, at creation; hanging the node elsewhere later leaves its layer alone.
        node->layer_ = parent->layer_;
        parent->Tell(NodeChange::Ordered);
    }
    // There are no components yet, but this sets activeInTree_, without which a component added
    // next would not wake.
    life.Settle(*node);
    return node;
}

void Node::SetName(std::string name) { name_ = std::move(name); }

// --- Tree -----------------------------------------------------------------------------------------------------------

Ref<Node> Node::Root() {
    Node* node = this;
    while (node->parent_) node = node->parent_;
    return node;
}

Ref<Node> Node::Child(int index) const {
    if (index < 0 || index >= ChildCount()) return {};
    return *children_[static_cast<size_t>(index)];
}

std::vector<Ref<Node>> Node::Children() const {
    std::vector<Ref<Node>> all;
    all.reserve(children_.size());
    for (const auto& child : children_) all.emplace_back(*child);
    return all;
}

// A node is not below itself, so callers who mean that too have to test it.
bool Node::IsBelow(const Node& ancestor) const {
    for (const Node* node = parent_; node; node = node->parent_)
        if (node == &ancestor) return true;
    return false;
}

void Node::SetParent(Ref<Node> parent, Keep keep) {
    if (parent.Get() == parent_) return;
    // A ring of parents would make every walk up the tree, such as Root, go on forever.
    if (parent && (parent == Ref<Node>(*this) || parent->IsBelow(*this))) {
        log::Warning("{} can't hang below itself", name_);
        return;
    }
    if (leaving_) return;
    // Read while the old parent still counts; after Adopt it would come out relative to the new
    // one.
    const Matrix world = keep == Keep::World ? ToWorld() : Matrix();
    auto& life = Life::Get();
    const Ref<Node> before = Parent();
    auto storage = life.TakeOut(*this);
    if (!storage) return; // a node above is being destroyed and took it along
    life.Adopt(std::move(storage), parent.Get());
    if (keep == Keep::World) FitWorld(world);
    // FitWorld writes the fields directly, and without it the parent still differs, so the kept
    // matrices are stale either way.
    ForgetWorld();
    // The moved nodes hear of it first, then the old parent and those above it, then the new line
    // upwards.
    TellBelow(*this, NodeChange::Hung);
    if (before) before->Tell(NodeChange::Ordered);
    Tell(NodeChange::Ordered);
    // A stretched node takes its size from its parent, so the new one may have changed it.
    FollowSize();
    life.Settle(*this);
}

// Gives the length of the list when the node is not in it, which SetSiblingIndex recognises as
// beyond the last.
int Node::SiblingIndex() const {
    const auto& siblings = Life::Get().SiblingsOf(const_cast<Node&>(*this));
    return static_cast<int>(std::ranges::find(siblings, this, &std::unique_ptr<Node>::get) - siblings.begin());
}

void Node::SetSiblingIndex(int index) {
    auto& siblings = Life::Get().SiblingsOf(*this);
    const int last = static_cast<int>(siblings.size()) - 1;
    const int from = SiblingIndex(), to = std::clamp(index, 0, std::max(last, 0));
    if (from == to || from > last) return;
    const auto begin = siblings.begin();
    // Rotating moves one node and keeps the order of the others. Of A B C D, moving 0 to 2 gives B
    // C A D, and moving 3 to 1 gives A D B C.
    if (from < to)
        std::rotate(begin + from, begin + from + 1, begin + to + 1);
    else
        std::rotate(begin + to, begin + from, begin + from + 1);
    Tell(NodeChange::Ordered);
}

// The size is one past the end; SetSiblingIndex clamps it to the last place.
void Node::SetLastSibling() { SetSiblingIndex(static_cast<int>(Life::Get().SiblingsOf(*this).size())); }

// --- Finding --------------------------------------------------------------------------------------------------------

Ref<Node> Node::Find(std::string_view path) const {
    // An empty path gives the node itself. Each step takes the first child of that name and never
    // goes back: if two children are called A and only the second has a B, "A/B" finds nothing.
    const Node* node = this;
    while (!path.empty()) {
        const auto slash = path.find('/');
        const auto name = path.substr(0, slash);
        const auto found =
            std::ranges::find_if(node->children_, [name](const auto& child) { return child->name_ == name; });
        if (found == node->children_.end()) return {};
        node = found->get();
        path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    }
    return const_cast<Node*>(node);
}

Ref<Node> Node::FindBelow(std::string_view name) const {
    // All direct children are tried before any is searched deeper. After that the first child's
    // whole subtree comes before the second's, so the result is not always the nearest one.
    for (const auto& child : children_)
        if (child->name_ == name) return *child;
    for (const auto& child : children_)
        if (auto found = child->FindBelow(name)) return found;
    return {};
}

std::string Node::Path() const { return parent_ ? parent_->Path() + "/" + name_ : name_; }

namespace {

/// Names may repeat, so it goes on until it finds a way on which all are active.
Ref<Node> FindActivePath(const std::vector<Ref<Node>>& among, std::string_view path) {
    // Without a slash the npos serves as a length that takes in the whole rest, so the last name
    // needs no case of its own.
    const auto slash = path.find('/');
    for (const auto& node : among) {
        if (!node->Active() || node->Name() != path.substr(0, slash)) continue;
        if (slash == std::string_view::npos) return node;
        if (const auto found = FindActivePath(node->Children(), path.substr(slash + 1))) return found;
    }
    return {};
}

} // namespace

Ref<Node> FindActive(std::string_view nameOrPath) {
    const auto roots = RootNodes();
    // "/A" is only looked for among the roots, and "A/B" starts at them too, while a plain "A" may
    // be at any depth.
    if (nameOrPath.starts_with('/')) return FindActivePath(roots, nameOrPath.substr(1));
    if (nameOrPath.find('/') != std::string_view::npos) return FindActivePath(roots, nameOrPath);
    Ref<Node> found;
    for (const auto& root : roots) {
        root->Visit([&](Node& node) {
            // Testing found here keeps the first match even if further nodes are visited.
            if (found || !node.Active()) return false;
            if (node.Name() == nameOrPath) found = node;
            return !found;
        });
        if (found) break;
    }
    return found;
}

// --- Active and components ------------------------------------------------------------------------------------------

void Node::SetActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    // Watchers hear of the flag before the hooks of the components run.
    Tell(NodeChange::Shown);
    Life::Get().Settle(*this);
}

Component& Node::Attach(const ComponentType& type) {
    components_.push_back(type.Make());
    Component& component = *components_.back();
    // Owner and type are missing while the constructor runs. They have to be set before any hook,
    // since Wake reads the owner and Call names both in its log.
    component.owner_ = this;
    component.type_ = &type;
    // A plain pointer beside the owning one in components_; Destroy takes out both.
    if (auto* watcher = dynamic_cast<NodeWatcher*>(&component)) watchers_.push_back(watcher);
    return component;
}

Ref<Component> Node::Add(const ComponentType& type) {
    const Ref<Component> component = Attach(type);
    Tell(NodeChange::Shown);
    auto& life = Life::Get();
    // In a Together scope Settle only notes the node, and the component wakes with the others at
    // the end.
    if (life.held_ > 0) {
        life.Settle(*this);
        return component;
    }
    life.Wake(*component);
    // OnWake may have destroyed the component, so the caller can get an absent reference too.
    if (component) life.TellEnabled(*component);
    return component;
}

Ref<Component> Node::Add(std::string_view typeName) {
    if (const auto* type = ComponentType::Find(typeName)) return Add(*type);
    log::Error("no component class is named {}", typeName);
    return {};
}

Ref<Component> Node::Get(std::string_view typeName) const {
    for (const auto& component : components_)
        if (component->Type().Name() == typeName) return *component;
    return {};
}

// Runs after the ending hooks, which may still use references to these objects. The memory stays
// until Life::Release.
void Node::RetireTree() {
    for (const auto& component : components_) component->Retire();
    for (const auto& child : children_) child->RetireTree();
    Retire();
}

// --- Rectangle ------------------------------------------------------------------------------------------------------

void Node::SetAnchors(Vec2 min, Vec2 max) {
    // Setting the same value ends here, so a watcher that writes it back does not set off an
    // endless round.
    if (anchorMin_ == min && anchorMax_ == max) return;
    anchorMin_ = Finite(min);
    anchorMax_ = Finite(max);
    Changed(NodeChange::Sized);
}

void Node::SetPivot(Vec2 pivot) {
    if (pivot_ == pivot) return;
    pivot_ = Finite(pivot);
    Changed(NodeChange::Sized);
}

void Node::SetSizeDelta(Vec2 delta) {
    if (sizeDelta_ == delta) return;
    sizeDelta_ = Finite(delta);
    Changed(NodeChange::Sized);
}

void Node::SetAnchoredPosition(Vec2 position) { Move(Point{Finite(position.x), Finite(position.y)}, z_); }

Vec2 Node::Size() const {
    // A drive overrules anchors and size delta, which keep their values for when it is taken away.
    if (drive_) return drive_->size;
    if (!parent_ || anchorMin_ == anchorMax_) return sizeDelta_;
    // Each stretched axis adds its share of the parent: at a parent width of 200, anchors of 0.25
    // and 0.75 and a delta of -10 give 100 - 10 = 90.
    return sizeDelta_ + (anchorMax_ - anchorMin_) * parent_->Size();
}

void Node::SetSize(Vec2 size) {
    if (drive_) return;
    // Size() - sizeDelta_ is the part that comes from the parent. If that is 100, a wanted size of
    // 120 leaves a delta of 20.
    SetSizeDelta(Finite(size) - (Size() - sizeDelta_));
}

// The stretched part cancels out, so the offsets are the distances of the two corners from their
// own anchors. A position of 5, a delta of 20 and a pivot of 0.5 give -5 and 15.
Vec2 Node::OffsetMin() const { return AnchoredPosition() - pivot_ * sizeDelta_; }
Vec2 Node::OffsetMax() const { return AnchoredPosition() + (Vec2{1, 1} - pivot_) * sizeDelta_; }

void Node::SetOffsetMin(Vec2 offset) {
    // The far corner must be read before the setters move it. With it at 15 and a pivot of 0.5, an
    // offset of 5 gives a delta of 10 and a position of 10, which leaves the far corner at 15.
    const Vec2 delta = OffsetMax() - offset;
    SetSizeDelta(delta);
    SetAnchoredPosition(offset + pivot_ * delta);
}

void Node::SetOffsetMax(Vec2 offset) {
    // The near corner is kept here, so it is read before both setters.
    const Vec2 min = OffsetMin(), delta = offset - min;
    SetSizeDelta(delta);
    SetAnchoredPosition(min + pivot_ * delta);
}

void Node::FillParent() {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({0, 0});
    SetAnchoredPosition({0, 0});
}

Rect Node::LocalRect() const {
    const Vec2 size = Size(), pivot = Pivot();
    // The pivot is the origin of local space: a width of 100 with a pivot of 0.25 reaches from -25
    // to 75.
    return {-(pivot * size), (Vec2{1, 1} - pivot) * size};
}

std::array<Vec3, 4> Node::WorldCorners() const {
    std::array<Vec3, 4> corners;
    std::ranges::transform(LocalRect().Corners(), corners.begin(),
                           [this](Vec2 corner) { return PointToWorld(corner); });
    return corners;
}

// --- Place ----------------------------------------------------------------------------------------------------------

Node::Point Node::AnchorPoint() const {
    if (!parent_) return {};
    const Vec2 size = parent_->Size(), parentPivot = parent_->Pivot();
    const auto along = [](double min, double max, double pivot, double origin, double length) {
        // Finds the pivot's share of the way between the anchors, measured from the parent's own
        // pivot. Both anchors at 1 in a parent 200 wide with a pivot of 0.5 give (1 - 0.5) * 200 =
        // 100.
        return (min + (max - min) * pivot - origin) * length;
    };
    return {along(anchorMin_.x, anchorMax_.x, pivot_.x, parentPivot.x, size.x),
            along(anchorMin_.y, anchorMax_.y, pivot_.y, parentPivot.y, size.y)};
}

Node::Point Node::LocalPoint() const {
    const Point anchor = AnchorPoint();
    return {anchor.x + at_.x, anchor.y + at_.y};
}

void Node::Move(Point at, double z) {
    if (at.x == at_.x && at.y == at_.y && z == z_) return;
    at_ = at;
    z_ = z;
    Changed(NodeChange::Placed);
}

Vec3 Node::LocalPosition() const {
    const Point point = LocalPoint();
    return {float(point.x), float(point.y), float(z_)};
}

void Node::SetLocalPosition(Vec3 position) {
    const Point anchor = AnchorPoint();
    // Only the distance from the anchor is stored, so the node moves along when the parent's size
    // shifts that anchor.
    Move(Point{Finite(position.x) - anchor.x, Finite(position.y) - anchor.y}, Finite(position.z));
}

void Node::SetLocalRotation(Vec3 degrees) {
    if (rotation_ == degrees) return;
    rotation_ = {Finite(degrees.x), Finite(degrees.y), Finite(degrees.z)};
    Changed(NodeChange::Placed);
}

void Node::SetLocalScale(Vec3 scale) {
    if (scale_ == scale) return;
    scale_ = {Finite(scale.x), Finite(scale.y), Finite(scale.z)};
    Changed(NodeChange::Placed);
}

const Matrix& Node::ToWorld() const {
    if (worldKnown_) return world_;
    const Point point = LocalPoint();
    world_ = Matrix::Of(point.x, point.y, z_, rotation_, scale_);
    // The unit scales the three axes but not the shift, so what is inside grows while the node
    // stays in place. FitWorld divides by it again.
    if (drive_)
        for (auto& row : world_.m)
            for (int column = 0; column < 3; ++column) row[column] *= drive_->unit;
    // This fills in the matrices of all the nodes above as well. A known matrix therefore means
    // known ones up to the root, and ForgetWorld relies on that to stop early.
    if (parent_) world_ = parent_->ToWorld() * world_;
    worldKnown_ = true;
    return world_;
}

Vec3 Node::Position() const { return ToWorld().Shift(); }

void Node::SetPosition(Vec3 position) {
    if (!parent_) return SetLocalPosition(position);
    const Matrix inverse = parent_->ToWorld().Inverse();
    // Worked out in double here, since Matrix::Point rounds to float. If the parent is scaled to
    // nothing, its inverse is kNone and the node lands at the parent's origin.
    const auto along = [&](int row) {
        const auto& r = inverse.m[row];
        return r[0] * Finite(position.x) + r[1] * Finite(position.y) + r[2] * Finite(position.z) + r[3];
    };
    const Point anchor = AnchorPoint();
    Move(Point{along(0) - anchor.x, along(1) - anchor.y}, along(2));
}

Vec3 Node::Rotation() const { return ToWorld().Rotation(); }

void Node::SetRotation(Vec3 degrees) {
    if (!parent_) return SetLocalRotation(degrees);
    // Takes the parent's turn off the wanted one, and what is left is the node's own.
    SetLocalRotation((parent_->ToWorld().Inverse() * Matrix::Of(0, 0, 0, degrees, {1, 1, 1})).Rotation());
}

Vec3 Node::WorldScale() const { return ToWorld().Scale(); }

// Finds the local values that give this world matrix under the present parent. It tells nobody and
// leaves the kept matrix, so the caller must do both.
void Node::FitWorld(const Matrix& world) {
    Matrix local = parent_ ? parent_->ToWorld().Inverse() * world : world;
    if (drive_)
        for (auto& row : local.m)
            for (int column = 0; column < 3; ++column) row[column] /= drive_->unit;
    const Point anchor = AnchorPoint();
    at_ = {local.m[0][3] - anchor.x, local.m[1][3] - anchor.y};
    z_ = local.m[2][3];
    // Reading the diagonal keeps a scale of (1, -1, 1) as it is; Scale and Rotation would turn it
    // into a mirrored x and a half turn.
    if (local.Upright() && rotation_ == Vec3{}) { // the usual case, which keeps mirrored axes as they are
        scale_ = {float(local.m[0][0]), float(local.m[1][1]), float(local.m[2][2])};
        return;
    }
    rotation_ = local.Rotation();
    scale_ = local.Scale();
}

void Node::ResetPlace() {
    // This is the parent's pivot, not the node's anchor point, so the anchored position need not
    // become 0.
    SetLocalPosition({});
    SetLocalRotation({});
    SetLocalScale({1, 1, 1});
}

void Node::ForgetWorld() {
    if (!worldKnown_) return; // then nothing below knows its own either
    worldKnown_ = false;
    for (const auto& child : children_) child->ForgetWorld();
}

void Node::Changed(NodeChange change) {
    // Comes before Tell, so that a watcher which asks for the place gets the new one.
    ForgetWorld();
    Tell(change);
    if (change == NodeChange::Sized)
        for (const auto& child : children_) child->FollowSize();
}

void Node::FollowSize() {
    // A driven node or one with its anchors together has a size of its own, so nothing changes for
    // it or below it.
    if (drive_ || anchorMin_ == anchorMax_) return;
    // Only the node's own watchers are told, since those further up have already heard of the
    // change that caused this.
    for (auto* watcher : watchers_) watcher->OnNodeChanged(*this, NodeChange::Sized);
    for (const auto& child : children_) child->FollowSize();
}

void Node::SetDrive(std::optional<Drive> drive) {
    if (drive_ == drive) return;
    drive_ = drive;
    Changed(NodeChange::Sized);
}

void Node::Tell(NodeChange change) {
    // Goes up to the root, handing over the node that changed, so one watcher can look after a
    // whole subtree.
    for (Node* node = this; node; node = node->parent_)
        for (auto* watcher : node->watchers_) watcher->OnNodeChanged(*this, change);
}

// The opposite way to Tell: everything below learns that the node given as where was hung
// elsewhere.
void Node::TellBelow(Node& where, NodeChange change) {
    for (auto* watcher : watchers_) watcher->OnNodeChanged(where, change);
    for (const auto& child : children_) child->TellBelow(where, change);
}

// --- Layer and scene ------------------------------------------------------------------------------------------------

void Node::SetLayer(int layer, bool below) {
    if (layer_ != layer) {
        // The range matches the 32 bits that LayerBit can make.
        layer_ = std::clamp(layer, 0, 31);
        Tell(NodeChange::Looks);
    }
    if (below)
        for (const auto& child : children_) child->SetLayer(layer, true);
}

// The mark sits on the root and counts for its whole tree, so a node hung below another root goes
// by that root's mark.
void Node::SurviveScenes() { Root()->survives_ = true; }
bool Node::SurvivesScenes() const { return const_cast<Node*>(this)->Root()->survives_; }

} // namespace engine

#pragma once
#include <array>
#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Matrix.h"
#include "engine/scene/Ref.h"

namespace engine {

/// What happened to a node, told to the watchers on it and above it.
enum class NodeChange {
    Placed,  ///< position, rotation or scale
    Sized,   ///< the rectangle or how it hangs in its parent
    Ordered, ///< a child came, left or changed its place among its siblings
    Shown,   ///< active or enabled flags
    Looks,   ///< what a component on it draws, not where
    Around,  ///< what a component on it does to the looks of all below: groups and masks
    Content, ///< what decides how much room a component wants: a text, a sprite
    Hung,    ///< a node was hung elsewhere, told to the watchers on it and below it
};

/// A component that must know of changes on its node and anywhere below: canvases and layout groups. It also hears when
/// its own rectangle follows that of a node above. It only takes notes; the work is done later in the frame.
class NodeWatcher {
public:
    virtual void OnNodeChanged(Node& where, NodeChange change) = 0;

protected:
    ~NodeWatcher() = default;
};

/// A named thing of a scene: a place in the tree, a rectangle, and components.
///
/// Every node has a rectangle, that of a scene object is usually empty. It hangs in the rectangle of its parent by two
/// anchors (0..1 of the parent); its own origin is its pivot. Stored are anchors, pivot, size delta, anchored position,
/// z, rotation and scale; all else is derived on reading and always up to date. Writing anchors or the pivot keeps
/// delta and anchored position, so the rectangle jumps.
class Node final : public Object {
public:
    /// Makes an empty active node, last child of its parent or a root of the scene.
    static Ref<Node> Create(std::string name, Ref<Node> parent = {});
    ~Node() override;

    const std::string& Name() const { return name_; }
    void SetName(std::string name);

    // --- Tree -------------------------------------------------------------------------------------------------------
    Ref<Node> Parent() const { return parent_; }
    Ref<Node> Root();
    int ChildCount() const { return static_cast<int>(children_.size()); }
    /// Returns an absent reference when there is no such child.
    Ref<Node> Child(int index) const;
    /// The children as they are now; the list stays whole while they are moved or destroyed.
    std::vector<Ref<Node>> Children() const;
    bool IsBelow(const Node& ancestor) const;

    enum class Keep { World, Local };
    /// Hangs the node below another one, last among its children, or makes it a root. Keep::World keeps the place on
    /// the screen, Keep::Local the values relative to the parent. Refuses, with a warning, to hang a node below itself.
    void SetParent(Ref<Node> parent, Keep keep = Keep::World);
    int SiblingIndex() const;
    /// The index is cut to the possible ones.
    void SetSiblingIndex(int index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling();

    // --- Finding, inactive nodes included ---------------------------------------------------------------------------
    /// Finds a node by names separated by "/", starting at the children. An empty path is the node itself.
    Ref<Node> Find(std::string_view path) const;
    /// Finds a node by its name anywhere below: the children first, then the subtree of each in turn.
    Ref<Node> FindBelow(std::string_view name) const;
    /// The names from the root down to here, with "/" between.
    std::string Path() const;

    // --- Active -----------------------------------------------------------------------------------------------------
    void SetActive(bool active);
    bool ActiveSelf() const { return active_; }
    /// Active itself and all above too.
    bool Active() const { return activeInTree_; }

    // --- Components -------------------------------------------------------------------------------------------------
    /// Adds one more, also when there is one already. Absent when the component destroyed itself while it woke.
    template <std::derived_from<Component> T>
    Ref<T> Add() {
        return static_cast<T*>(Add(ComponentType::Of<T>()).Get());
    }
    Ref<Component> Add(const ComponentType& type);
    /// Adds a component by the name of its class. An unknown name logs an error and returns an absent reference.
    Ref<Component> Add(std::string_view typeName);

    /// The first one of the class or a class derived from it; an interface will do.
    template <class T>
    Ref<T> Get() const {
        for (const auto& component : components_)
            if (auto* found = dynamic_cast<T*>(component.get())) return Ref<T>(found, *component);
        return {};
    }
    Ref<Component> Get(std::string_view typeName) const;
    template <std::derived_from<Component> T>
    Ref<T> GetOrAdd() {
        auto found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> all;
        for (const auto& component : components_)
            if (auto* found = dynamic_cast<T*>(component.get())) all.emplace_back(found, *component);
        return all;
    }
    /// Finds the component on this node, or on the nearest one above that has it.
    template <class T>
    Ref<T> GetInParents() const {
        for (const Node* node = this; node; node = node->parent_)
            if (auto found = node->Get<T>()) return found;
        return {};
    }
    enum class Which { All, Active };
    /// Returns all such components on this node and below, in the order of the hierarchy. Which::Active leaves out
    /// inactive nodes.
    template <class T>
    std::vector<Ref<T>> GetBelow(Which which = Which::All) const {
        std::vector<Ref<T>> all;
        Visit([&](Node& node) {
            if (which == Which::Active && !node.Active()) return false;
            for (auto& found : node.GetAll<T>()) all.push_back(found);
            return true;
        });
        return all;
    }
    /// Walks this node and all below, object before children, until the visitor answers false for a branch. The visitor
    /// must not change the tree.
    template <class Visitor>
    void Visit(Visitor&& visitor) const {
        if (!visitor(const_cast<Node&>(*this))) return;
        for (const auto& child : children_) child->Visit(visitor);
    }

    // --- Rectangle --------------------------------------------------------------------------------------------------
    Vec2 AnchorMin() const { return anchorMin_; }
    Vec2 AnchorMax() const { return anchorMax_; }
    void SetAnchors(Vec2 min, Vec2 max);
    Vec2 Pivot() const { return drive_ ? Vec2{0.5f, 0.5f} : pivot_; }
    void SetPivot(Vec2 pivot);
    /// How much larger than the span of its anchors the rectangle is.
    Vec2 SizeDelta() const { return sizeDelta_; }
    void SetSizeDelta(Vec2 delta);
    Vec2 AnchoredPosition() const { return {static_cast<float>(at_.x), static_cast<float>(at_.y)}; }
    void SetAnchoredPosition(Vec2 position);
    Vec2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    /// Changes the size delta so that the size is this.
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    /// Distances from the anchors to the corners; writing one keeps the other.
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsetMin(Vec2 offset);
    void SetOffsetMax(Vec2 offset);
    /// Covers the parent exactly: anchors (0,0) to (1,1), both offsets 0.
    void FillParent();
    /// The rectangle in the units of the node, around the pivot.
    Rect LocalRect() const;
    /// In the order of Rect::Corners.
    std::array<Vec3, 4> WorldCorners() const;

    // --- Place ------------------------------------------------------------------------------------------------------
    /// Relative to the parent's pivot.
    Vec3 LocalPosition() const;
    void SetLocalPosition(Vec3 position);
    /// Degrees, applied around z first, then x, then y. Read back as written.
    Vec3 LocalRotation() const { return rotation_; }
    void SetLocalRotation(Vec3 degrees);
    Vec3 LocalScale() const { return scale_; }
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale({scale, scale, scale}); }

    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Vec3 Rotation() const;
    void SetRotation(Vec3 degrees);
    /// Product of all scales above, as far as rotations leave it one per axis.
    Vec3 WorldScale() const;
    /// Position 0, rotation 0, scale 1.
    void ResetPlace();

    /// Lead from the units of the node to the world and back. A scale of 0 has no way back: then the answer is 0.
    const Matrix& ToWorld() const;
    Vec3 PointToWorld(Vec3 point) const { return ToWorld().Point(point); }
    Vec3 PointFromWorld(Vec3 point) const { return ToWorld().Inverse().Point(point); }
    /// Rotation and scale only.
    Vec3 VectorToWorld(Vec3 vector) const { return ToWorld().Vector(vector); }

    // --- Layer and scene --------------------------------------------------------------------------------------------
    /// Which cameras draw it: an index from Layers.h. Children made later take over that of their parent.
    int Layer() const { return layer_; }
    void SetLayer(int layer) { SetLayer(layer, false); }
    void SetLayerBelow(int layer) { SetLayer(layer, true); }

    /// Keeps the whole tree that the node belongs to when another scene is loaded.
    void SurviveScenes();
    bool SurvivesScenes() const;

    // --- For components of the engine -------------------------------------------------------------------------------
    /// Calls the visitor with each component of this node, without the cost of a list. It must not add or remove any.
    template <class Visitor>
    void VisitComponents(Visitor&& visitor) const {
        for (const auto& component : components_) visitor(*component);
    }
    /// Tells the watchers here and above.
    void Tell(NodeChange change);
    /// A canvas that has no rectangle to hang in sets the size, around the middle, and the scale of all below it. No
    /// value takes all back.
    struct Drive {
        Vec2 size;
        double unit = 1;
        bool operator==(const Drive&) const = default;
    };
    void SetDrive(std::optional<Drive> drive);

private:
    friend class Life;
    friend class Cloner;
    friend void Destroy(Ref<Node> node);
    friend void Destroy(Ref<Component> component);
    struct Point {
        double x = 0, y = 0;
    };
    explicit Node(std::string name);

    Component& Attach(const ComponentType& type);
    /// Where the origin lies in the parent while the anchored position is 0.
    Point AnchorPoint() const;
    Point LocalPoint() const;
    void Move(Point local, double z);
    void ForgetWorld();
    void Changed(NodeChange change);
    void TellBelow(Node& where, NodeChange change);
    /// A stretched rectangle follows that of its parent. Those above know already.
    void FollowSize();
    /// Finds place, rotation and scale for a wanted way to the world.
    void FitWorld(const Matrix& world);
    void SetLayer(int layer, bool below);
    void RetireTree();

    std::string name_;
    Node* parent_ = nullptr;
    std::vector<std::unique_ptr<Node>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    std::vector<NodeWatcher*> watchers_;

    Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f}, sizeDelta_;
    Point at_;
    double z_ = 0;
    Vec3 rotation_, scale_{1, 1, 1};
    std::optional<Drive> drive_;
    mutable Matrix world_;
    mutable bool worldKnown_ = false;

    int layer_ = 0;
    bool active_ = true, activeInTree_ = false;
    bool survives_ = false, pattern_ = false, leaving_ = false;
};

/// Makes a copy of a node with all below it: names, places, and what the components describe. References inside the
/// subtree lead to the copies; handlers, routines and tweens are not copied. Wakes in this call. Absent when it
/// destroyed itself.
Ref<Node> Clone(Ref<Node> original, Ref<Node> parent = {}, Node::Keep keep = Node::Keep::Local);

/// Ends a node with all below it, or one component. It leaves the tree, the screen and all look-ups at once, its hooks
/// run inside the call, then every reference to it reads as absent. An absent one is fine.
void Destroy(Ref<Node> node);
void Destroy(Ref<Component> component);

/// Finds an active node in all scenes: by its name, or by a path from a root when the text has a "/". A leading "/"
/// means a root.
Ref<Node> FindActive(std::string_view nameOrPath);
/// The first loaded component of the class in all scenes, surviving nodes included, active nodes only.
template <class T>
Ref<T> FindActive();
std::vector<Ref<Node>> RootNodes();

template <class T>
Ref<T> FindActive() {
    for (const auto& root : RootNodes())
        if (auto all = root->GetBelow<T>(Node::Which::Active); !all.empty()) return all.front();
    return {};
}

} // namespace engine

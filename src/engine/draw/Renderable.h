#pragma once
#include <memory>
#include <string>

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Projection.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"
#include "engine/scene/Matrix.h"

namespace engine {

class Camera;
class Quads;

/// Takes what a renderable draws, in the order of drawing.
class Painter {
public:
    /// Takes quads in the units of what draws them; the matrix leads from there to the world. No texture means white.
    virtual void Draw(const Mesh& mesh, const Matrix& toWorld, const std::shared_ptr<const Texture>& texture,
                      const std::shared_ptr<const Material>& material, Color tint = kWhite) = 0;
    /// Returns the same matrix, moved by less than a pixel so that its origin lies on a whole one. Letters would blur
    /// elsewhere.
    virtual Matrix ToPixels(const Matrix& toWorld) const { return toWorld; }

protected:
    ~Painter() = default;
};

/// Whatever takes part in the one draw list: sprites, skeletons and particles of scenes, and canvases. Sorted by
/// camera, sorting layer, order, farther z first, then hierarchy.
class Renderable : public Component {
public:
    /// Default, Role, RoleEff or HightRole, lowest first. An unknown name logs a warning and changes nothing.
    const std::string& SortingLayer() const;
    void SetSortingLayer(std::string_view name);
    int Order() const { return order_; }
    void SetOrder(int order) { order_ = order; }

    /// Null is the default look. Canvases have no material: there each graphic has its own.
    const std::shared_ptr<const Material>& GetMaterial() const { return material_.Get(); }
    void SetMaterial(std::shared_ptr<const Material> material) { material_.Set(std::move(material)); }
    /// A copy of the material that belongs to this renderer alone: what is set there shows nowhere else.
    Material& OwnMaterial() { return material_.Own(); }

    /// Called in the Draw phase when a camera sees the layer of its node.
    virtual void Paint(Painter&) {}
    /// Returns quads that the object keeps from frame to frame, in the units of its node. They are drawn in place of
    /// what Paint gives. This is for what changes seldom.
    virtual const Quads* KeptQuads() { return nullptr; }
    /// The projection that is used when no camera draws the object.
    virtual Projection GetProjection() const { return {}; }
    /// Whether this camera draws it; without a camera: whether it is drawn straight to the screen.
    virtual bool SeenBy(const Camera* camera) const;

    /// These add it to the draw list and remove it, so a class that overrides them calls them too.
    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

    int SortingLayerIndex() const { return sortingLayer_; }

private:
    MaterialSlot material_;
    int sortingLayer_ = 0;
    int order_ = 0;
};

} // namespace engine

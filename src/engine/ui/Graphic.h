#pragma once
#include <memory>

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

/// What a canvas draws and a finger can hit: images, raw images, texts, skeleton graphics. A graphic below no canvas is
/// neither drawn nor hit.
class Graphic : public Component {
public:
    /// Multiplies the picture; kept as written, clamped when drawn.
    Color GetColor() const { return color_; }
    void SetColor(Color color);
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }

    /// None is the default look.
    const std::shared_ptr<const Material>& GetMaterial() const { return material_; }
    void SetMaterial(std::shared_ptr<const Material> material);

    /// Whether a finger can hit it. Neither colour nor picture matter for that.
    bool TakesHits() const { return takesHits_; }
    void SetTakesHits(bool takes) { takesHits_ = takes; }

    /// Asks for a new mesh before the next drawing.
    void MarkDirty();
    /// The mesh as it is drawn, effects included; brought up to date when something changed.
    const Mesh& GetMesh();

    /// What the mesh is drawn with; none draws nothing.
    virtual std::shared_ptr<const Texture> GetTexture() const { return nullptr; }

    static void Describe(Fields& fields);

protected:
    /// Fills the empty mesh for the rectangle of the node. The colour is already in it.
    virtual void BuildMesh(Mesh& mesh) = 0;

private:
    Color color_;
    std::shared_ptr<const Material> material_;
    bool takesHits_ = true;
    bool dirty_ = true;
    Rect builtFor_;
    Mesh mesh_;
};

/// A component beside a graphic that changes its mesh at each rebuild, in the order of the components.
class MeshEffect : public Component {
public:
    virtual void Change(Mesh& mesh) = 0;
    void OnEnabled() override { MarkDirty(); }
    void OnDisabled() override { MarkDirty(); }

protected:
    /// To be called when a property of the effect changed.
    void MarkDirty();
};

/// A component that knows how much room it wants: texts, images, layout groups, settable elements. Asked by layout
/// groups and fitters; works at any time, also while hidden. A value below 0 is no opinion.
class WantsRoom {
public:
    virtual float PreferredWidth() = 0;
    /// For the width that the node has now.
    virtual float PreferredHeight() = 0;
    /// Where several on one node answer, the highest priority counts.
    virtual int RoomPriority() const { return 0; }

protected:
    ~WantsRoom() = default;
};

} // namespace engine

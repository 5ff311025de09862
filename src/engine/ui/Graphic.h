#pragma once
#include <memory>

#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Renderable.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

/// The colour of what is locked or refused. Images and skeletons of this colour (or of (1, 1, 0) and (0, 1, 0)) are
/// drawn grey and darker; it reads back as written.
inline constexpr Color kDimmed{0, 1, 1, 1};
bool IsDimmed(Color color);

/// What a canvas draws and a finger can hit: images, raw images, texts, skeleton graphics. A graphic below no canvas is
/// neither drawn nor hit.
class Graphic : public Component {
public:
    /// Multiplies the picture; kept as written, clamped when drawn.
    Color GetColor() const { return color_; }
    void SetColor(Color color);
    void SetAlpha(float alpha) { SetColor(color_.WithAlpha(alpha)); }

    /// Null is the default look.
    const std::shared_ptr<const Material>& GetMaterial() const { return material_.Get(); }
    void SetMaterial(std::shared_ptr<const Material> material);
    /// A copy of the material that belongs to this graphic alone: what is set there shows nowhere else.
    Material& OwnMaterial();

    /// Whether a finger can hit it. Neither colour nor picture matter for that.
    bool TakesHits() const { return takesHits_; }
    void SetTakesHits(bool takes) { takesHits_ = takes; }

    /// Asks for a new mesh before the next drawing.
    void MarkDirty();
    /// The mesh as it is drawn, effects included; brought up to date when something changed.
    const Mesh& GetMesh();
    /// Rises with each new mesh.
    int MeshVersion() const { return version_; }

    /// The texture for the mesh. Nothing is drawn when it is null.
    virtual std::shared_ptr<const Texture> GetTexture() const { return nullptr; }
    /// Gives the painter what is to be seen: the mesh with its texture. To be overridden where there are several
    /// textures.
    virtual void Paint(Painter& painter);

    static void Describe(Fields& fields);

protected:
    /// Fills the empty mesh for the rectangle of the node, with MeshColor() as the colour of its vertices.
    virtual void BuildMesh(Mesh& mesh) = 0;
    /// Whether the colours of kDimmed mean something else than themselves. Not for texts.
    virtual bool CanBeDimmed() const { return true; }
    /// The colour as it is drawn.
    Color MeshColor() const;

private:
    friend class Canvas;
    bool DrawnGrey() const { return CanBeDimmed() && IsDimmed(color_); }

    Color color_;
    MaterialSlot material_;
    bool takesHits_ = true;
    bool dirty_ = true;
    int version_ = 0;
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
    /// Derived classes call this when a property of the effect has changed.
    void MarkDirty();
};

/// A component that knows how much room it wants: texts, images, layout groups, settable elements. Asked by layout
/// groups and fitters; works at any time, also while hidden. A value below 0 is no opinion.
class WantsRoom {
public:
    virtual float PreferredWidth() = 0;
    /// The height for the width that the node has now.
    virtual float PreferredHeight() = 0;
    /// When several components on one node answer, the one with the highest priority counts.
    virtual int RoomPriority() const { return 0; }

protected:
    ~WantsRoom() = default;
};

} // namespace engine

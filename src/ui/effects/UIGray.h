#pragma once
#include "engine/ui/Graphic.h"
#include "framework/objects/AnyNode.h"

/// Shows what is locked in grey. What is gone is left alone.
namespace game::UIGray {

/// That for skeletons, or for other graphics.
std::shared_ptr<const Material> GetGrayMat(bool isSkeg);
/// The usual one of skeletons.
std::shared_ptr<const Material> GetSkegMat();

/// An OutText loses its outline meanwhile.
void SetUIGray(Ref<Graphic> graphic);
/// An OutText gets back what it had and a skeleton the usual material; any other gets this one.
void Recovery(Ref<Graphic> graphic, std::shared_ptr<const Material> material = {});

/// The same for the images, texts and skeletons on a node and below it, hidden ones too.
void SetSceneObjectGraphicGray(AnyNode node);
void RecoverySceneObject(AnyNode node);
/// These two only darken them, by their colour, and make them white again.
void SetSceneObjectGraphicGray_Color(AnyNode node);
void RecoverySceneObject_Color(AnyNode node);

} // namespace game::UIGray

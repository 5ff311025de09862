#pragma once
#include "engine/ui/Graphic.h"
#include "framework/objects/AnyNode.h"

/// Shows what is locked in grey. What is gone is left alone.
namespace game::UIGray {

/// Returns the material that makes skeletons grey, or the one for other graphics.
std::shared_ptr<const Material> GetGrayMat(bool isSkeg);
/// Returns the usual material of skeletons.
std::shared_ptr<const Material> GetSkegMat();

/// Makes a graphic grey. An OutText loses its outline meanwhile.
void SetUIGray(Ref<Graphic> graphic);
/// Ends the grey. An OutText gets back what it had, a skeleton gets the usual material, and any other gets this one.
void Recovery(Ref<Graphic> graphic, std::shared_ptr<const Material> material = {});

/// These two do that to all images, texts and skeletons on a node and below it, also to hidden ones.
void SetSceneObjectGraphicGray(AnyNode node);
void RecoverySceneObject(AnyNode node);
/// These two only darken them, by their colour, and make them white again.
void SetSceneObjectGraphicGray_Color(AnyNode node);
void RecoverySceneObject_Color(AnyNode node);

} // namespace game::UIGray

#pragma once
#include "engine/ui/Image.h"
#include "framework/Namespace.h"

namespace game {

class Role;
struct CardCSVDataInfo;
struct CardSkinCSVDataInfo;
struct SkillCSVDataInfo;

/// The pictures that all tiles of cards have in common. An image whose row or picture is missing is hidden.
namespace CardArt {

void ShowFace(Ref<Image> image, const CardSkinCSVDataInfo* skin);
/// The tall frame of the card's quality, which lies over the face.
void ShowFrame(Ref<Image> image, const CardCSVDataInfo& card);
/// The letter of the card's quality.
void ShowQualityMark(Ref<Image> image, const CardCSVDataInfo* card);
void ShowElement(Ref<Image> image, const CardCSVDataInfo& card);
void ShowFetter(Ref<Image> image, int fetterLevel);
/// The icon that a skill has in fights and line-ups.
void ShowSkill(Ref<Image> image, const SkillCSVDataInfo* skill);
/// The picture that it has on the pages and tips about it.
void ShowSkillPicture(Ref<Image> image, const SkillCSVDataInfo* skill);

/// The portrait of a role; null hides it.
void ShowPortrait(Ref<Image> image, const Role* role);

/// Returns null, with an error in the log, when the table has no such level of the skill.
const SkillCSVDataInfo* SkillRow(int skillId, int level);

} // namespace CardArt
} // namespace game

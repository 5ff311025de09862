/*
 * Maps table rows to pictures. The Show functions each settle on a row and on the two columns that
 * name its bundle and its sprite, then leave the drawing to ShowColumns. Some get the row from the
 * caller, others look it up by a rank, an element, a level or an id. A lookup that finds nothing
 * needs no check of its own, since ShowColumns hides the image for a null row.
 */
#include "roles/widgets/CardArt.h"

#include "common/widgets/Pictures.h"
#include "roles/model/Role.h"
#include "tables/cards/Card.h"
#include "tables/cards/CardFetters.h"
#include "tables/fights/Skill.h"
#include "tables/fights/Stage.h"
#include "tables/roles/Role.h"
#include "tables/system/Quality.h"

namespace game::CardArt {
namespace {

// The columns come as pointers to members, so one template serves the rows of any table. For
// ShowFace, `row->*bundle` reads BundleCardEntityImg of the skin.
template <class Row>
void ShowColumns(Ref<Image> image, const Row* row, std::string Row::* bundle, std::string Row::* sprite) {
    if (row)
        ShowSprite(image, row->*bundle, row->*sprite);
    else
        image->Owner().SetActive(false);
}

} // namespace

void ShowFace(Ref<Image> image, const CardSkinCSVDataInfo* skin) {
    ShowColumns(image, skin, &CardSkinCSVDataInfo::BundleCardEntityImg, &CardSkinCSVDataInfo::CardEntityImg);
}

void ShowFrame(Ref<Image> image, const CardCSVDataInfo& card) {
    ShowColumns(image, QualityCSVData::Instance().getInfoByID(card.Rank), &QualityCSVDataInfo::CardBundle,
                &QualityCSVDataInfo::CardImg);
}

void ShowQualityMark(Ref<Image> image, const CardCSVDataInfo* card) {
    // A null card must be caught before its Rank is read; it then takes the path of a missing row.
    ShowColumns(image, card ? QualityCSVData::Instance().getInfoByID(card->Rank) : nullptr,
                &QualityCSVDataInfo::CardQIconBundle, &QualityCSVDataInfo::CardQIcon);
}

void ShowElement(Ref<Image> image, const CardCSVDataInfo& card) {
    // Cards that are only material have no element.
    ShowColumns(image, AtkElementCSVData::Instance().Lookup(card.AtkElement()),
                &AtkElementCSVDataInfo::BattleStreBundle, &AtkElementCSVDataInfo::BattleStreImg);
}

void ShowFetter(Ref<Image> image, int fetterLevel) {
    ShowColumns(image, CardFettersLevelCSVData::Instance().getInfoByID(fetterLevel),
                &CardFettersLevelCSVDataInfo::IconBundle, &CardFettersLevelCSVDataInfo::Icon);
}

void ShowSkill(Ref<Image> image, const SkillCSVDataInfo* skill) {
    ShowColumns(image, skill, &SkillCSVDataInfo::BundleFightImg, &SkillCSVDataInfo::FightImg);
}

void ShowSkillPicture(Ref<Image> image, const SkillCSVDataInfo* skill) {
    ShowColumns(image, skill, &SkillCSVDataInfo::BundleSkillBackPic, &SkillCSVDataInfo::SkillBackPic);
}

void ShowPortrait(Ref<Image> image, const Role* role) {
    ShowColumns(image, role ? RoleCSVData::Instance().getInfoByID(role->RoleId) : nullptr,
                &RoleCSVDataInfo::BundlePortraitRes, &RoleCSVDataInfo::PortraitRes);
}

// Each level of a skill is a row of its own, so the key joins both numbers, and levels 1 and 2 of
// one skill can differ in cost and picture.
const SkillCSVDataInfo* SkillRow(int skillId, int level) {
    return SkillCSVData::Instance().getInfoByID(CompositeKey(skillId, level));
}

} // namespace game::CardArt

/*
 * Fills the portrait of an enemy from its table row and keeps the row's id, so ShowTip describes
 * the enemy that Refresh showed last.
 */
#include "common/widgets/Com_EnemyHead.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "framework/objects/Util.h"
#include "tables/fights/Enemy.h"
#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(Com_EnemyHead);

void Com_EnemyHead::Refresh(const EnemyCSVDataInfo& enemy, bool showType) {
    constexpr Color kEliteBlue{92 / 255.f, 146 / 255.f, 1, 1}, kBossRed{218 / 255.f, 27 / 255.f, 27 / 255.f, 1};

    enemyId_ = enemy.TmplID;
    ShowSprite(Img_pic, enemy.BundlePortraitRes, enemy.PortraitRes);
    ShowElement(Img_AtkType, enemy.AtkElement());

    const bool isElite = enemy.Type == enemy.kElite;
    // The parent goes with the label. For an enemy of another type the lines below still write the
    // boss text and colour, which stay unseen while it is hidden.
    Util::SetActive(Txt_EnemyType->Owner().Parent(), showType && (isElite || enemy.Type == enemy.kBoss));
    Txt_EnemyType->SetText(
        LocalizationManager::GetLocalString(isElite ? "UI_MISSION_ENTER_ELITE" : "UI_MISSION_ENTER_BOSS"));
    Txt_EnemyType->SetColor(isElite ? kEliteBlue : kBossRed);
    Txt_EnemyType->SetBold(!isElite);
}

void Com_EnemyHead::ShowTip() { OpenEnemyTip(enemyId_, Owner()); }

} // namespace game

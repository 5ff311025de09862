/*
 * Fills the description of an enemy and the small reward icon with its count.
 */
#include "missions/dungeons/Page_BossTips.h"

namespace game {

ENGINE_COMPONENT(Page_BossTips);
ENGINE_COMPONENT(Com_Reward);

void Page_BossTips::Open(const EnemyCSVDataInfo& enemy) {
    // The callback keeps a pointer and no copy, so the row has to live until the callback has run.
    UIManagerEx::Instance().OpenUI<Page_BossTips>([row = &enemy](auto& page) { page.boss_->Show(*row); });
}

void Page_BossTips::OnCreate() {
    Tap(Owner(), kPlain, [this] { Close(); });
}

void Com_Reward::Refresh(const ResourceItem& reward, float size) {
    const bool isItem = reward.Type == pb::RESOURCE_ITEM;
    icon_->Active(isItem);
    // The count is switched off in the icon because Txt_Num shows it.
    if (isItem) icon_->Refresh(reward, {.count = false, .marks = false});
    icon_->Owner().SetLocalScale(size);
    Txt_Num->SetText(std::to_string(reward.Num));
}

} // namespace game

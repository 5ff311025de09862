/*
 * Offers every row of the role table as a tall card and hands the tapped role to the callback that
 * the opener stored with Refresh. Fill builds the cards from table rows, so Choose has to look the
 * player's own role up again before it can pass one on.
 */
#include "roles/team/Page_RoleSelect.h"

#include "roles/model/RoleManager.h"
#include "tables/roles/Role.h"
#include "ui/effects/UIGray.h"
#include "ui/kit/Toast.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

ENGINE_COMPONENT(Com_RoleBack);
ENGINE_COMPONENT(Page_RoleSelect);

void Com_RoleBack::Refresh(const RoleCSVDataInfo* role) {
    Txt_Name->SetText(role->Name);
    AnimationUtil::ToLithography(SkeG_Lithography, Img_Lithography, *role, {.raycast = true});

    const auto owned = RoleManager::Instance().GetRoleByDefId(role->ID);
    for (Image* image : {&*Img_Back, &*Img_Lithography, &*Img_NameBG}) image->SetColor(owned ? kWhite : kDimmed);
    GO_Like->SetActive(owned != nullptr);
    GO_Lock->SetActive(!owned);
    if (!owned) return UIGray::SetSceneObjectGraphicGray(SkeG_Lithography);
    // Undoes the grey that an earlier Refresh with a role not owned may have left.
    UIGray::RecoverySceneObject(SkeG_Lithography);
    Txt_Like->SetText(std::to_string(owned->LikingLv));
}

void Page_RoleSelect::Fill() {
    std::vector<const RoleCSVDataInfo*> rows;
    for (const auto& row : RoleCSVData::Instance().mDataInfoList()) rows.push_back(&row);
    roles_.Show(rows, &Com_RoleBack::Refresh, [this](const RoleCSVDataInfo* row) { Choose(*row); });
}

void Page_RoleSelect::OnCreate() {
    SetCloseInfo(GO_BG);
    Tap(GO_Close, [this] { Close(); });
}

void Page_RoleSelect::Choose(const RoleCSVDataInfo& row) {
    const auto role = RoleManager::Instance().GetRoleByDefId(row.ID);
    if (!role) return Toast("NOT_GET_ROLE");
    // The callback is moved out before it runs, so one Refresh yields at most one call. Without a
    // callback the popup just closes.
    if (const auto chosen = std::exchange(chosen_, {})) chosen(*role);
    Close();
}

} // namespace game

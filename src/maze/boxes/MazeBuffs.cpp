/*
 * Shows the buffs of the maze and lets the player pick one that a box offers. Names and pictures
 * come from the buff table through MazeBuffRow. On the selection page a tap stores the id in
 * chosenBuff_ and fills the page again, Tran_Ensure sends it, and the page closes when the answer
 * event arrives or the box no longer offers buffs.
 */
#include "maze/boxes/MazeBuffs.h"

#include "common/model/Guards.h"
#include "common/widgets/Pictures.h"
#include "maze/model/MarzeRequestDispatcher.h"

namespace game {

namespace {

/// A buff that the table lacks is logged, and shown without a name and a picture.
const MarzeBuffCSVDataInfo& MazeBuffRow(int buffId) {
    // One empty row serves the whole run, so the returned reference stays valid.
    static const MarzeBuffCSVDataInfo kUnknown;
    const auto* row = MarzeBuffCSVData::Instance().getInfoByID(buffId);
    return row ? *row : kUnknown;
}

} // namespace

ENGINE_COMPONENT(Com_MarzeBuff);
ENGINE_COMPONENT(Page_MarzeBuffDesc);
ENGINE_COMPONENT(Com_SelectBuff);
ENGINE_COMPONENT(Page_MarzeSelectBuff);

void Com_MarzeBuff::Refresh(const MarzeBuff& buff) {
    const auto& row = MazeBuffRow(buff.BuffId);
    ShowSprite(Img_Buff, row.BundleImg, row.Img);
    LocalizationManager::SetFormatTextDesc(Txt_Count, "ui_marze_buff_count", buff.Turn);
}

void Page_MarzeBuffDesc::Init(const MarzeBuff& buff) { Txt_Content->SetText(MazeBuffRow(buff.BuffId).Name); }

void Page_MarzeBuffDesc::OnCreate() {
    SetCloseInfo(Shade);
    Tap(Img_Close, [this] { Close(); });
}

void Com_SelectBuff::Refresh(int buffId, bool selected) {
    const auto& row = MazeBuffRow(buffId);
    ShowSprite(Img_Buff, row.BundleSelectImg, row.SelectImg);
    Txt_Name->SetText(row.Name);
    GO_Select->SetActive(selected);
    GO_kuang->SetActive(!selected);
}

void Page_MarzeSelectBuff::OnCreate() {
    Tap(Tran_CloseBtn, [this] { Close(); });
    Tap(Tran_Ensure, [this] {
        if (Guards::Need(chosenBuff_.has_value(), "please_select_one_buff"))
            MarzeRequestDispatcher::SendSelectBuff(*chosenBuff_);
    });
}

void Page_MarzeSelectBuff::OnOpenUI() {
    UIBase::OnOpenUI();
    for (const auto event : {SharedEventMsg::SELECT_MARZE_BUFF_USE_RETURN, SharedEventMsg::MARZE_BALACE_REWARD})
        WhileOpen(event, [this] { Close(); });
    FillAfter({SharedEventMsg::MARZE_SELECT_BUFF_GET});
    // Each opening starts without a choice, so Tran_Ensure sends nothing until a buff is tapped.
    chosenBuff_.reset();
}

void Page_MarzeSelectBuff::Fill() {
    const MarzeBoxInfo* box = MarzeManager::Instance().GetBox(boxId_);
    // The box is looked up anew on each fill, as it may have gone since the page opened.
    if (!box || !box->ContainFuncType(pb::MARZE_FUNC_SELECT_BUFF)) return Close();
    // An empty chosenBuff_ equals no id, so at first no entry is marked.
    buffs_.Show(
        box->SelectBuffIds, [this](Com_SelectBuff& entry, int id) { entry.Refresh(id, id == chosenBuff_); },
        [this](int id) {
            chosenBuff_ = id;
            Fill();
        },
        {});
}

} // namespace game

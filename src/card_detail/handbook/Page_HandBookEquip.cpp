/*
 * Shows which parts of each equipment collection the player has, and lets him claim the reward of
 * a collection. The table supplies the collections and their slots, while HandBookManager knows
 * what is collected and how the reward stands. The page follows the overall total, and each item
 * follows its own group, both in the scope that lasts while the page is open. A change in a group
 * therefore redraws only its item, and a change of the total only the progress.
 */
#include "card_detail/handbook/Page_HandBookEquip.h"

#include <cmath>

#include "card_detail/model/HandBookManager.h"
#include "card_detail/model/HandBookRequestDispatcher.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "tables/items/Equip.h"
#include "tables/system/Quality.h"
#include "ui/effects/UIGray.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

using EquipSlot = const HandBookEquipCSVDataInfo*;

// Lengths for MoveStrip, in units of the strip's anchored position. The step back is shorter than
// the step forward.
constexpr float kStepToStart = 542, kStepToEnd = 674.5f;

// The slot holds its part as a plain number, so it is checked against the enum before the cast. A
// group that the model does not know counts as not collected.
bool IsCollected(EquipSlot slot) {
    const auto* group = HandBookManager::Instance().GetEquipData(slot->GroupId);
    return group && pb::EquipPart_IsValid(slot->EquipPart) &&
           group->CheckPart(static_cast<pb::EquipPart>(slot->EquipPart));
}

// The list is checked for emptiness because the tip shows its first piece. A missing part and an
// empty list give the same toast.
void OpenEquipOfSlot(const EquipSlot& slot) {
    if (!IsCollected(slot) || slot->EquipLists().empty()) return Toast("UI_HANDBOOK_EQUIP_NO");
    UIManagerEx::Instance().OpenUI<Page_HandBookEquipTip>([slot](auto& tip) { tip.Fresh(slot->EquipLists().front()); });
}

} // namespace

ENGINE_COMPONENT(Com_HandBookEquip_Equip);
ENGINE_COMPONENT(Com_HandBookEquip_Item);
ENGINE_COMPONENT(Page_HandBookEquip);
ENGINE_COMPONENT(Page_HandBookEquipTip);

// The factor 100. makes the amount a double before it is divided. In the default rounding mode, 1
// of 8 is 12.5 and gives 12, while 3 of 8 is 37.5 and gives 38.
int CollectedPercent(int collected, int total) {
    return static_cast<int>(std::lrint(MiscUtil::Share(collected * 100., total)));
}

void Com_HandBookEquip_Equip::Fresh(const HandBookEquipCSVDataInfo& part, bool collected) {
    ShowSprite(Equip, part.BundlePartImg, part.PartImg);
    collected ? UIGray::Recovery(Equip) : UIGray::SetUIGray(Equip);
    Equip->SetAlpha(collected ? 1 : 0.4f);
    Img_Collected->SetActive(collected);
}

// The group is stored first, because Draw and the tap on the award both read it. Without data in
// the model there is nothing to follow, and the item is drawn once with its slots uncollected.
void Com_HandBookEquip_Item::Fresh(int group, bool isLast, Scope& shown) {
    group_ = group;
    Tran_line->SetActive(!isLast);
    if (auto* data = HandBookManager::Instance().GetEquipData(group))
        shown.Listen(data->OnDataChange, [this] { Draw(); });
    Draw();
}

void Com_HandBookEquip_Item::OnCreate() {
    Tap(Img_AwardIcon, [this] { HandBookRequestDispatcher::Instance().ReqReceiveEquipReward(group_); });
}

// Rebuilds the whole item from the table and the model, so it can run again after any change. The
// heading comes from the first slot, as the slots of a group are taken to share their name.
void Com_HandBookEquip_Item::Draw() {
    std::vector<EquipSlot> slots;
    for (const auto& [part, row] : HandBookEquipCSVData::Instance().GetQulityData(group_)) slots.push_back(row);
    if (!slots.empty()) Txt_Head->SetText(slots.front()->Name);
    const auto fill = [](Com_HandBookEquip_Equip& view, const EquipSlot& slot) {
        view.Fresh(*slot, IsCollected(slot));
    };
    equips_.Show(slots, fill, [](const EquipSlot& slot) { OpenEquipOfSlot(slot); });

    const auto* data = HandBookManager::Instance().GetEquipData(group_);
    // A group without data counts as not complete: its icon is gray and has no red point. Complete
    // gives a coloured icon with the red point, and finish swaps the point for Tran_Reward and
    // halves the icon's alpha.
    const auto status = data ? data->Status() : pb::HANDBOOK_EQUIP_NOT_COMPLETE;
    Tran_RedPoint->SetActive(status == pb::HANDBOOK_EQUIP_COMPLETE);
    Tran_Reward->SetActive(status == pb::HANDBOOK_EQUIP_FINISH);
    status == pb::HANDBOOK_EQUIP_NOT_COMPLETE ? UIGray::SetUIGray(Img_AwardIcon) : UIGray::Recovery(Img_AwardIcon);
    Img_AwardIcon->SetAlpha(status == pb::HANDBOOK_EQUIP_FINISH ? 0.5f : 1);
}

void Page_HandBookEquip::OnCreate() {
    Tap(Tran_Left, [this] { MoveStrip(kStepToStart); });
    Tap(Tran_Right, [this] { MoveStrip(-kStepToEnd); });
}

void Page_HandBookEquip::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_HANDBOOK_EQUIP"});
    auto& total = HandBookManager::Instance().EquipTotal;
    // The listener serves later changes, and the direct call below shows the value that holds at
    // opening.
    WhileOpen().Listen(total.OnChange, [this](int collected, int /*before*/) { ShowProgress(collected); });
    ShowProgress(total.Value());

    const auto groups = HandBookEquipCSVData::Instance().Qualitys();
    items_.Show(groups, [&](Com_HandBookEquip_Item& item, const EquipSlot& first) {
        // The last collection is told from the others by its row pointer, and leaves out the line
        // that parts it from a next one.
        item.Fresh(first->GroupId, first == groups.back(), WhileOpen());
    });
    items_.Parent()->SetAnchoredPosition({});
}

void Page_HandBookEquip::ShowProgress(int collected) {
    const int total = HandBookEquipCSVData::Instance().Total();
    Txt_Info->SetText(LocalizationManager::GetFormatLocalString("UI_HANDBOOK_EQUIP_INFO", collected, total));
    Txt_Progress->SetText(fmt::format("{}%", CollectedPercent(collected, total)));
    Sli_Progress->SetValue(MiscUtil::Share(collected, total));
}

// Position 0 shows the start of the strip, and minus the hidden width shows its end. With a
// content of 3000 in a frame of 2000, a step forward from 0 leads to -674.5, and the next would
// reach -1349 but stops at -1000. A step back from there gives -458. Content narrower than its
// frame has a hidden width of 0 and stays at 0, which also keeps the bounds of the clamp in order.
void Page_HandBookEquip::MoveStrip(float way) {
    const auto content = items_.Parent();
    const float hidden = std::max(content->Width() - content->Parent()->Width(), 0.f);
    // A move still under way is ended first, or two tweens would pull at the same position. The
    // new step counts from where the strip is at that moment.
    KillTweens(content);
    WhileOpen().Own(MoveAnchoredXTo(content, std::clamp(content->AnchoredPosition().x + way, -hidden, 0.f), 0.1f));
}

void Page_HandBookEquipTip::Fresh(int equipId) {
    const auto* equip = EquipCSVData::Instance().getInfoByID(equipId);
    // Without a row there is nothing to describe, so the tip closes itself. A missing quality only
    // costs the background its sprite name.
    if (!equip) return Close();
    const auto* quality = QualityCSVData::Instance().getInfoByID(equip->Quality);
    ShowSprite(Img_Bg, atlas::kCommon, quality ? quality->ItemBg : "");
    ShowSprite(Img_Icon, equip->BundleEquipPic, equip->EquipPic);
    Txt_ItemName->SetText(equip->Name);
    Txt_ItemDesc->SetText(equip->Desc);
}

} // namespace game

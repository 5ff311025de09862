/*
 * Fills the book of roles and cards and leads from a tile to the profile of its unit. An entry
 * carries two ids: UnitId finds the role or the card in its own table, and ID asks HandBookManager
 * whether the entry was found. The page is also the controller of its filter menu, which asks it
 * for the labels and reports the choice. That choice is kept in filterQuality_, from which Fill
 * picks the cards.
 */
#include "card_detail/handbook/Page_HandBookPartner.h"

#include "card_detail/handbook/Page_HandBook_UnitInfo.h"
#include "card_detail/model/HandBookManager.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/TopBar.h"
#include "roles/widgets/CardArt.h"
#include "tables/cards/Card.h"
#include "tables/roles/Role.h"
#include "tables/system/Quality.h"
#include "ui/kit/Toast.h"

namespace game {
namespace {

// Works for both tables, because Refresh accepts a row of either kind. An id without a row opens
// nothing.
template <class Table>
void OpenPartner(int unitId) {
    if (const auto* row = Table::Instance().getInfoByID(unitId))
        UIManagerEx::Instance().OpenUI<Page_HandBook_UnitInfo>([row](auto& page) { page.Refresh(*row); });
}

} // namespace

ENGINE_COMPONENT(Com_HandBookPartner_Card);
ENGINE_COMPONENT(Com_HandBookPartner_Role);
ENGINE_COMPONENT(Page_HandBookPartner);

void Com_HandBookPartner_Card::Fresh(const HandBookPartnerCSVDataInfo* entry) {
    const auto* card = CardCSVData::Instance().getInfoByID(entry->UnitId);
    // A UnitId that the card table lacks gives a locked tile without a name, and the art is not
    // touched.
    if (!card) return ShowEntry({}, false);
    CardArt::ShowFace(Img_Icon, card->asset());
    CardArt::ShowFrame(Img_Quality, *card);
    CardArt::ShowElement(Img_Element, *card);
    ShowEntry(card->Name, HandBookManager::Instance().CheckPartner(entry->ID));
}

void Com_HandBookPartner_Role::Fresh(const HandBookPartnerCSVDataInfo* entry) {
    const auto* role = RoleCSVData::Instance().getInfoByID(entry->UnitId);
    if (!role) return ShowEntry({}, false);
    ShowSprite(Img_Icon, role->CardBundle, role->CardImg);
    ShowEntry(role->Name, HandBookManager::Instance().CheckPartner(entry->ID));
}

void Page_HandBookPartner::OnCreate() {
    roles_.Bind(&Com_HandBookPartner_Role::Fresh);
    roles_.OnTap([](const Entry& entry) {
        // Only roles are held back until they are found. The tap on a card below opens its profile
        // without this check.
        if (!HandBookManager::Instance().CheckPartner(entry->ID)) return Toast("UI_HANDBOOK_PARTNER_NO_ROLE");
        OpenPartner<RoleCSVData>(entry->UnitId);
    });
    cards_.Bind(&Com_HandBookPartner_Card::Fresh);
    cards_.OnTap([](const Entry& entry) { OpenPartner<CardCSVData>(entry->UnitId); });

    const auto& partners = HandBookPartnerCSVData::Instance();
    // Qualities without a single card in the book are left out, so no choice in the filter leads
    // to an empty list. The list already begins with 0 for all, and it must be complete before the
    // menu is set up from it.
    for (const auto& quality : QualityCSVData::Instance().mDataInfoList())
        if (!partners.GetTypeInfo(HandBookPartnerCSVDataInfo::kCard, quality.ID).empty())
            qualities_.push_back(quality.ID);
    tabs_.Load([this](int) { Fill(); });
    filter_->Init(*this);
}

void Page_HandBookPartner::OnOpenUI() {
    UIBase::OnOpenUI();
    ShowTopBar(*this, {.title = "UI_HANDBOOK_PARTNER"});
    tabs_.Begin(std::max(tabs_.Selected(), 0));
}

// The roles return to their start at each fill. The cards do not ask for that here, so SelectMenu
// scrolls them itself when the filter changes.
void Page_HandBookPartner::Fill() {
    enum { kRolesTab, kCardsTab };
    const auto& table = HandBookPartnerCSVData::Instance();
    if (tabs_.Selected() == kRolesTab)
        roles_.Show(table.GetTypeInfo(HandBookPartnerCSVDataInfo::kRole, 0), Scroll::ToStart);
    else if (tabs_.Selected() == kCardsTab)
        cards_.Show(table.GetTypeInfo(HandBookPartnerCSVDataInfo::kCard, filterQuality_));
}

// The 0 at the head of the list is not meant to have a row, and whatever has none gets the label
// for all qualities.
std::string Page_HandBookPartner::GetMenuValueByIndex(int index) {
    const auto* quality = QualityCSVData::Instance().Lookup(qualities_[index]);
    return quality ? quality->CardName : LocalizationManager::GetLocalString("UI_HANDBOOK_ALL_QUALITIES");
}

void Page_HandBookPartner::SelectMenu(int index) {
    filterQuality_ = qualities_[index];
    cards_.ScrollTo(0);
    Fill();
}

} // namespace game

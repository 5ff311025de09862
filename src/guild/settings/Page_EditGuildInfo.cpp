/*
 * Keeps the server's record in guild_ apart from the player's draft, which lives in the input
 * fields, the tabs, flag_ and mark_. OnOpenUI fills the draft from the record, Fill later renews
 * the record and the right to edit, and Edited() joins the two to compute the price. Confirming
 * sends the draft, and GUILD_EDIT_SUCCESS closes the page.
 */
#include "guild/settings/Page_EditGuildInfo.h"

#include "common/model/Guards.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/hall/GuildUnitMenu.h"
#include "guild/model/GuildManager.h"
#include "guild/model/GuildRequestDispatcher.h"
#include "guild/model/GuildUtil.h"
#include "guild/settings/Page_SignetSet.h"
#include "guild/widgets/GuildTexts.h"
#include "tables/contests/GuildPrices.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/dialogs/Page_DialogTip.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Page_EditGuildInfo);

void Page_EditGuildInfo::OnCreate() {
    Ipt_Name->SetLimit(*DiscreteCSVData::Instance().GUILD_NAME_LEN);
    Ipt_Desc->SetLimit(*DiscreteCSVData::Instance().GUILD_DESC_LEN);
    joinMode_.Load({}, Ref<IToggleGroupItem>(this, *this));
    // The chosen emblem comes back into the draft through OnSignetChange. Nothing is sent until
    // the player confirms.
    Tap(Img_SignetSet, [this] {
        if (CheckAccess())
            Page_SignetSet::Open(flag_, mark_,
                                 WhileOpen().Guard([this](int flag, int mark) { OnSignetChange(flag, mark); }));
    });
    Tap(Img_Sure, [this] { OnClickSure(); });
    Tap(Img_Cancle, [this] { Close(); });
    Tap(Img_Dismiss, [this] { OnClickDismiss(); });
}

void Page_EditGuildInfo::OnOpenUI() {
    UIBase::OnOpenUI();
    const auto* guild = GuildManager::Instance().GuildInfo();
    if (!guild) return Close();
    // The record must be in place before OnSignetChange below, which at once prices the draft
    // against it.
    guild_ = *guild;
    Ipt_Name->SetText(guild_.name());
    Ipt_Desc->SetText(DescriptionOf(guild_));
    // Tab 0 stands for joining with approval, tab 1 for joining without. Edited() reads the choice
    // back by the same rule.
    joinMode_.Select(guild_.examine() ? 0 : 1);
    OnSignetChange(guild_.flag(), guild_.mark());

    WhileOpen().Listen(Ipt_Name->ended, [this](const std::string&) { FreshCost(); });
    FillAfter({SharedEventMsg::GUILD_UPDATE_GUILD_INFO, SharedEventMsg::GUILD_DISMISS});
    WhileOpen(SharedEventMsg::GUILD_EDIT_SUCCESS, [this] { Close(); });
}

void Page_EditGuildInfo::Fill() {
    const auto* guild = GuildManager::Instance().GuildInfo();
    if (!guild) return Close();
    // Later comparisons use this newer record. If the name changes from A to B elsewhere while the
    // field still holds A, confirming sends A as a new name.
    guild_ = *guild;
    FreshCost();
    editAccess_ = OwnGuildAccess() == pb::GUILD_LEADER;
    Ipt_Name->SetReadOnly(!editAccess_);
    Ipt_Desc->SetReadOnly(!editAccess_);
    Com_DialogBtn::FreshButton(Img_Sure, Txt_Sure, editAccess_ ? kConfirmButton : kUnusedButton);
    Com_DialogBtn::FreshButton(Img_SignetSet, Txt_SignetSet, editAccess_ ? kPlainButton : kUnusedButton);
    for (const auto* node : {&Tran_Cost, &GO_NameTag, &GO_DescTag}) (*node)->SetActive(editAccess_);
    Txt_Dismiss->SetText(LocalizationManager::GetLocalString(editAccess_ ? "UI_GUILD_DISSOLVE" : "UI_GUILD_EXIT_1"));
}

void Page_EditGuildInfo::OnSignetChange(int flag, int mark) {
    flag_ = flag;
    mark_ = mark;
    signet_.Show(flag, mark);
    FreshCost();
}

// Starts as a copy of guild_, so fields that cannot be edited here are equal in both records that
// GuildEditCost receives.
pb::MsgBreifGuildInfo Page_EditGuildInfo::Edited() const {
    auto edited = guild_;
    edited.set_name(Ipt_Name->GetText());
    edited.set_desc(Ipt_Desc->GetText()); // also the text that stood in for a missing one
    edited.set_flag(flag_);
    edited.set_mark(mark_);
    edited.set_examine(joinMode_.Selected() == 0);
    return edited;
}

void Page_EditGuildInfo::FreshCost() { cost_.Show(pb::SPECIAL_DIAMOND, GuildEditCost(guild_, Edited())); }

bool Page_EditGuildInfo::CheckAccess() const { return Guards::Need(editAccess_, "UI_GUILD_ACCESS_TIP"); }

void Page_EditGuildInfo::OnClickSure() {
    // Afford checks the price held by cost_, and a change of the description or the join mode does
    // not renew that price by itself.
    FreshCost();
    if (!CheckAccess() || !Guards::Afford(cost_.Price(), "DIAMOND_NOT_ENOUGH")) return;
    const auto &name = Ipt_Name->GetText(), &desc = Ipt_Desc->GetText();
    if (CheckIncorrect(name, false) || CheckIncorrect(desc, false)) return;
    if (IsBlank(name) || IsBlank(desc)) return Toast("UI_PAGE_GUILD_CREATE_INPUT");

    const auto edited = Edited();
    const auto newName = name != guild_.name() ? std::optional(name) : std::nullopt;
    const auto newDesc = desc != guild_.desc() ? std::optional(desc) : std::nullopt;
    // Without any change no request goes out and the page stays open.
    if (!newName && !newDesc && flag_ == guild_.flag() && mark_ == guild_.mark() &&
        edited.examine() == guild_.examine())
        return log::Error("------------------");
    // An empty optional marks an unchanged name or description, while the emblem and the join mode
    // go along in every request.
    GuildRequestDispatcher::Instance().ReqEditGuild(newName, newDesc, flag_, mark_, edited.examine());
}

void Page_EditGuildInfo::OnClickDismiss() {
    if (!editAccess_) return AskToLeaveGuild();
    Page_DialogTip::Show(
        LocalizationManager::GetLocalString("UI_GUILD_DISMISS_TIP"),
        [] { GuildRequestDispatcher::Instance().ReqGuildDismiss(); }, true);
}

// The page is the tabs' handler so that CheckClick can refuse a click, and therefore it has to
// pass the state on to the item. The cast is unchecked: each item of joinMode_ must be a
// CheckToggleGroupItem.
void Page_EditGuildInfo::OnStateChange(bool selected, ToggleGroupItem& item) {
    static_cast<CheckToggleGroupItem&>(item).OnStateChange(selected, item);
}

} // namespace game

/*
 * Fills the bar at the top of a page from the page's options and from the player, mail, backpack
 * and dormitory models. SetUITop is the way in: it stores page and options, shows what they ask
 * for, and on the first call after a close starts the listeners, the tick of each second and the
 * fade. These hang on shown_, so OnClose stops them together by ending that scope. The taps are
 * bound once, in OnCreate, and those that depend on the page read the stored fields when they
 * fire, so a later SetUITop needs no new binding.
 */
#include "common/widgets/Com_TopUIEx.h"

#include "common/Open.h"
#include "common/widgets/Pictures.h"
#include "common/widgets/RedPointManger.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "framework/objects/Util.h"
#include "framework/util/MiscUtil.h"
#include "framework/util/TimeTexts.h"
#include "guild/Open.h"
#include "net/login/LoginDataDispatcher.h"
#include "net/login/LoginDataManager.h"
#include "player/Open.h"
#include "player/model/PlayerDataDispatcher.h"
#include "player/model/PlayerDataManager.h"
#include "roles/Open.h"
#include "roles/model/BackpackManager.h"
#include "shop/Open.h"
#include "social/Open.h"
#include "social/model/MailManager.h"
#include "tables/shop/Mall.h"
#include "tables/system/Discrete.h"
#include "tables/system/Localization.h"
#include "tables/system/Player.h"

namespace game {

ENGINE_COMPONENT(Com_ActivityCurrency);
ENGINE_COMPONENT(Com_TopUIEx);

namespace {

constexpr float kCounterFont = 30;
constexpr float kBarFadeSeconds = 0.2f;
/// The one page whose help is a page of its own.
constexpr std::string_view kFloatIslandPage = "Page_FloatIslandMain";

std::string Grouped(int amount) { return MiscUtil::NumFormat(std::to_string(amount)); }

// The text has to be set before the fit, which measures it.
void ShowAmount(Text& label, std::string amount) {
    label.SetText(std::move(amount));
    ShrinkToFit(label, kCounterFont);
}

std::string ConstantText(std::string_view key) {
    const auto* row = DiscreteCSVData::Instance().Lookup(key);
    return row ? row->Value : "";
}

bool OffersElementChart(std::string_view page) {
    // The semicolons around both the list and the name let only whole entries match: "Page_Bag" is
    // found in "Page_Bag;Page_Shop", but not in "Page_BagSell;Page_Shop".
    return (";" + ConstantText("PROPERTY_RESTRAINT_VIEW_LIST") + ";").find(fmt::format(";{};", page)) !=
           std::string::npos;
}

std::string CountdownTo(std::int64_t moment) { return MiscUtil::TimeLeftToString(MiscUtil::TimeUntil(moment), 1); }

/// What the player holds of the currencies that a page has asked for.
ResourceItems HeldCurrencies(const TopBarOptions& options) {
    ResourceItems held;
    // A currency is added whatever its amount, so one of which the player holds nothing still gets
    // its counter. The counters stand in the order of the calls below.
    const auto add = [&](pb::ResourceType type, int id) {
        held.emplace_back(type, id, PlayerDataManager::Instance().GetResourceNum(type, id));
    };
    for (const int id : options.currencies) add(pb::RESOURCE_ACTIVITY_CURRENCY, id);
    for (const auto id : options.specials) add(pb::RESOURCE_SPECIAL, id);
    if (options.showExtractTicket) add(pb::RESOURCE_ITEM, *DiscreteCSVData::Instance().EXTRACT_TICKET_ID);
    return held;
}

} // namespace

void Com_ActivityCurrency::Refresh(const ResourceItem& held) {
    ShowSmallIcon(Img_icon, held.Type, held.Id);
    // The type has to be compared as well as the id, since ids are only looked up together with
    // their type. This one currency is written without separators.
    const bool isMoney = held.Type == pb::RESOURCE_SPECIAL && held.Id == pb::SPECIAL_PAY_MONEY;
    ShowAmount(*Txt_Num, isMoney ? std::to_string(held.Num) : Grouped(held.Num));
}

// May be called again while the bar is shown: buttons, figures and title then follow the new
// options, but nothing is subscribed twice. The options must be stored first, since the steps
// after that read them. FitTitle comes last because the buttons and figures decide how much width
// is left for the title.
void Com_TopUIEx::SetUITop(UIBase& page, TopBarOptions options) {
    page_ = page;
    pageName_ = page.Type().Name();
    options_ = std::move(options);
    ShowButtons();
    ShowFigures();
    FitTitle();
    // Only the call that turns isShown_ from false to true opens the bar. OnClose turns it back,
    // so the next SetUITop subscribes anew.
    if (!std::exchange(isShown_, true)) OnOpen();
}

void Com_TopUIEx::OnClose() {
    isShown_ = false;
    shown_.End();
}

void Com_TopUIEx::OnCreate() {
    Txt_PhysicalHuifu->SetText(LocalizationManager::GetFormatLocalString("UI_PHYSICAL_RECOVER_DESC",
                                                                         ConstantText("DEFAULT_PHYSICAL_RECOVER_TIME"),
                                                                         ConstantText("DEFAULT_PHYSICAL_RECOVER_NUM")));

    Tap(Tran_back, {.soundName = "ui_sound_effect_back"}, [this] { GoBack(); });
    Tap(Tran_Tool, ReturnToCity);
    Tap(Tran_Notice, [this] { OpenNotice(shown_); });
    Tap(Tran_Help, [this] { pageName_ == kFloatIslandPage ? OpenFloatIslandHelp() : OpenHelp(pageName_); });
    Tap(Tran_Property, [this] { OpenElementChart(Tran_Property); });
    Tap(Tran_Backpack, [] { OpenBackpack(); });
    Tap(Tran_Mail, [] { OpenMail(); });

    Tap(Tran_Strength, kPlain, [this] { physicalPanel_.Toggle(); });
    Tap(Tran_Execution, kPlain, [this] { executionPanel_.Toggle(); });
    Tap(Tran_Gold, kPlain, [] {});
    Tap(Tran_Diamonds, kPlain, [] {});
    Tap(Tran_StrengthenAdd, [] { OpenPhysicalBuy(); });
    Tap(Tran_ExecutionAdd, [] { OpenExecutionBuy(); });
    Tap(Tran_GoldAdd, [] { OpenGoldBuy(); });
    Tap(Tran_DiamondAdd, [] { OpenMall(ShopingMallTabType::DIAMOND); });
}

void Com_TopUIEx::OnOpen() {
    using namespace SharedEventMsg;
    // A new connection may bring other records without the single events, so kReconnected
    // refreshes the figures here and the mail below.
    for (const auto event : {RefreshPlayerProperty, RefreshPlayerLevelChange, ACTIVITY_CURRENCY_CHANGE,
                             BackpackItemChangeUI, kReconnected})
        shown_.Listen(event, [this] { ShowFigures(); });
    for (const auto event : {MailREADUI, MailChangeUI, kReconnected}) shown_.Listen(event, [this] { ShowMail(); });
    ShowMail();
    WatchRedPoint(shown_, Img_BackpackRed, [] { return BackpackManager::Instance().HasRedPoint(); });

    physicalPanel_.JumpTo(false);
    executionPanel_.JumpTo(false);
    shown_.Listen(MsgHidenDomritoryUI, [this] {
        physicalPanel_.Fold();
        executionPanel_.Fold();
    });
    // The times are shown before stamina is asked for; the answer to that request shows them once
    // more.
    const auto tick = [this] {
        ShowTimes();
        AskForStaminaIfDue();
    };
    shown_.Listen(ActionFlushTime, [this] { ShowTimes(); });
    shown_.Every(1, tick);
    // Without this call the countdowns would keep their old texts until the first second has
    // passed.
    tick();

    // The tutorial waits for the end of the fade. If the page closes before, it ends the count itself.
    UIAnimPlayStart();
    const auto fade = Owner().GetOrAdd<FadeGroup>();
    fade->SetAlpha(0);
    shown_.Own(FadeTo(fade, 1, kBarFadeSeconds).Unscaled().OnComplete([this] { UIAnimPlayEnd(); }));
}

void Com_TopUIEx::ShowButtons() {
    const bool hasTitle = !options_.title.empty();
    Txt_UIName->SetText(hasTitle ? LocalizationManager::GetLocalString(options_.title) : "");
    // The left background serves both the title and the back button, so either is enough to show
    // it.
    Tran_Leftbg->SetActive(hasTitle || options_.showBack);
    Tran_back->SetActive(options_.showBack);
    Tran_Tool->SetActive(options_.showBackCity);
    Tran_Notice->SetActive(options_.showNotice);
    // The option alone doesn't show the button: the page must also have a help entry. The float
    // island page is let through without one, since its button opens a page of its own.
    Tran_Help->SetActive(options_.showHelp && (pageName_ == kFloatIslandPage || HasHelp(pageName_)));
    // No option controls this button; the table of constants alone names the pages that have it.
    Tran_Property->SetActive(OffersElementChart(pageName_));
    Tran_Rightbg->SetActive(options_.showRight);
    Tran_Strength->SetActive(options_.showPhysical);
    Tran_Execution->SetActive(options_.showExecution);
}

void Com_TopUIEx::ShowFigures() {
    const auto& player = PlayerDataManager::Instance();
    const auto* level = PlayerLevelExpCSVData::Instance().Lookup(player.Level);
    // Only the held amount is grouped: 1200 with a limit of 160 reads "1,200/160". A level without
    // a row in the table gives "1,200/0" instead of a failure.
    ShowAmount(*Txt_Strength, fmt::format("{}/{}", Grouped(player.CurPhysical()), level ? level->PhyscalLimit : 0));
    ShowAmount(*Txt_Execution, fmt::format("{}/{}", Grouped(player.GetSpecail(pb::SPECIAL_EXECUTION)),
                                           ConstantText("DEFAULT_ACTION_POINT_LIMIT")));
    ShowAmount(*Txt_Gold, Grouped(player.GetSpecail(pb::SPECIAL_GOLD)));
    ShowAmount(*Txt_Diamonds, Grouped(player.GetSpecail(pb::SPECIAL_DIAMOND)));
    counters_.Show(HeldCurrencies(options_), &Com_ActivityCurrency::Refresh);
    // Show has to run first, as the count is that of the counters just made. A page that asks for
    // no currency gets no empty strip.
    Util::SetActive(counters_.Parent(), counters_.Count() > 0);
}

void Com_TopUIEx::FitTitle() {
    // The margins, the two buttons before the title, and the gaps.
    constexpr float kAroundTitle = 304;
    // The right part may just have gained or lost counters and buttons. Its width is read in the
    // next statement, so the layout must be brought up to date now.
    RebuildLayout(Tran_Right);
    // A bar 1920 wide with a right part of 900 leaves 1920 - 900 - 304 = 716 for the title. With a
    // right part of 1700 the rest would be -84, and the title gets 0.
    Txt_UIName->Owner().SetWidth(std::max(0.f, Owner().Width() - Tran_Right->Width() - kAroundTitle));
}

void Com_TopUIEx::ShowTimes() {
    Txt_PhysicaTime->SetText(CountdownTo(PlayerDataManager::Instance().PhysicalNextFlushTime));
    Txt_Time->SetText(CountdownTo(DormitoryManager::Instance().ActionFlushTime()));
}

void Com_TopUIEx::ShowMail() {
    const int unread = MailManager::Instance().MailRedTipsNum();
    // The badge is hidden at zero, so the "0" written below isn't seen.
    Img_MailNum->SetActive(unread != 0);
    Txt_MailNum->SetText(std::to_string(unread));
}

// An action from the options replaces closing the page, so it has to close the page itself where
// that is wanted. Without one, the page is closed if it still exists.
void Com_TopUIEx::GoBack() {
    if (const auto back = options_.back) // a copy, since it may set other options
        back();
    else if (page_)
        page_->Close();
}

void Com_TopUIEx::AskForStaminaIfDue() {
    const auto due = PlayerDataManager::Instance().PhysicalNextFlushTime;
    // The value -1 stands for no moment at all; without the first test it would count as long
    // past, and stamina would be asked for at each tick. With a due of 1000, the first tick at
    // 1000 or later asks, provided that the login state allows requests. Until the moment is moved
    // on, the following ticks come here again. The guard ties the answer to shown_, as the bar may
    // be closed by then.
    if (due != -1 && due <= MiscUtil::CurrentTimestap() && LoginDataManager::Instance().MayAsk())
        PlayerDataDispatcher::Instance().SendFlushPhysical(shown_.Guard([this] { ShowTimes(); }));
}

} // namespace game

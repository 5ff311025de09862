/*
 * Wires the home screen's buttons to the features and keeps what it shows in step with the models.
 * OnCreate binds the taps once, while OnOpenUI subscribes anew each time, because the handlers and
 * timers taken through WhileOpen belong to one opening. Events don't carry display data into the
 * page: they call the same Show methods as Fill, which read the managers again. The scene of the
 * city behind the page is switched on and off along with it.
 */
#include "player/city/Page_MainCity.h"

#include "activities/Open.h"
#include "activities/model/ActivityManager.h"
#include "activities/model/ActivityModule.h"
#include "activities/model/ActivityviewModle.h"
#include "activities/model/WeeklyCardManager.h"
#include "card_detail/Open.h"
#include "cards/Open.h"
#include "cards/model/CardManager.h"
#include "cards/model/CardRequestDispatcher.h"
#include "common/model/ModelManager.h"
#include "common/model/PlayerGuideManager.h"
#include "common/widgets/RedPointManger.h"
#include "common/widgets/TopBar.h"
#include "dormitory/widgets/Com_TaskList.h"
#include "guild/model/FloatIslandManager.h"
#include "missions/Open.h"
#include "net/login/LoginDataManager.h"
#include "player/Open.h"
#include "player/city/CityManager.h"
#include "player/city/CityPopups.h"
#include "player/model/NewPlayerBookDispatcher.h"
#include "player/model/NewPlayerBookManager.h"
#include "player/model/PlayerDataManager.h"
#include "roles/Open.h"
#include "shop/Open.h"
#include "social/Open.h"
#include "ui/effects/UIGray.h"

namespace game {
namespace {

constexpr int kFirstRechargeOffer = 1;
constexpr Vec3 kToolIconFolded{0, 0, 45};

constexpr const char* kEnterSound = "ui_sound_effect_enter";
const TapStyle kEnterTap{.soundName = kEnterSound};

const game::Activity* LimitedGift() { return ActivityManager::Instance().FirstOpen(pb::ACTIVITY_LIMIT_GIFT); }

// A missing row means no. The value is trimmed and compared without regard to case, so "TRUE"
// counts and "1" doesn't.
bool HasRankLists() {
    const auto* row = DiscreteCSVData::Instance().getInfoByID("SYSTEM_RANK_LIST_EXSIT");
    return row && EqualIgnoringCase(Trimmed(row->Value), "true");
}

void ShowGuideAgain() { EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow); }

} // namespace

ENGINE_COMPONENT(Page_MainCity);

void Page_MainCity::OnCreate() {
    BindFeatures();
    BindOffers();
    assistant_.Init();
    // The tools start folded. This is set on creation only, so a later opening finds the panel as
    // it was left.
    tools_.JumpTo(false);
    comTaskList = UIManagerEx::Instance().OnCreatUI<Com_TaskList>(Tran_TaskListNode);
    if (CardManager::Instance().CheckExtractPoolOutData()) CardRequestDispatcher::Instance().ReqExtractCardInfo();
}

void Page_MainCity::OnOpenUI() {
    UIBase::OnOpenUI();
    // The event maps, and with them the offers and the red points, rest on these groups.
    ActivityModule::Instance().InitModule();
    Listen();
    ShowTopBar(*this, {.showBack = false, .showBackCity = false, .showNotice = true});
    WatchRedPoints();
    // Sets the icon straight to the angle that fits the panel, since a turn begun in OnToolClick
    // belongs to the opening in which it started.
    Tran_FuncTool->SetLocalRotation(tools_.Shown() ? Vec3() : kToolIconFolded);
    WhileOpen().Every(1, [this] { CheckNewPlayerBook(); });
    Util::SetActive(CityManager::Instance().MainScene(), true);
    GreetSoon();
}

void Page_MainCity::Fill() {
    comTaskList->Fill();
    ShowPlayer();
    ShowOffers();
    ShowTalentLock();
    RestartAdverts();
    assistant_.Show();
}

void Page_MainCity::OnCloseUI() {
    UIBase::OnCloseUI();
    // Counterpart of the switch in OnOpenUI: the scene is active while this page is open.
    Util::SetActive(CityManager::Instance().MainScene(), false);
}

// Go by the actions here, not by the node names: Tran_Announce opens the talents, Tran_Quest the
// card draw, and Tran_Gift the fight entry. ShowTalentLock relies on the first of these.
void Page_MainCity::BindFeatures() {
    const auto leadsTo = [this](const Button& button, Action open) { Tap(button, kEnterTap, std::move(open)); };
    leadsTo(Tran_Store, [] { OpenCardListAtStart(); });
    leadsTo(Tran_Role, [] { OpenRoleInfo(); });
    leadsTo(Tran_Adventure, [] { CityManager::Instance().OpenSandTable(); });
    leadsTo(Tran_Gift, [] { FightEntry().Open(); });
    leadsTo(Tran_Announce, [] { OpenTalents(); });
    leadsTo(Tran_Quest, [] { OpenCardDraw(); });
    leadsTo(Tran_Fighting, [] { OpenDungeons(); });
    leadsTo(Tran_Task, [] { OpenTasks(); });
    leadsTo(Tran_Shop, [] { OpenShop(); });
    leadsTo(Tran_HandBook, [] { OpenHandBook(); });
    leadsTo(Tran_Friend, [] { OpenFriends(); });
    leadsTo(GO_FuncTool, [this] { OnToolClick(); });
    Tap(Tran_NameSeting, {.soundName = kEnterSound, .shrinks = false}, Action(OpenProfile));
    Tap(Tran_WorldBoss, [] { OpenChallenges(); });
    Tap(GO_MainChat, [] { OpenLocalChat(); });
}

void Page_MainCity::BindOffers() {
    Tap(Tran_Activity, [] { OpenActivities(ActivityviewModle::kActivities); });
    Tap(Tran_Fare, [] { OpenActivities(ActivityviewModle::kWelfare); });
    Tap(Tran_NewPlayerBook, [] { OpenNewPlayerBook(); });
    Tap(Tran_FirstRecharge, [] { OpenActivityEntry(pb::ACTIVITY_LIST_FIRST_RECHARGE); });
    Tap(Tran_Ranks, [] { OpenRanks(); });
    Tap(Tran_MonthSign, [] { OpenMonthSign(); });
    Tap(Tran_BlackWeekCard, [] { OpenWeeklyCard(); });
    Tap(Tran_LimitGift, [] {
        // Looked up again on the tap, because the gift that brought the button into sight may have
        // ended since; then the tap does nothing.
        if (const auto* gift = LimitedGift()) OpenLimitGift(gift->ID);
    });
}

void Page_MainCity::Listen() {
    using namespace SharedEventMsg;
    WhileOpen(RefreshPlayerLevelChange, [this] {
        ShowPlayer();
        ShowOffers();
    });
    WhileOpen(RefreshPlayerProperty, [this] { ShowPlayer(); });
    WhileOpen(Fresh_Activity_Data, [this] {
        RestartAdverts();
        ShowOffers();
    });
    WhileOpen(NOTICE_CARD_POOL_CHANGE, [this] { RestartAdverts(); });
    // Each of these can change whether a button belongs on the page, and ShowOffers works all of
    // them out again instead of telling the events apart.
    for (const auto event : {NEW_PLAYER_BOOKTAP_CHECK_CALLBACK, NEW_PLAYER_BOOKTAP_OPEN, FLOATISLAND_FIGHT_OPEN,
                             FLOATISLAND_FIGHT_CLOSE, WEEKLY_CARD_ADD, WEEKLY_CARD_REMOVE, WEEKLY_CARD_REWARD})
        WhileOpen(event, [this] { ShowOffers(); });
    WhileOpen(MODEL_OPEN, [this] { ShowTalentLock(); });
    WhileOpen(MgrCardPool_CLOSE_IN_HANDLE, [] { CityPopups::Instance().QueueCardPool(); });
    WhileOpen().Listen(EventManagerEx::Instance(), MsgGuideNotify,
                       [this](const Event& event) { OnGuideNotify(event.Data<std::vector<int>>()); });
}

void Page_MainCity::GreetSoon() {
    // Asks again every half second until pop-ups may open, then queues them once for this opening.
    // If they may open from 1.2 seconds on, the checks at 0.5 and 1 fail and the one at 1.5 queues
    // them. Closing the page ends the waiting.
    WhileOpen().After(0.5f, [this] { CityPopups::MayOpen() ? CityPopups::Instance().QueueAll() : GreetSoon(); });
}

void Page_MainCity::ShowPlayer() {
    const auto& player = PlayerDataManager::Instance();
    Txt_PlayerName->SetText(player.PlayerName);
    Txt_PlayerLv->SetText(Format("Lv.{0}", player.Level));
    Img_ExpProgress->SetFill(PlayerDataManager::LevelProgress(player.Level, player.GetSpecail(pb::SPECIAL_EXP)));
    head_.Show(player.PortraitId, player.HeadFrame);
}

// Sets every node both ways, on or off, so it can run after any event and needs no knowledge of
// the state before.
void Page_MainCity::ShowOffers() {
    Tran_Activity->SetActive(ActivityviewModle::activitys(ActivityviewModle::kActivities));
    Tran_Fare->SetActive(ActivityviewModle::activitys(ActivityviewModle::kWelfare));
    // Any status but received keeps the button, so it is still there while the reward waits to be
    // collected.
    Tran_FirstRecharge->SetActive(PlayerDataManager::Instance().GetFirstRechargeStatuByCfgId(kFirstRechargeOffer) !=
                                  pb::FIRST_RECHARGE_RECIVED);
    Tran_LimitGift->SetActive(LimitedGift() != nullptr);
    Tran_BlackWeekCard->SetActive(WeeklyCardManager::Instance().View());
    Tran_Ranks->SetActive(HasRankLists());
    Tran_NewPlayerBook->SetActive(NewPlayerBookManager::Instance().IsOpen());
    // The sign needs both: the island is open now, and the player has unlocked the feature.
    Img_FloatIslandOpen->SetActive(FloatIslandManager::Instance().IsFIOpen() &&
                                   ModelManager::Instance().Check(pb::FLOAT_ISLAND, false));
}

// Runs again on MODEL_OPEN, so the open case has to undo the grey that an earlier call laid on the
// button. The button is greyed here but its tap stays bound.
void Page_MainCity::ShowTalentLock() {
    const bool open = ModelManager::Instance().Check(pb::TALENT_MODEL, false);
    Txt_AnnounceLock->Owner().SetActive(!open);
    if (open) return UIGray::RecoverySceneObject(Tran_Announce);
    Txt_AnnounceLock->SetText(ModelManager::OpenTxt(pb::TALENT_MODEL));
    UIGray::SetSceneObjectGraphicGray(Tran_Announce);
}

void Page_MainCity::RestartAdverts() {
    adverts_.Restart();
    comTaskList->Rst();
}

void Page_MainCity::OnToolClick() {
    // Taps during a slide are dropped. The icon's turn and the panel's slide both take one second,
    // so they stay in step as long as neither is started halfway.
    if (tools_.Slides()) return;
    // While the tutorial holds the tools open, a tap doesn't fold them but brings the tutorial's
    // step up again.
    if (tools_.Shown() && PlayerGuideManager::Instance().OpenToolFlag) return ShowGuideAgain();
    const bool show = !tools_.Shown();
    WhileOpen().Own(TurnTo(Tran_FuncTool, show ? Vec3() : kToolIconFolded, 1));
    // The callback waits for the end of the slide, so the tutorial and the red point on the tool
    // button are refreshed with the panel at rest.
    tools_.SlideTo(show, [this] {
        ShowGuideAgain();
        RedPointManger::Instance().InitUI(Img_toolRP);
    });
}

// The book is asked about once its closing time has passed, a tab as soon as its opening time is
// reached. At 1000, a closing time of 1000 doesn't ask yet but 999 does, while a tab opening at
// 1000 is already due. The models aren't changed here, so the question comes again each second, as
// far as MayAsk allows, until the book or its locked tabs have changed.
void Page_MainCity::CheckNewPlayerBook() {
    const auto& book = NewPlayerBookManager::Instance();
    if (!book.IsOpen() || !LoginDataManager::Instance().MayAsk()) return;
    const auto now = MiscUtil::CurrentTimestap();
    if (book.ClostTime < now) NewPlayerBookDispatcher::Instance().SendReqNewPlayerBookCheck();
    // Due tabs are gathered first so that one request covers them all; without any, none is sent.
    std::vector<int> dueTabs;
    for (const auto& tab : book.GetLockTaps())
        if (tab.OpenTime <= now) dueTabs.push_back(tab.TapId);
    if (!dueTabs.empty()) NewPlayerBookDispatcher::Instance().SendReqNewPlayerBookTapCheck(dueTabs);
}

void Page_MainCity::OnGuideNotify(const std::vector<int>& operation) {
    // At least three numbers are needed, and the second must be 1. The third picks the building:
    // {5, 1, 1} means the dormitory, {5, 1, 2} the activity building, and {5, 2, 1} is ignored.
    // The first isn't read here.
    if (operation.size() < 3 || operation[1] != 1) return;
    const bool dormitory = operation[2] == 1;
    const auto scene = CityManager::Instance().MainScene();
    const auto camera = Camera::Main();
    if (!scene || !camera) return;
    const auto building =
        scene->Find(dormitory ? "Scene/Animation/dormitory/dormitoryimg" : "Scene/Animation/activity/activityimg");
    if (!building) return;
    // The scene and the page have different cameras, so the place goes from the world to the
    // screen through the main camera, and from there into the page through the UI camera. It is
    // worked out once per message and doesn't follow the building if the city moves afterwards.
    const Vec2 onScreen = camera->WorldToScreen(building->Position()).XY();
    if (const auto onPage = ScreenToLocal(Owner(), onScreen, UIManagerEx::Instance().UICamera()))
        (dormitory ? Dormitory : Activity)->SetLocalPosition(*onPage);
}

} // namespace game

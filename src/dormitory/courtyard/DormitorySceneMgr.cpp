/*
 * Loads the courtyard, raises it into view and fades its page in, and later takes both away again.
 * Open leads through Show to ShowPage; Close either wipes straight to the city or fades the page
 * out and goes on to Sink. The moves and guarded callbacks belong to moving_, which Open, Hide and
 * Release end first so that an earlier way cannot run on into the new one. Being in sight and
 * being in the dormitory are separate states: the second begins only when the page has faded in.
 */
#include "dormitory/courtyard/DormitorySceneMgr.h"

#include "dormitory/courtyard/Page_Dormitory.h"
#include "dormitory/model/DormitoryManager.h"
#include "engine/ui/Canvas.h"
#include "framework/assets/AssetPoolManager.h"
#include "player/Open.h"

namespace game {

ENGINE_COMPONENT(DormitorySceneMgr);

namespace {

constexpr Vec3 kBelowTheScreen{0, -15, 0};
constexpr float kYawComingIn = 20, kYawGoingOut = -10;

void CloseCourtyard() {
    DormitorySceneMgr::Instance().Hide();
    UIManagerEx::Instance().closeUIInRoot<Page_Dormitory>();
}

/// Makes the page invisible and untouchable, and returns the group by which it is faded in.
Ref<FadeGroup> VeilCourtyardPage(Page_Dormitory& page) {
    page.SetEnableClick(false);
    const auto group = page.Owner().GetOrAdd<FadeGroup>();
    group->SetAlpha(0);
    return group;
}

} // namespace

void DormitorySceneMgr::Open() {
    moving_.End();
    // A page that is still open is veiled at once, so it does not stand there while the courtyard
    // moves in.
    if (const auto page = UIManagerEx::Instance().GetUI<Page_Dormitory>()) VeilCourtyardPage(*page);
    if (dormitoryScene_) return Show();

    // The guard drops the call when moving_ has ended before the node arrives.
    const auto wanted = moving_.Guard([this](Ref<Node> town, bool& taken) {
        taken = true;
        dormitoryScene_ = town;
        if (town) {
            town->SetParent({});
            controller_ = town->Get<DormitoryControler>();
        }
        // Also reached when loading gave no node. The page then opens alone, and the next Open
        // tries to load again.
        Show();
    });
    AssetPoolManager::Instance().LoadAsync("scene/town.bundle", "Town", [keep = wanted](Ref<Node> town) mutable {
        bool taken = false;
        keep(town, taken);
        // A node that arrived too late has no owner, so it goes back to the pool here.
        if (town && !taken) AssetPoolManager::Instance().Release(town);
    });
}

void DormitorySceneMgr::Close() {
    const auto page = UIManagerEx::Instance().GetUI<Page_Dormitory>();
    if (DormitoryManager::Instance().HadEnterDormitory || !page) {
        // This way leaves moving_ and inDormitory_ alone until CloseCourtyard calls Hide.
        return WipeToPage("Page_MainCity", [] {
            CloseCourtyard();
            ArriveFromDormitory();
        });
    }
    moving_.End();
    // Cleared before the fade, which stops swipes at once although the courtyard is still in
    // sight.
    inDormitory_ = false;
    page->SetEnableClick(false);
    moving_.Own(FadeTo(page->Owner().GetOrAdd<FadeGroup>(), 0, 0.5f).OnComplete([this] { Sink(); }));
}

bool DormitorySceneMgr::Hide() {
    moving_.End();
    inDormitory_ = false;
    // Tested after the resets, so a courtyard that is loading or already hidden also has its moves
    // ended.
    if (!InSight()) return false;
    dormitoryScene_->SetActive(false);
    return true;
}

void DormitorySceneMgr::Release() {
    moving_.End();
    inDormitory_ = false;
    controller_ = {};
    // Emptying the reference makes the next Open load the courtyard again.
    if (const auto town = std::exchange(dormitoryScene_, {})) AssetPoolManager::Instance().Release(town);
}

void DormitorySceneMgr::EnterBuild(int roomId) {
    // Kept because the event at the end of a flight brings no room id; OnEnterCenter reads it from
    // here.
    roomId_ = roomId;
    controller_ ? controller_->EnterBuild(roomId) : OnEnterCenter(false);
}

void DormitorySceneMgr::OnEnterCenter(bool anim) {
    if (const auto page = UIManagerEx::Instance().GetUI<Page_Dormitory>()) page->OnEnterCenter(roomId_, anim);
}

void DormitorySceneMgr::Show() {
    auto& dormitory = DormitoryManager::Instance();
    // For a player who is here already, only a hint turns the courtyard.
    const auto area = inDormitory_ ? dormitory.TakeHintedArea() : dormitory.FindBestArea();
    GameAudioMgr::Instance().PlaySceneMusic(eGameSceneType::Dormitory);
    if (!dormitoryScene_) return ShowPage(); // the rooms can be used without their scenery

    dormitoryScene_->SetActive(true);
    // Without an area the courtyard keeps the side it faced before.
    if (controller_ && area) controller_->InitDormitoryStatus(static_cast<DormitoryStatus>(*area));
    dormitoryScene_->SetLocalPosition(kBelowTheScreen);
    dormitoryScene_->SetLocalRotation({0, kYawComingIn, 0});
    moving_.Own(TurnTo(dormitoryScene_, {}, 1).Ease(Ease::OutCubic));
    // The rise takes half the time of the turn, so the page is asked for while the courtyard is
    // still turning.
    moving_.Own(MoveInWorldTo(dormitoryScene_, {}, 0.5f).Ease(Ease::OutCubic).OnComplete([this] { ShowPage(); }));
}

void DormitorySceneMgr::ShowPage() {
    const bool opens = UIManagerEx::Instance().OpenUI<Page_Dormitory>(moving_.Guard([this](Page_Dormitory& page) {
        page.InitData();
        moving_.Own(FadeTo(VeilCourtyardPage(page), 1, 1).OnComplete([this, page = Ref(&page)] {
            page->SetEnableClick(true);
            inDormitory_ = true;
            // Posted last, when the page takes clicks and InDormitory is already true.
            EventManager::Instance().PostNotification(SharedEventMsg::MsgGuideShow);
        }));
    }));
    if (opens) return;
    // The city is out of sight, and without the page nothing leads back to it.
    Hide();
    ArriveFromDormitory();
}

void DormitorySceneMgr::Sink() {
    if (dormitoryScene_) {
        moving_.Own(MoveInWorldTo(dormitoryScene_, kBelowTheScreen, 1).Ease(Ease::InCubic));
        moving_.Own(TurnTo(dormitoryScene_, {0, kYawGoingOut, 0}, 1).Ease(Ease::InCubic));
    }
    // Starts the clouds 0.2 seconds before the sinking ends, and also runs without scenery. Both
    // callbacks are plain functions outside the guard of moving_, which CloseCourtyard itself ends
    // through Hide.
    moving_.After(0.8f, [] { PlayCloudTransition(CloseCourtyard, ArriveFromDormitory); });
}

} // namespace game

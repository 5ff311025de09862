#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "common/model/ModelManager.h"
#include "engine/scene/Node.h"
#include "framework/base/Singleton.h"
#include "player/city/CityRedPoints.h"
#include "tables/Protocol.h"
#include "ui/dialogs/Page_Dialog.h"
#include "ui/masks/Page_backMask.h"
#include "ui/pages/UIManagerEx.h"

/// What the city asks of the rest of the game, by who answers. A page is named by its class and handed over as its
/// node. As with a Port, what nobody answers does nothing and gives false or empty.
namespace game {

/// The first seven go to the pages themselves. The shared pages and the red points answer the others.
class CityPages {
public:
    using Opened = std::function<void(Ref<Node> page)>;
    virtual ~CityPages() = default;

    /// Asks the gate first. `opened` may be empty. A page that the client doesn't have is passed over.
    virtual void Open(std::string_view page, Opened opened) {
        if (!ComponentType::Find(page)) return;
        UIManagerEx::Instance().OpenUI(page, [opened](UIBase& open) {
            if (opened) opened(open.Owner());
        });
    }
    virtual bool IsOpen(std::string_view page) { return UIManagerEx::Instance().checkTargetUIActive(page); }
    /// One that is not open is fine.
    virtual void Close(std::string_view page) { UIManagerEx::Instance().closeUIInRoot(page); }
    virtual void CloseAll() { UIManagerEx::Instance().closeAllUI(); }

    virtual void Cover(Ref<Node> wipe, Action done) { wipe->Get<Page_backMask>()->PlayEnter(std::move(done)); }
    virtual void Uncover(Ref<Node> wipe, Action done) { wipe->Get<Page_backMask>()->PlayOut(std::move(done)); }

    /// The texts are localised already.
    virtual void Ask(std::string title, std::string text, std::vector<DialogCallback> buttons) {
        Page_Dialog::Show(std::move(title), std::move(text), {}, std::move(buttons));
    }

    /// Page_Sort::Destory.
    virtual void ForgetSortActions() {}
    /// RedPointManger::Put: `refresh` runs at each of these events of the scene.
    virtual void PutRedPoint(Ref<Node> /*point*/, Action /*refresh*/, std::vector<std::string> /*events*/) {}
};

/// Asks ModelManager. The navigation answers the two jumps.
class CityGate {
public:
    virtual ~CityGate() = default;

    /// Without a tip.
    virtual bool IsOpen(pb::ModelType feature) { return ModelManager::Instance().Check(feature, false); }
    /// What the player has to do to open it.
    virtual std::string OpenTxt(pb::ModelType feature) { return ModelManager::OpenTxt(feature); }
    /// Tells the player why not. A page that the client doesn't have is refused too, since the wipe would wait for it.
    virtual bool CheckCanOpenPage(std::string_view page) {
        return ModelManager::Instance().CheckCanOpenPage(page) && ComponentType::Find(page);
    }

    /// Whether the next move there is covered by the wipe. The one after it is in any case.
    virtual bool NeedDormitoryLoading() { return ModelManager::Instance().NeedDormitoryLoading; }
    virtual void SetNeedDormitoryLoading() { ModelManager::Instance().NeedDormitoryLoading = true; }
    virtual bool NeedSandTableLoading() { return ModelManager::Instance().NeedSandTableLoading; }
    virtual void SetNeedSandTableLoading() { ModelManager::Instance().NeedSandTableLoading = true; }

    /// Jumps to the feature that began the last fight; false when none was noted.
    virtual bool JumpToFightSource() { return false; }
    /// What follows such a jump in the next frame.
    virtual void SpecialJump() {}
    virtual void ClearJumpParam() { ModelManager::Instance().param.clear(); }
    /// Plays the next story that waits because a feature has opened.
    virtual void TriggerStoryCache() { ModelManager::Instance().TriggerStoryCache(); }
};

/// The pages and the scene of the dormitory answer.
class CityDormitory {
public:
    virtual ~CityDormitory() = default;

    /// Page_Dormitory::InitData.
    virtual void InitPage(Ref<Node> /*page*/) {}
    virtual void OpenScene() {}
    /// Hides its scene, if there is one, and notes that the player is not in it.
    virtual void Leave() {}

    /// ExperienceTipsManager::init.
    virtual void BeginExperienceTips() {}
    /// The main scene ends: releases DormitorySceneMgr, then ExperienceTipsManager.
    virtual void Release() {}
};

/// The chapter map answers.
class CitySandTable {
public:
    virtual ~CitySandTable() = default;

    /// SandtableAnimManager::Move.
    virtual void Move() {}

    // The map is open when the others are called.
    /// Both remove the mission that the server has reported as finished, with its marker.
    virtual void FinishEventMission() {}
    virtual void FinishHideMission() {}
    /// Brings a position of event missions into view.
    virtual void JumpToEventMission(int /*positionId*/) {}
};

/// Each of them puts its answer here at start.
struct CityPorts : Singleton<CityPorts> {
    std::shared_ptr<CityPages> pages = std::make_shared<CityPages>();
    std::shared_ptr<CityGate> gate = std::make_shared<CityGate>();
    std::shared_ptr<CityDormitory> dormitory = std::make_shared<CityDormitory>();
    std::shared_ptr<CitySandTable> sandTable = std::make_shared<CitySandTable>();
};

/// The component on the scene of the city that plays its entry and takes its swipes: MainSceneMgr.
class ICityScene {
public:
    /// Whether it takes swipes.
    bool CanTouch = false;

    /// Plays the entry once.
    virtual void OnEnter(Ref<Node> root) = 0;
    /// Loops the way back into the city, until OnEnter.
    virtual void BeginEnter() = 0;

protected:
    ~ICityScene() = default;
};

} // namespace game

#pragma once
#include "dormitory/courtyard/DormitoryControler.h"
#include "framework/base/MonoSingleton.h"
#include "ui/kit/Scope.h"

namespace game {

/// Brings the courtyard in over the city and takes it away again, each time with Page_Dormitory. The courtyard is
/// loaded once for each main scene.
class DormitorySceneMgr final : public GlobalMonoSingleton<DormitorySceneMgr> {
public:
    /// Whether the player is in the dormitory: from the moment at which its page can be used until he leaves.
    bool InDormitory() const { return inDormitory_; }
    /// Whether the courtyard is on the screen, also while it still moves in.
    bool InSight() const { return dormitoryScene_ && dormitoryScene_->ActiveSelf(); }
    /// Returns an absent reference until the courtyard has arrived.
    Ref<DormitoryControler> Controller() const { return controller_; }

    void Open();
    /// Moves back to the city.
    void Close();
    /// Hides the courtyard at once, and stops all moves. Returns whether it was in sight.
    bool Hide();
    /// Gives the courtyard back to its pool.
    void Release();

    /// Flies into a room. The page is told of the arrival by OnEnterCenter; `anim` says whether there was a flight.
    void EnterBuild(int roomId);
    void OnEnterCenter(bool anim);

private:
    void Show();
    void ShowPage();
    void Sink();

    Ref<Node> dormitoryScene_;
    Ref<DormitoryControler> controller_;
    bool inDormitory_ = false;
    int roomId_ = 0;
    /// Owns the way in or out.
    Scope moving_;
};

} // namespace game

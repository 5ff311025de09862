#pragma once
#include "dormitory/model/DormitoryRecords.h"
#include "engine/ui/Slider.h"
#include "framework/base/MonoSingleton.h"
#include "ui/kit/SlidePanel.h"

namespace game {

/// A task with its unit and its progress.
class Com_DormitoryTaskTip final : public UIBase {
public:
    void Fresh(const DormitoryTask& task);

private:
    View<Text> taskName{this, "Txt_TaskName"};
    View<Image> taskHead{this, "Img_TaskHead"};
    View<Node> taskTag{this, "GO_TaskTag"};
    View<Slider> taskProgress{this, "Sli_TaskProgress"};
};

/// The banner that tells of each change of an accepted task, one after another. The city keeps it open.
class Page_DormitoryTaskTip final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::MaskUI); }
    void OnOpenUI() override;
    void ShowNext();

    View<Com_DormitoryTaskTip> taskTip{this, "TaskTip"};
    SlidePanel banner_{this, "TaskTip", {.away = {0, 1.25f}}};
};

/// The picture and the name of a new experience.
class Com_ExperienceReward final : public UIBase {
public:
    void Refresh(int expId);

private:
    View<Image> Img_bg{this, "Img_bg"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// Presents the experiences that are new, one for each tap.
class Page_ExperienceReward final : public UIBase {
private:
    void OnCreate() override;
    void ShowNext();

    View<Com_ExperienceReward> reward_{this, "Reward"};
};

/// Opens Page_ExperienceReward when the main scene is entered with new experiences, and when one arrives there.
class ExperienceTipsManager final : public GlobalMonoSingleton<ExperienceTipsManager> {
public:
    void init();
    void Release() { listening_.End(); }
    static void tips();

private:
    Scope listening_;
};

} // namespace game

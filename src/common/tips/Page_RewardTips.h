#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/rewards/ResourceItem.h"
#include "ui/pages/UIBase.h"

namespace game {

/// One rising tip: a picture and "+3".
class Com_RewardTips final : public UIBase {
public:
    void Refresh(const ResourceItem& item);

private:
    View<Image> Img_item{this, "Img_item"};
    View<Text> Txt_Num{this, "Txt_Num"};
};

/// Lets small rewards rise and fade, one shortly after the other, and closes when the last one has faded. It takes no
/// touches. The queue is DormitoryManager::mTipsItem, because the tips wait there during a date.
class Page_RewardTips final : public UIBase {
public:
    /// Begins to show the queue, unless it is being shown.
    void DoItemTips();

private:
    void OnCreate() override;
    void ShowNext();
    void Launch(const ResourceItem& item);

    bool running_ = false;
    /// The number of tips that are on the screen.
    int rising_ = 0;
};

} // namespace game

#pragma once
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Text.h"
#include "tables/cards/Summon.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The pop-up that advertises a card pool with one of its cards. Its two styles differ only in their layouts.
class Page_Advertment : public UIBase {
public:
    void InitData(const SummonCSVDataInfo& pool) { conf = &pool; }

private:
    void OnCreate() override;
    void OnOpenUI() override;
    void onClose();
    void onJump();

    View<Node> Shade{this, "Shade"}, GO_Close{this, "GO_Close"}, GO_Jump{this, "GO_Jump"}, UIAni_Bg{this, "UIAni_Bg"};
    View<SkeletonGraphic> SkeG_Card{this, "SkeG_Card"};
    View<Text> Txt_Pool{this, "Txt_Pool"}, Txt_Card{this, "Txt_Card"};
    const SummonCSVDataInfo* conf = nullptr;
};

class Page_Advertment1 final : public Page_Advertment {};
class Page_Advertment2 final : public Page_Advertment {};

} // namespace game

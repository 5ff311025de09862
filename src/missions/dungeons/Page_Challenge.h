#pragma once
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The hub of the fights with and against other players: world boss, arena, forts and float island.
class Page_Challenge final : public UIBase {
private:
    void SetDefaultParam() override { SetUIType(eUIType::StackUI); }
    void OnCreate() override;
    void OnOpenUI() override;
    void Fill() override;
    void ShowFloatIsland();

    View<Node> GO_WorldBoss{this, "GO_WorldBoss"}, GO_SinglePvp{this, "GO_SinglePvp"}, GO_Fort{this, "GO_Fort"};
    View<Node> GO_FloatIsland{this, "GO_FloatIsland"}, Img_FloatIslandOpen{this, "Img_FloatIslandOpen"};
    View<Node> Tran_Lock{this, "Tran_Lock"};
    View<Text> Txt_WorldBossLock{this, "Txt_WorldBossLock"};
};

} // namespace game

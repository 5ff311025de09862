#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/activities/NewPlayerBook.h"
#include "ui/widgets/ToggleGroup.h"

namespace game {

/// The tab of one puzzle of the book. A locked puzzle can be looked at too.
class Com_NewPlayerBookPuzzleToggle final : public CheckToggleGroupItem {
public:
    /// Shows the tab of a puzzle. When the row is null, the tab is disabled.
    void Refresh(const NewPlayerPuzzleCSVDataInfo* puzzle);

    bool CheckEnable(ToggleGroupItem&) override { return puzzle_ != nullptr; }
    void OnStateChange(bool selected, ToggleGroupItem&) override;
    using CheckToggleGroupItem::CheckEnable, CheckToggleGroupItem::OnStateChange;

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Image> Img_Select{this, "Img_Select"};
    View<Node> Img_Lock{this, "Img_Lock"};
    const NewPlayerPuzzleCSVDataInfo* puzzle_ = nullptr;
};

/// The cover of one chunk of a puzzle's picture. A tap spends a chip to take it away.
class Puzzle final : public UIBase {
public:
    void OnCreate() override;
    /// Shows the cover of a chunk that is still covered. When the row is null, there is no cover.
    void SetData(const NewPlayerPuzzleChunkCSVDataInfo* chunk);

private:
    void Uncover() const;

    View<Image> Img_Cover{this, "Img_Cover"};
    const NewPlayerPuzzleChunkCSVDataInfo* chunk_ = nullptr;
};

enum class NewPlayerBookChipState { Lock, NextRecive, WaitingRecive, Recived };

/// A tier on the bar of the puzzle value, which gives a chip once it is reached.
class Com_NewPlayerBookReward final : public UIBase {
public:
    using Tier = const NewPlayerChipExchangeCSVDataInfo*;

    void Refresh(Tier tier);

    static NewPlayerBookChipState GetStatus(Tier tier);
    /// The value of the tier before this one; 0 for the very first.
    static int ValueBefore(Tier tier);
    /// Asks for the chip of the tier, if that is waiting.
    static void Exchange(Tier tier);

private:
    View<Image> Img_Bg{this, "Img_Bg"}, Img_Reward{this, "Img_Reward"};
    View<Text> Txt_Value{this, "Txt_Value"};
};

/// The colour of the name on a tab of the book.
Color BookTabColor(bool selected);

} // namespace game

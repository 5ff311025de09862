#pragma once
#include "cards/model/CompareStruct.h"
#include "common/widgets/Com_Menu.h"

namespace game {

/// The two menus above a list of grain prints: by what it is sorted, and in which direction. It begins with the lowest
/// level first, and keeps the player's choice for as long as its page lives.
class GPSort final : public UIBase {
public:
    /// `changed` is called after each choice.
    void Init(Action changed);
    CompareType ctype() const;
    bool reverse() const { return orderMenu_->Select() == kHighToLow; }

private:
    static constexpr int kHighToLow = 1;

    /// The entries of one menu, by the keys of their texts.
    struct Entries final : IMenuController {
        std::vector<std::string_view> keys;
        Action changed;

        int GetMenuCount() override { return static_cast<int>(keys.size()); }
        std::string GetMenuValueByIndex(int index) override;
        void SelectMenu(int index) override;
    };

    View<Com_Menu> typeMenu_{this, "Tran_SortType"}, orderMenu_{this, "Tran_SortOrder"};
    Entries types_, orders_;
};

} // namespace game

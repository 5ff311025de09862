#pragma once
#include "engine/ui/Text.h"
#include "ui/kit/Strip.h"

namespace game {

/// Says what the entries of a menu are, and what choosing one does. Mostly the page is the controller.
class IMenuController {
public:
    virtual int GetMenuCount() = 0;
    virtual std::string GetMenuValueByIndex(int index) = 0;
    virtual void SelectMenu(int index) = 0;

protected:
    ~IMenuController() = default;
};

/// One entry of a menu.
class Com_MenuItem final : public UIBase {
public:
    void Refresh(const std::string& name, bool chosen);

private:
    View<Node> Img_Select{this, "Img_Select"};
    View<Text> Txt_Value{this, "Txt_Value"};
};

/// A drop-down menu, 360 by 96. Its list stays open until the player taps beside it. In a layout it comes after what
/// the list is to cover.
class Com_Menu final : public UIBase {
public:
    /// Builds the entries and chooses the first. The controller has to live as long as the menu.
    void Init(IMenuController& controller);
    /// Chooses an entry and tells the controller. An index without an entry is ignored.
    void OnSelect(int index);
    int Select() const { return select_; }

private:
    void OnCreate() override;
    void ShowList(bool open);

    View<Node> Tran_Menu{this, "Tran_Menu"}, Img_State{this, "Img_State"};
    View<Node> Tran_List{this, "Tran_List"}, Tran_Mask{this, "Tran_Mask"};
    View<Text> Txt_Value{this, "Txt_MenuValue"};
    Strip<Com_MenuItem> items_{this, "Tran_Content"};
    IMenuController* controller_ = nullptr;
    std::vector<std::string> names_;
    int select_ = 0;
};

} // namespace game

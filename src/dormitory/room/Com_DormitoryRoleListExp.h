#pragma once
#include "dormitory/model/DormitoryRecords.h"
#include "ui/kit/RowList.h"

namespace game {

/// An experience. A heart marks those of the unit that is shown.
class Com_Experience final : public UIBase {
public:
    void Refresh(const Experience& experience, bool heartMine, bool selected);

private:
    View<Image> Img_Content{this, "Img_Content"};
    View<Node> GO_Select{this, "GO_Select"}, GO_Heart{this, "GO_Heart"}, GO_new{this, "GO_new"};
    View<Text> Txt_ExpName{this, "Txt_ExpName"};
};

/// The tab of experiences. It lists all that are open, and gives one back to its unit with a story.
class Com_DormitoryRoleListExp final : public UIBase {
public:
    void RefreshExperience(int unitId);

private:
    void OnCreate() override;
    void Select(int index);
    void Give() const;
    bool IsMine(const Experience& experience) const;

    View<Image> Img_ExpGive{this, "Img_ExpGive"};
    View<Text> Txt_ExpGiveValue{this, "Txt_ExpGiveValue"};
    RowList<Com_Experience, Experience> list_{this, "List_ExpContent", {.cell = {306, 250}, .perLine = 3}};
    int unitId_ = 0;
};

} // namespace game

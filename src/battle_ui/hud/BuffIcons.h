#pragma once
#include "battle/BattleTypes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/View.h"
#include "ui/kit/Scope.h"

namespace game {

/// The icon of a buff, with its remaining turns and its stacks.
class BuffIconAnim final : public Component, public OwnsWidgets {
public:
    void BuffShow(const BuffDataEx& buff);
    void FreshTextNum(const BuffDataEx& buff);
    /// Shakes and fades, and then returns to the pool.
    void BuffHide();
    void BuffMove(Vec2 target, float delay);

private:
    View<FadeGroup> group{this, "group"};
    View<Node> Tran_Parent{this, "Tran_Parent"};
    View<Image> Img_buffBg{this, "Img_buffBg"}, Img_BuffIcon{this, "Img_BuffIcon"};
    View<Text> txt_duration{this, "txt_duration"}, txt_stackNum{this, "txt_stackNum"};
    Scope motion_, slide_;
};

/// The buff icons of one unit, in rows as wide as its node that stack upwards from its lower left corner. With the
/// field `centered` the node itself moves, so that a few icons stand over the middle of its parent.
class BuffIconController final : public Component {
public:
    static void Describe(Fields& fields);

    /// Replaces all icons by those of the buffs that the unit bears now.
    void ShowBuffsOf(const EntityTemplateEx& unit);
    void AddBuffIcon(const BuffDataEx& buff);
    void FreshBuffIcon(const BuffDataEx& buff);
    /// The icons behind it close the gap.
    void DeletBuffIcon(const BuffDataEx& buff);

    /// Returns the ids of those buffs of the unit that have an icon here. Those that can be dispelled come first.
    std::vector<int> ShownBuffsOf(const EntityTemplateEx& unit) const;

private:
    struct BuffIconData {
        int buffid;
        Ref<BuffIconAnim> iconAnim;
    };

    bool Has(int buffId) const;
    size_t RowMax() const;
    Vec2 SlotAt(size_t index) const;
    /// Called when there are more icons, or fewer.
    void Center();

    /// The icons in the order of their arrival, without those that are vanishing.
    std::vector<BuffIconData> icons_;
    bool centered_ = false;
    Scope centering_;
};

} // namespace game

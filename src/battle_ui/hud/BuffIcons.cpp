/*
 * Keeps a row of buff icons in step with the buffs of a unit. The controller holds one entry per
 * buff id, and the position in that list decides the slot, so removing an entry moves all later
 * icons. The icons come from a pool and animate themselves; a removed icon leaves the list at once
 * but returns to the pool only after it has vanished. Showing, adding and deleting therefore work
 * on the list alone and never wait for an animation.
 */
#include "battle_ui/hud/BuffIcons.h"

#include "battle/buffs/BuffDataEx.h"
#include "battle/units/Units.h"
#include "battle_ui/hud/HudAssets.h"
#include "engine/ui/TextOutline.h"

namespace game {
namespace {

// Width and height of a slot, and so the distance between the middles of neighbouring icons.
constexpr float kSlotSize = 60;
/// The animations of icons are laid out in frames of this length.
constexpr float kIconFrame = 1 / 30.f;
constexpr Color kBuffOutline{93 / 255.f, 117 / 255.f, 220 / 255.f, 1};
constexpr Color kDebuffOutline{214 / 255.f, 78 / 255.f, 78 / 255.f, 1};

// Joins both buff lists of the unit in a new list, the effective ones first. An id found in both
// appears twice.
BuffList AllBuffsOf(const EntityTemplateEx& unit) {
    BuffList all = unit.CurEffectiveBuff;
    all.insert(all.end(), unit.curEntityBuff.begin(), unit.curEntityBuff.end());
    return all;
}

} // namespace

ENGINE_COMPONENT(BuffIconAnim);
ENGINE_COMPONENT(BuffIconController);

// --- BuffIconAnim ----------------------------------------------------------------------------------------------------

void BuffIconAnim::BuffShow(const BuffDataEx& buff) {
    const auto& row = buff.buffInfo;
    FreshTextNum(buff);
    ShowSprite(Img_buffBg, "atlas/skill.bundle", row.IsBuff ? "ui_icon_buff_bg01" : "ui_icon_buff_bg02");
    ShowSprite(Img_BuffIcon, row.BundleBuffIcon, row.BuffIcon);
    for (const auto& outline : Owner().GetBelow<TextOutline>())
        outline->SetColor(row.IsBuff ? kBuffOutline : kDebuffOutline);

    // A pooled icon still has the tilt, the small scale and the zero alpha with which BuffHide
    // left it.
    group->SetAlpha(0);
    group->Owner().SetLocalRotation({});
    Tran_Parent->SetLocalScale(1);
    // Nothing shows for 11 frames, about 0.37 s. The icon then fades in and swells until frame 16,
    // and is back at its normal size by frame 20.
    motion_.Own(Sequence()
                    .Insert(11 * kIconFrame, FadeTo(Ref<FadeGroup>(group), 1, 5 * kIconFrame))
                    .Insert(11 * kIconFrame, ScaleTo(Tran_Parent, 1.1f, 5 * kIconFrame))
                    .Insert(15 * kIconFrame, ScaleTo(Tran_Parent, 1, 5 * kIconFrame)));
}

void BuffIconAnim::FreshTextNum(const BuffDataEx& buff) {
    // Buffs with IntervalBuff 1 count their interval, others their duration. A count below 1 and a
    // single stack are left blank.
    const int turns = buff.buffInfo.IntervalBuff == 1 ? buff.BuffInterval : buff.BuffDuration;
    txt_duration->SetText(turns >= 1 ? ToText(turns) : "");
    txt_stackNum->SetText(buff.CurStackCnt > 1 ? ToText(buff.CurStackCnt) : "");
}

void BuffIconAnim::BuffHide() {
    motion_.End();
    // A slide also scales Tran_Parent and would work against the shrinking.
    slide_.End();
    const auto vanish = Sequence()
                            .Insert(kIconFrame, FadeTo(Ref<FadeGroup>(group), 0, 0.3f))
                            .Insert(kIconFrame, ScaleTo(Tran_Parent, 0.4f, 0.3f));
    float angle = 14;
    // The exchange flips the sign each time, giving tilts of 14, -14, 14 and -14 degrees at frames
    // 1, 2, 4 and 8.
    for (const float frame : {1.f, 2.f, 4.f, 8.f})
        vanish.Insert(frame * kIconFrame, TurnTo(group->Owner(), {0, 0, std::exchange(angle, -angle)}, kIconFrame));
    motion_.Own(vanish).OnComplete([this] { ReturnToPool(*this); });
}

void BuffIconAnim::BuffMove(Vec2 target, float delay) {
    slide_.End();
    slide_.Own(Sequence()
                   .Insert(delay + kIconFrame, MoveAnchoredTo(Owner(), target, 5 * kIconFrame))
                   .Insert(delay + kIconFrame, ScaleTo(Tran_Parent, {1.15f, 0.85f, 1}, kIconFrame))
                   .Insert(delay + 2 * kIconFrame, ScaleTo(Tran_Parent, {0.85f, 1.1f, 1}, 0.1f))
                   .Insert(delay + 5 * kIconFrame, ScaleTo(Tran_Parent, 1, 0.1f)));
}

// --- BuffIconController ----------------------------------------------------------------------------------------------

void BuffIconController::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<BuffIconController>("centered", &BuffIconController::centered_);
}

void BuffIconController::ShowBuffsOf(const EntityTemplateEx& unit) {
    // The list is emptied before the icons hide, so a buff that remains gets a new icon while its
    // old one is still fading.
    for (const auto& icon : std::exchange(icons_, {})) icon.iconAnim->BuffHide();
    for (const auto& buff : AllBuffsOf(unit))
        if (buff->HasIcon()) AddBuffIcon(*buff);
}

void BuffIconController::AddBuffIcon(const BuffDataEx& buff) {
    // A buff that already has an icon only gets new numbers.
    if (Has(buff.BuffId)) return FreshBuffIcon(buff);
    const auto icon = TakeFromPool<BuffIconAnim>(Owner());
    if (!icon) return;
    icon->Owner().SetAnchors({}, {});
    // The size before the push is the index of the new icon, so the first one goes to slot 0.
    icon->Owner().SetAnchoredPosition(SlotAt(icons_.size()));
    icon->BuffShow(buff);
    icons_.push_back({buff.BuffId, icon});
    Center();
}

void BuffIconController::FreshBuffIcon(const BuffDataEx& buff) {
    for (const auto& icon : icons_)
        if (icon.buffid == buff.BuffId) icon.iconAnim->FreshTextNum(buff);
}

void BuffIconController::DeletBuffIcon(const BuffDataEx& buff) {
    const auto found = std::ranges::find(icons_, buff.BuffId, &BuffIconData::buffid);
    if (found == icons_.end()) return;
    const auto gap = static_cast<size_t>(found - icons_.begin());
    found->iconAnim->BuffHide();
    icons_.erase(found);
    // After the erase, the follower stands at the index of the gap. Higher indices wait longer:
    // index 1 for 8 frames, index 2 for 10, so the row closes as a ripple.
    for (size_t index = gap; index < icons_.size(); ++index)
        icons_[index].iconAnim->BuffMove(SlotAt(index), static_cast<float>(6 + 2 * index) * kIconFrame);
    Center();
}

std::vector<int> BuffIconController::ShownBuffsOf(const EntityTemplateEx& unit) const {
    std::vector<int> ids;
    for (const auto& buff : AllBuffsOf(unit))
        if (Has(buff->BuffId)) ids.push_back(buff->BuffId);
    return ids;
}

bool BuffIconController::Has(int buffId) const { return std::ranges::count(icons_, buffId, &BuffIconData::buffid) > 0; }

// A node 320 wide holds 5 icons. One narrower than a slot still holds 1, since SlotAt divides by
// this number.
size_t BuffIconController::RowMax() const { return static_cast<size_t>(std::max(Owner().Width() / kSlotSize, 1.f)); }

Vec2 BuffIconController::SlotAt(size_t index) const {
    // With 5 icons to a row, index 7 is column 2 of row 1, at {120, 60}.
    const size_t column = index % RowMax(), row = index / RowMax();
    return {kSlotSize * static_cast<float>(column), kSlotSize * static_cast<float>(row)};
}

void BuffIconController::Center() {
    if (!centered_ || icons_.empty()) return;
    // The icons are placed by their middles.
    const float last = SlotAt(std::min(icons_.size(), RowMax()) - 1).x;
    centering_.End();
    // Only the first row counts. With a width of 320 and 3 icons, the last middle is at 120 and
    // the node moves to x = 100.
    centering_.Own(MoveAnchoredXTo(Owner(), (Owner().Width() - last) / 2, 5 * kIconFrame));
}

} // namespace game

/*
 * Shows one of several options in a label and, on a click, opens a list to pick another. Open
 * builds the list from scratch below the outermost canvas: a shade over the page, a frame that
 * cuts off and scrolls, and one row for each option. Rows and shade carry a Choice that reports
 * its index to Pick, which closes the list and announces a changed option. Nothing of the list
 * outlives its closing; only the options, the shown index and the label last.
 */
#include "engine/ui/DropDown.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"

namespace engine {

ENGINE_COMPONENT(DropDown);

namespace {

constexpr float kLabelMargin = 16, kGap = 2;
/// What the page shows through while the list is open.
constexpr Color kShade{0, 0, 0, 0.5f};

} // namespace

/// Picks an option when it is tapped, or only closes the list.
class DropDown::Choice final : public Component, public PointerHandler {
public:
    Ref<DropDown> owner;
    int index = kNone;

    bool Handles(PointerKind kind) const override { return IsPartOfTap(kind); }
    void OnPointer(PointerKind kind, const PointerEventPtr&) override {
        if (kind == PointerKind::Click && owner) owner->Pick(index);
    }
};

void DropDown::SetOptions(std::vector<std::string> options) {
    // The rows of an open list hold indexes into the old options, so it has to go before these are
    // replaced.
    Close();
    options_ = std::move(options);
    // Brings the index back into range when there are fewer options than before, and renews the
    // text.
    Show(shown_);
}

void DropDown::Show(int index) {
    // With 3 options, an index of 7 becomes 2. Without options the upper bound is -1, and the
    // outer max makes it 0, so the index is never negative.
    shown_ = std::max(0, std::min(index, static_cast<int>(options_.size()) - 1));
    if (label_) label_->SetText(options_.empty() ? "" : options_[static_cast<size_t>(shown_)]);
}

Ref<Text> DropDown::Label() {
    if (label_) return label_;
    const auto texts = Owner().GetBelow<Text>();
    SetLabel(texts.empty() ? AddText(Owner(), kLabelMargin) : texts.front());
    return label_;
}

void DropDown::SetLabel(Ref<Text> label) {
    label_ = label;
    Show(shown_);
}

// --- The list -------------------------------------------------------------------------------------------------------

void DropDown::Open() {
    const auto canvas = Canvas::Of(Owner());
    if (IsOpen() || options_.empty() || !canvas) return;
    list_ = Node::Create("Options", canvas->RootCanvas()->Owner());
    list_->FillParent();
    const auto shade = list_->Add<Image>();
    shade->SetSprite(Sprite::White());
    shade->SetColor(kShade);
    // Its index stays kNone, so a tap beside the options closes the list and picks nothing.
    list_->Add<Choice>()->owner = this;

    const auto corners = Owner().WorldCorners();
    // Two opposite corners, brought into the space of the list, give the place of the closed
    // control there, even though it hangs elsewhere in the tree.
    const Rect own{list_->PointFromWorld(corners[0]).XY(), list_->PointFromWorld(corners[2]).XY()};
    const auto content = MakeFrame(own);
    for (int i = 0; i < static_cast<int>(options_.size()); ++i) AddOption(content, i, own.Height());
}

Ref<Node> DropDown::MakeFrame(const Rect& own) {
    const Rect page = list_->LocalRect();
    const float length = own.Height() * static_cast<float>(options_.size());
    const float below = own.min.y - page.min.y, above = page.max.y - own.max.y;
    // Opens downwards if all fits there or if there is no more room above. Ten rows of 40 need
    // 400: with 100 below and 300 above, the list opens upwards and its frame is 300 high.
    const bool down = length <= below || below >= above;

    const auto frame = Node::Create("Frame", list_);
    // The pivot is the edge that touches the control, so the frame grows away from it.
    frame->SetPivot({0, down ? 1.f : 0.f});
    frame->SetSize({own.Width(), std::min(length, down ? below : above)});
    frame->SetLocalPosition({own.min.x, down ? own.min.y : own.max.y});
    frame->Add<RectMask>();

    const auto content = Node::Create("Content", frame);
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0, 1});
    content->SetSizeDelta({0, length});
    const float scrolled = own.Height() * static_cast<float>(shown_);
    // Scrolls the shown option to the top of the frame, but not past the end. With 400 of content
    // in a frame of 300, option 6 of height 40 would ask for 240 and gets 100.
    content->SetAnchoredPosition({0, std::min(scrolled, length - frame->Height())});
    const auto view = frame->Add<ScrollView>();
    view->SetContent(content);
    // Dragging is of use only when some options don't fit.
    view->SetEnabled(length > frame->Height());
    return content;
}

void DropDown::AddOption(Ref<Node> content, int index, float height) {
    const auto option = Node::Create(std::to_string(index), content);
    option->SetAnchors({0, 1}, {1, 1});
    option->SetPivot({0, 1});
    option->SetSizeDelta({0, height - kGap});
    // The gap lies above each row and is taken from its height, so rows keep the step on which the
    // total length is based. At a height of 40, row 2 reaches from -82 to -120.
    option->SetAnchoredPosition({0, -height * static_cast<float>(index) - kGap});
    const auto choice = option->Add<Choice>();
    choice->owner = this;
    choice->index = index;

    const auto back = option->Add<Image>();
    // Rows take over the look of the control's own image, if it has one.
    if (const auto own = Owner().Get<Image>()) {
        back->SetSprite(own->GetSprite());
        back->SetKind(own->GetKind());
        back->SetColor(own->GetColor());
    }
    const auto text = AddText(*option, kLabelMargin);
    text->SetStyle(Label()->Style());
    text->SetBold(index == shown_);
    text->SetColor(Label()->GetColor());
    text->SetText(options_[static_cast<size_t>(index)]);
}

void DropDown::Close() { Destroy(list_); }

void DropDown::Pick(int index) {
    Close();
    // Tapping the shade or the option already shown closes the list without a call to the
    // listeners.
    if (index == kNone || index == shown_) return;
    Show(index);
    // Comes last, so that listeners find the list closed and the new option shown. Show alone
    // doesn't call them, so setting the option from code stays silent.
    picked(index);
}

void DropDown::OnPointer(PointerKind kind, const PointerEventPtr&) {
    if (kind == PointerKind::Click) Open();
}

// Called for its effect: it finds or makes the label, which then shows the current option.
void DropDown::OnWake() { Label(); }

void DropDown::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<DropDown>(
              "label", [](const DropDown& self) { return self.label_; }, &DropDown::SetLabel)
        .Add<DropDown>("options", &DropDown::Options, &DropDown::SetOptions)
        .Add<DropDown>("shown", &DropDown::Shown, &DropDown::Show);
}

} // namespace engine

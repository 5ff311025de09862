/*
 * Lets the player edit one line or several, with a caret, scrolling and an optional limit and
 * filter. Typed text and the deleting keys end in Write(), which stores text and caret, refreshes
 * the looks and then tells the listeners; SetText() refreshes without telling them. Refresh()
 * hands the text to the label and calls PlaceCaret(), which works out the scrolling from the
 * layout. The shift is kept in a mesh effect beside the label, so the letters move while the
 * label's node stays where it is.
 */
#include "engine/ui/InputField.h"

#include "engine/base/Text.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Image.h"

namespace engine {

ENGINE_COMPONENT(InputField);

namespace {

constexpr float kMargin = 16, kCaretWidth = 3;
constexpr double kBlink = 1;

/// Moves contents that are longer than their view so that the caret is in it, and no further than needed.
float Follow(float shift, Vec2 view, Vec2 content, Vec2 caret) {
    // In each pair x is the start and y the end. Contents that fit are not shifted, which leaves
    // them where the alignment puts them.
    if (content.y - content.x <= view.y - view.x) return 0;
    // Leaves no gap at either end, for instance after text was deleted.
    shift = std::clamp(shift, view.y - content.y, view.x - content.x);
    // With a view of 0 to 100, contents of 0 to 150, a caret at 120 to 123 and no shift so far,
    // the clamp keeps 0 and this gives -23, so the caret ends at 100. The start of the caret is
    // applied last and wins when the caret is longer than the view.
    return std::max(std::min(shift, view.y - caret.y), view.x - caret.x);
}

/// Lays out the text as the label shows it.
const TextLayout& LayOut(const Text& label) {
    // Shared by all fields: the reference that is returned shows another text after the next call.
    static TextLayout layout;
    layout.Set(label.Style(), label.Owner().Width(), label.GetText());
    return layout;
}

} // namespace

/// Shows the part of the label that fits into its rectangle, in whole characters.
class InputField::Window final : public MeshEffect {
public:
    Vec2 Shift() const { return shift_; }
    void SetShift(Vec2 shift) {
        // By whole pixels, which keeps the letters sharp.
        const float factor = Screen::Get().Factor();
        // At a factor of 2, a shift of -23.3 becomes -47 pixels, which is -23.5 units.
        shift = Vec2{std::round(shift.x * factor), std::round(shift.y * factor)} / factor;
        if (shift == shift_) return;
        shift_ = shift;
        MarkDirty();
    }
    void Change(Mesh& mesh) override {
        // Some letters reach beyond their place, and the picture of each has clear pixels around it.
        const float overhang = 4 + 2 / Screen::Get().Factor();
        const Rect area = Owner().LocalRect();
        const Rect view{area.min - Vec2{overhang, overhang}, area.max + Vec2{overhang, overhang}};
        const auto vertices = mesh.Vertices();
        // Takes the vertices in fours, one quad at a time. A quad that is not wholly in view is
        // collapsed to a single point, so it covers nothing while the number of vertices stays the
        // same.
        for (size_t i = 0; i < vertices.size(); i += 4) {
            const auto quad = vertices.subspan(i, 4);
            for (Vertex& vertex : quad) vertex.position += shift_;
            const auto inside = [&](const Vertex& vertex) { return view.Contains(vertex.position.XY()); };
            if (!std::ranges::all_of(quad, inside))
                for (Vertex& vertex : quad) vertex.position = quad[0].position;
        }
    }

private:
    Vec2 shift_;
};

void InputField::SetText(std::string_view text) {
    text_ = limit_ > 0 ? utf8::First(text, limit_) : text;
    // While the player writes, the caret stays where it was unless the new text is too short for
    // that.
    caret_ = Focused() ? std::min(caret_, Length()) : Length();
    Refresh();
}

void InputField::SetLimit(int characters) {
    limit_ = characters;
    // A copy, since SetText() would otherwise assign to the string that its argument looks into.
    SetText(std::string(text_));
}

void InputField::SetReadOnly(bool readOnly) {
    readOnly_ = readOnly;
    if (readOnly && Focused()) Keyboard::Get().DropFocus();
}

void InputField::SetMultiLine(bool multiLine) {
    multiLine_ = multiLine;
    Refresh();
}

Ref<Text> InputField::Label() {
    if (label_) return label_;
    label_ = AddText(Owner(), kMargin);
    label_->SetAlign(multiLine_ ? Align::TopLeft : Align::Left);
    return label_;
}

void InputField::SetLabel(Ref<Text> label) {
    label_ = label;
    Refresh();
}

void InputField::SetPlaceholder(Ref<Node> placeholder) {
    placeholder_ = placeholder;
    Refresh();
}

// --- Writing ---------------------------------------------------------------------------------------------------------

void InputField::Focus() {
    if (readOnly_) return;
    Keyboard::Get().Focus(*this);
    // After taking the focus, since PlaceCaret() makes the caret node only for a focused field.
    MoveCaret(Length());
}

bool InputField::Focused() const { return Keyboard::Get().Focused().Get() == this; }

void InputField::OnPointer(PointerKind, const PointerEventPtr& event) {
    if (readOnly_) return;
    // The first tap only begins the writing, with the caret at the end; a tap during the writing
    // moves the caret.
    if (!Focused()) return Focus();
    if (const auto point = ScreenToLocal(Label()->Owner(), event->position, event->pressCamera))
        MoveCaret(CaretAt(*point));
}

void InputField::OnText(std::string_view text) {
    // New characters are appended to the part before the caret, so the filter sees those accepted
    // so far. With "abcd", the caret at 2 and a limit of 5, typing "xy" takes the x, stops at the
    // limit and writes "abxcd" with the caret at 3.
    std::string before(utf8::First(text_, caret_));
    const std::string after(utf8::Part(text_, caret_, Length()));
    int length = Length(), index = caret_;
    while (!text.empty() && (limit_ <= 0 || length < limit_)) {
        char32_t character = utf8::Take(text);
        // Control characters are skipped without counting towards the limit.
        if (character < ' ' && !(character == '\n' && multiLine_)) continue;
        if (filter_) character = filter_(before + after, index, character);
        if (!character) continue;
        utf8::Append(before, character);
        ++index, ++length;
    }
    // Written once for the whole input, so a longer piece of text gives one signal, and none when
    // nothing was taken.
    if (index != caret_) Write(before + after, index);
}

void InputField::OnKey(Key key) {
    switch (key) {
        case Key::Backspace:
            // At the start of the text this is -1, which Remove() ignores, as it does the index
            // past the end that Delete gives there.
            Remove(caret_ - 1);
            break;
        case Key::Delete:
            Remove(caret_);
            break;
        case Key::Enter:
            // Goes through OnText(), so that a line break obeys the limit and the filter too.
            multiLine_ ? OnText("\n") : Keyboard::Get().DropFocus();
            break;
        case Key::Left:
            MoveCaret(caret_ - 1);
            break;
        case Key::Right:
            MoveCaret(caret_ + 1);
            break;
        case Key::Home:
            MoveCaret(0);
            break;
        case Key::End:
            MoveCaret(Length());
            break;
    }
}

void InputField::Remove(int character) {
    if (character < 0 || character >= Length()) return;
    std::string text(utf8::First(text_, character));
    text += utf8::Part(text_, character + 1, Length());
    Write(std::move(text), character);
}

void InputField::Write(std::string text, int caret) {
    text_ = std::move(text);
    caret_ = caret;
    // Restarts the blinking, so the caret stays visible during steady typing.
    caretMoved_ = Engine::Get().RealTime();
    Refresh();
    // A copy, since handlers may set another text.
    changed(std::string(text_));
}

void InputField::OnFocusLost() {
    Destroy(caretNode_);
    Refresh();
    ended(std::string(text_));
}

int InputField::Length() const { return utf8::Count(text_); }

// --- Looks -----------------------------------------------------------------------------------------------------------

void InputField::OnWake() {
    // Comes first, because Refresh() does nothing without a label.
    Label();
    Refresh();
}

void InputField::Refresh() {
    if (!label_) return; // not before it wakes, so that a template can bring its own
    Text& label = *label_;
    TextStyle style = label.Style();
    style.tags = false; // what a player writes is shown as written
    style.wrap = multiLine_;
    label.SetStyle(style);
    label.SetText(text_);
    if (placeholder_) placeholder_->SetActive(text_.empty());
    PlaceCaret();
}

void InputField::MoveCaret(int index) {
    caret_ = std::clamp(index, 0, Length());
    caretMoved_ = Engine::Get().RealTime();
    PlaceCaret();
}

int InputField::CaretAt(Vec2 point) {
    const Text& label = *Label();
    const TextLayout& layout = LayOut(label);
    const Rect area = label.Owner().LocalRect();
    // Takes the scrolling back out, since the layout knows only unshifted places. Relies on the
    // window that PlaceCaret() has added to the label.
    point -= label.Owner().Get<Window>()->Shift();
    const float top = LineRoom(layout, 0, area, label.GetAlign()).max.y;
    const int last = static_cast<int>(layout.Lines().size()) - 1;
    const int line = std::clamp(static_cast<int>((top - point.y) / layout.LineHeight()), 0, last);
    return layout.CaretAt(line, point.x - LineRoom(layout, line, area, label.GetAlign()).min.x);
}

void InputField::PlaceCaret() {
    const Text& label = *label_;
    Node& node = label.Owner();
    const TextLayout& layout = LayOut(label);
    const Rect area = node.LocalRect();
    const auto room = [&](int line) { return LineRoom(layout, line, area, label.GetAlign()); };

    // While nobody writes, the beginning is shown.
    const int caret = Focused() ? caret_ : 0;
    const Rect line = room(layout.LineOfCaret(caret));
    const float x = line.min.x + layout.CaretInLine(caret);
    // The width is that of the caret's line alone, plus room for a caret behind its last
    // character; the height runs from the bottom of the last line to the top of the first.
    const Rect content{{line.min.x, room(static_cast<int>(layout.Lines().size()) - 1).min.y},
                       {line.max.x + kCaretWidth, room(0).max.y}};
    const auto window = node.GetOrAdd<Window>();
    const Vec2 shift = window->Shift();
    // Starts from the present shift, so the text stands still as long as the caret moves within
    // the view.
    window->SetShift(
        {Follow(shift.x, {area.min.x, area.max.x}, {content.min.x, content.max.x}, {x, x + kCaretWidth}),
         Follow(shift.y, {area.min.y, area.max.y}, {content.min.y, content.max.y}, {line.min.y, line.max.y})});

    if (!Focused()) return;
    if (!caretNode_) {
        caretNode_ = Node::Create("Caret", node);
        const auto image = caretNode_->Add<Image>();
        image->SetSprite(Sprite::White());
        // Otherwise the caret could catch a tap that is meant for the field.
        image->SetTakesHits(false);
    }
    caretNode_->Get<Image>()->SetColor(label.GetColor());
    caretNode_->SetSize({kCaretWidth, label.Size() * 1.1f});
    // Asks the window again, since SetShift() has rounded the shift and the caret must move
    // exactly as the letters do.
    caretNode_->SetLocalPosition(Vec2{x + kCaretWidth / 2, line.Center().y} + window->Shift());
}

void InputField::OnFrame() {
    if (!caretNode_) return;
    const double since = Engine::Get().RealTime() - caretMoved_;
    // Visible in the first half of each period: 1.3 seconds after the last move the rest is 0.3
    // and it shows, after 1.7 it is hidden.
    caretNode_->SetActive(std::fmod(since, kBlink) < kBlink / 2);
}

void InputField::Describe(Fields& fields) {
    Component::Describe(fields);
    // Reads the member itself, because Label() would make a text where there is none.
    fields.Add<InputField>(
              "label", [](const InputField& self) { return self.label_; }, &InputField::SetLabel)
        .Add<InputField>("placeholder", &InputField::Placeholder, &InputField::SetPlaceholder)
        .Add<InputField>("multiLine", &InputField::MultiLine, &InputField::SetMultiLine)
        .Add<InputField>("limit", &InputField::Limit, &InputField::SetLimit)
        .Add<InputField>("readOnly", &InputField::ReadOnly, &InputField::SetReadOnly)
        .Add<InputField>("text", &InputField::GetText, &InputField::SetText);
}

} // namespace engine

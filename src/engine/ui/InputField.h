#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Signal.h"
#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Text.h"

namespace engine {

/// A text that the player writes. A tap gives it the focus; enter or a touch elsewhere ends the writing. All positions
/// and limits count code points.
class InputField final : public Component, public PointerHandler, public TakesKeys, public ShowsText {
public:
    /// Called after each change that the player made, and not when code sets the text.
    Signal<const std::string&> changed;
    /// The writing has ended. Told before the press of the widget that ended it.
    Signal<const std::string&> ended;

    const std::string& GetText() const { return text_; }
    /// Sets the text. What is longer than the limit is cut.
    void SetText(std::string_view text);

    /// The longest text; 0 is no limit.
    int Limit() const { return limit_; }
    void SetLimit(int characters);
    bool ReadOnly() const { return readOnly_; }
    void SetReadOnly(bool readOnly);
    /// Whether enter begins a new line; otherwise it ends the writing.
    bool MultiLine() const { return multiLine_; }
    void SetMultiLine(bool multiLine);

    /// Gets the text so far, the place of a character that the player adds, and the character. Returns the character to
    /// take in its place, or 0 for none.
    using Filter = std::function<char32_t(const std::string& text, int index, char32_t added)>;
    void SetFilter(Filter filter) { filter_ = std::move(filter); }

    /// Begins the writing, as a tap does.
    void Focus();
    bool Focused() const;

    /// Shows the text. Made when the template names none.
    Ref<Text> Label();
    void SetLabel(Ref<Text> label);
    /// Shown while the text is empty.
    Ref<Node> Placeholder() const { return placeholder_; }
    void SetPlaceholder(Ref<Node> placeholder);

    std::string ShownText() const override { return text_; }
    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click; }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnText(std::string_view text) override;
    void OnKey(Key key) override;
    void OnFocusLost() override;
    void OnWake() override;
    void OnFrame() override;
    static void Describe(Fields& fields);

private:
    class Window;

    void Remove(int character);
    /// A change that the player made.
    void Write(std::string text, int caret);
    int Length() const;
    void MoveCaret(int index);
    int CaretAt(Vec2 point);
    /// Brings label, placeholder and caret to what the text is now.
    void Refresh();
    void PlaceCaret();

    std::string text_;
    int limit_ = 0;
    bool readOnly_ = false, multiLine_ = false;
    Filter filter_;
    Ref<Text> label_;
    Ref<Node> placeholder_;
    /// The caret stands before the character with this index.
    int caret_ = 0;
    /// The node of the caret. It exists while the player writes in the field.
    Ref<Node> caretNode_;
    double caretMoved_ = 0;
};

} // namespace engine

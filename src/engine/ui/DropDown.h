#pragma once
#include <string>
#include <vector>

#include "engine/base/Signal.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Text.h"

namespace engine {

/// Shows one of several options. A tap opens the list of all, looking like the drop-down itself, above the rest of the
/// page; the next tap picks one of them or, elsewhere, closes the list.
class DropDown final : public Component, public PointerHandler {
public:
    /// Reports the index when the player picked another option than the one shown, but not when code shows one.
    Signal<int> picked;

    const std::vector<std::string>& Options() const { return options_; }
    /// Replaces the options. The same index stays shown, as far as there is such an option.
    void SetOptions(std::vector<std::string> options);
    /// The index of the option that is shown. It is 0 when there are no options, too.
    int Shown() const { return shown_; }
    /// The index is cut to the possible ones.
    void Show(int index);

    /// Shows the option: the first text below, unless the template names one. Made when there is none.
    Ref<Text> Label();
    void SetLabel(Ref<Text> label);

    void Open();
    void Close();
    bool IsOpen() const { return static_cast<bool>(list_); }

    bool Handles(PointerKind kind) const override { return IsPartOfTap(kind); }
    void OnPointer(PointerKind kind, const PointerEventPtr& event) override;
    void OnWake() override;
    void OnDisabled() override { Close(); }
    static void Describe(Fields& fields);

private:
    class Choice;
    static constexpr int kNone = -1;

    void Pick(int index);
    /// Makes the frame in which the list scrolls, below or above this node, and gives its content.
    Ref<Node> MakeFrame(const Rect& own);
    void AddOption(Ref<Node> content, int index, float height);

    std::vector<std::string> options_;
    int shown_ = 0;
    Ref<Text> label_;
    /// Covers the page while the list is open.
    Ref<Node> list_;
};

} // namespace engine

#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/Node.h"
#include "framework/Namespace.h"

namespace engine {
class Slider;
class Text;
} // namespace engine

/// The widgets of the update scene. They need no table, bundle or page.
namespace game {

inline constexpr std::int64_t kBytesPerMiB = 1 << 20;

/// The bar, with a line that tells what is going on.
class UpdateProgress final : public Component {
public:
    // These three bring the widget into sight.
    /// The value runs from 0 to 1.
    void Show(float value, std::string text);
    void Show(std::string tip) { Show(0.f, std::move(tip)); }
    /// A download of so many bytes that has not begun.
    void Show(std::int64_t totalSize);

    /// Shows how far the download has come. A hidden widget stays hidden.
    void Show(std::int64_t curSize, std::int64_t totalSize);
    /// Shows nothing new, so all stays as it is.
    void Show() {}
    void Hide() { Owner().SetActive(false); }

    static void Describe(Fields& fields);

private:
    Ref<Text> info_;
    Ref<Slider> slider_;
};

/// The dialog with two buttons. A tap on one hides it and then runs the action of that button, which may be empty.
class UpdateDownloadTip final : public Component {
public:
    void ShowTip(std::string info, Action onSure, Action onCancle);
    /// Asks whether so many bytes may be downloaded.
    void ShowTip(std::int64_t totalSize, Action onSure, Action onCancle);

    void OnWake() override;
    static void Describe(Fields& fields);

private:
    /// Runs the action. It is taken by value, since it may show the next tip.
    void Answer(Action action);

    Ref<Text> tip_;
    Ref<Node> sure_, cancle_;
    Action onSure_, onCancle_;
};

} // namespace game

#pragma once
#include <string>

#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/View.h"
#include "framework/Namespace.h"

namespace game {

/// Announces a download and asks again before it goes over the carrier's network. All sizes are in KB.
class HotTipsUI final : public Component {
public:
    /// The callback starts the download.
    void Init(Action callback) { callback_ = std::move(callback); }
    /// Asks before a download. With nothing to download it calls back at once.
    void ShowTips(int kb);
    /// Follows the first button: calls back in a local network, and else tells what kind of network there is.
    void CheckNetwork();

    /// Shows the bar.
    void Init_Down(int total_size);
    /// `process` runs from 0 to 1.
    void SetProcess(float process, int curdownSize);

    /// "0", "512KB", or whole "3MB".
    static std::string changebyte(int kb);

    void OnWake() override;

private:
    void Proceed();

    View<Node> bg{this, "bg"}, Btn_sure{this, "Btn_sure"}, Btn_sure1{this, "Btn_sure1"};
    View<Text> Txt_Desc{this, "Txt_Desc"}, Txt_sure{this, "Txt_sure"};
    View<Node> UI_Loading{this, "UI_Loading"};
    View<Slider> slider_{this, "UI_Loading/Slider"};
    View<Text> Txt_Process{this, "UI_Loading/Slider/Txt_Process"};

    Action callback_;
    std::string totalSize_;
};

} // namespace game

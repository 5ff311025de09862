#pragma once
#include <set>

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tables/activities/SignIn.h"
#include "ui/kit/RowList.h"

namespace game {

/// A day of the calendar: its reward, or the stamp once the player has signed in.
class Com_MonthDay final : public UIBase {
public:
    enum class Stamp { None, Still, Falling };

    void Refresh(const MonthSignCSVDataInfo& day, Stamp stamp);

private:
    View<Text> Txt_Day{this, "Txt_Day"}, Txt_Num{this, "Txt_Num"};
    View<Image> Img_Item{this, "Img_Item"};
    View<Node> Img_Stamp{this, "Img_Stamp"}, Img_Today{this, "Img_Today"};
    Scope stamping_;
};

/// The calendar of the month. It signs the player in for today as soon as it has opened.
class Page_MonthSign final : public UIBase {
public:
    void OnCreate() override;
    void OnOpenUI() override;
    /// Signs in, unless the calendar is still opening.
    void AskServer() override;
    void Fill() override;

private:
    enum class SayInteractType { CLICK = 1, BUY = 2, ENTER = 3, SIGN = 4 };
    using Day = const MonthSignCSVDataInfo*;

    void FillDay(Com_MonthDay& cell, Day day);
    void Say(SayInteractType occasion);

    RowList<Com_MonthDay, Day> days_{this, "List_Days", {.cell = {145, 145}, .perLine = 7}};
    View<FadeGroup> Tran_Days{this, "Tran_Days"};
    View<Node> Img_Bg{this, "Img_Bg"}, Btn_Close{this, "Btn_Close"}, Tran_Calendar{this, "Tran_Calendar"};
    View<Node> Tran_Keeper{this, "Tran_Keeper"}, Tran_Phrase{this, "Tran_Phrase"};
    View<Text> Txt_Phrase{this, "Txt_Phrase"};
    /// The days whose stamp the player has seen. Any other stamp falls when it comes into sight.
    std::set<int> stamped_;
    Tween popping_;
};

} // namespace game

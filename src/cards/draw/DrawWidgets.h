#pragma once
#include "cards/model/CardRecords.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tables/cards/Card.h"
#include "tables/cards/Summon.h"
#include "tables/system/Quality.h"
#include "ui/pages/UIBase.h"

/// What several pages of the card draw have in common.
namespace game {

inline constexpr std::string_view kRecruitAtlas = "atlas/05_recruit.bundle";

/// The buttons for one draw and for ten, each with the first price that the player can pay, or else the last.
class DrawButtons {
public:
    explicit DrawButtons(UIBase* owner) : owner_(owner) {}

    /// Called once, in OnCreate of the owner.
    void Bind();
    /// Shows the buttons for which the pool has a price. `freeIn` is the pool if a free draw may be used.
    void Show(const SummonCSVDataInfo& summonConf, CardPoolPtr freeIn = {});
    void HideOne() { GO_One->SetActive(false); }
    void HideTen() { GO_Ten->SetActive(false); }

private:
    void Draw(bool ten);

    UIBase* owner_;
    View<Node> GO_One{owner_, "GO_One"}, GO_Ten{owner_, "GO_Ten"};
    View<Image> Img_OnePic{owner_, "Img_OnePic"}, Img_TenPic{owner_, "Img_TenPic"};
    View<Text> Txt_OneMoneyNum{owner_, "Txt_OneMoneyNum"}, Txt_TenMoneyNum{owner_, "Txt_TenMoneyNum"},
        Txt_OldMoney{owner_, "Txt_OldMoney"};
    const SummonCSVDataInfo* summonConf_ = nullptr;
    CardPoolPtr freeIn_;
    /// A request is on its way.
    bool waiting_ = false;
};

/// Whether a page that draws closes at this kAnswerLost. It does when the answer to a draw is lost, since it may be
/// paid, but not during the tutorial, which goes on there. Its top bar and what lies over it ask for other things.
bool ClosesDrawPage(const Event& lost);

/// Tells the player why the page has closed. The dialog also takes his next taps, which might pay for something on the
/// page below.
void TellOfLostDraw();

/// The columns with the bundle and the sprite of a quality's mark, which depend on the page.
struct QualityMark {
    std::string QualityCSVDataInfo::*bundle, QualityCSVDataInfo::*sprite;
};
inline constexpr QualityMark kCardMark{&QualityCSVDataInfo::BundleCardIcon, &QualityCSVDataInfo::CardIcon};
inline constexpr QualityMark kBannerMark{&QualityCSVDataInfo::CardQIconBundle, &QualityCSVDataInfo::CardQIcon};
inline constexpr QualityMark kNewCardMark{&QualityCSVDataInfo::BundleCardBigQIcon, &QualityCSVDataInfo::CardBigQIcon};

/// A kind of card at full length in its default skin, with its name, element and quality.
class CardShowcase {
public:
    CardShowcase(UIBase* owner, QualityMark mark) : owner_(owner), mark_(mark) {}
    void Show(const CardCSVDataInfo& card);

private:
    UIBase* owner_;
    QualityMark mark_;
    View<SkeletonGraphic> SkeG_Role{owner_, "SkeG_Role"};
    View<Image> Img_Lithography{owner_, "Img_Lithography"}, Img_Q{owner_, "Img_Q"}, Img_Attr{owner_, "Img_Attr"};
    View<Text> Txt_CardName{owner_, "Txt_CardName"};
};

/// The face of a kind of card in its frame.
class Com_ListCard final : public UIBase {
public:
    /// The quality of the card; 0 for one that the tables don't know.
    int Rank = 0;
    void Fresh(int cardId);

private:
    View<Image> Img_bg{this, "Img_bg"}, Img_card{this, "Img_card"}, Img_Atk{this, "Img_Atk"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// One thing that a card is good for.
class Com_CardRecruitFunc final : public UIBase {
public:
    void Refresh(const int& func);

private:
    View<Image> Img_Icon{this, "Img_Icon"};
    View<Text> Txt_Name{this, "Txt_Name"};
};

/// Writes "3/50" and fills the bar that far.
void ShowDrawProgress(Ref<Slider> bar, Ref<Text> label, int value, int goal);

} // namespace game

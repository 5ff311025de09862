#pragma once
#include "engine/ui/Text.h"
#include "tables/cards/Summon.h"
#include "ui/kit/Strip.h"

namespace game {

/// The chance of a card or of a quality.
struct DrawChance {
    std::string name;
    float fraction = 0;
    bool up = false;
};

/// "12.5%" from ten per cent on, and "5.00%" below.
std::string ChanceText(float fraction);

class Com_CardRatio final : public UIBase {
public:
    void Refresh(const DrawChance& chance);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Val{this, "Txt_Val"};
    View<Node> GO_Up{this, "GO_Up"};
};

/// A plain row of two texts, for a layout that shows a chance without a mark.
class Com_ExtractRatio final : public UIBase {
public:
    void Refresh(std::string name, std::string val);

private:
    View<Text> Txt_Name{this, "Txt_Name"}, Txt_Val{this, "Txt_Val"};
};

/// Chances under a caption: those of all qualities, or those of the cards of one.
class Com_CardQuliatyRatio final : public UIBase {
public:
    struct Block {
        std::string caption;
        std::vector<DrawChance> chances{};
    };
    void Refresh(const Block& block);

private:
    View<Text> Txt_Quality{this, "Txt_Quality"};
    Strip<Com_CardRatio> ratios_{this, "Tran_QualityList"};
};

/// The chances of one pool.
class Page_ExtractRatio final : public UIBase {
public:
    void Refresh(const SummonCSVDataInfo& summonConf);

private:
    void OnCreate() override;

    View<Node> GO_kuang{this, "GO_kuang"}, GO_Close{this, "GO_Close"};
    Strip<Com_CardQuliatyRatio> blocks_{this, "Tran_RankRatioList"};
};

} // namespace game

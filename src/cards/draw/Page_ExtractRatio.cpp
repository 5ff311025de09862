/*
 * Turns the weights of a pool into chances and lists them in blocks. Page_ExtractRatio::Refresh
 * builds all blocks as plain data first, one for the qualities and then one for the cards of each
 * quality, and the nested strips show them.
 */
#include "cards/draw/Page_ExtractRatio.h"

#include "tables/cards/Card.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_CardRatio);
ENGINE_COMPONENT(Com_ExtractRatio);
ENGINE_COMPONENT(Com_CardQuliatyRatio);
ENGINE_COMPONENT(Page_ExtractRatio);

std::string ChanceText(float fraction) {
    const float percent = fraction * 100;
    return Format(percent >= 10 ? "{0:F1}%" : "{0:F2}%", percent);
}

void Com_CardRatio::Refresh(const DrawChance& chance) {
    Txt_Name->SetText(chance.name);
    Txt_Val->SetText(ChanceText(chance.fraction));
    GO_Up->SetActive(chance.up);
}

void Com_ExtractRatio::Refresh(std::string name, std::string val) {
    Txt_Name->SetText(std::move(name));
    Txt_Val->SetText(std::move(val));
}

void Com_CardQuliatyRatio::Refresh(const Block& block) {
    Txt_Quality->SetText(block.caption);
    ratios_.Show(block.chances, &Com_CardRatio::Refresh);
}

void Page_ExtractRatio::Refresh(const SummonCSVDataInfo& summonConf) {
    using namespace LocalizationManager;
    // Qualities and cards are divided by the same total, so a card's chance is that of the whole
    // draw, not that within its quality. A weight of 250 out of 10000 gives 0.025, shown as
    // "2.50%". The lower bound of 1 prevents a division by zero.
    const auto share = [total = std::max(summonConf.TotalRatio(), 1)](int ratio) {
        return static_cast<float>(ratio) / static_cast<float>(total);
    };
    const auto nameOf = [](int quality) {
        const auto* row = QualityCSVData::Instance().getInfoByID(quality);
        return row ? row->CardName : std::string();
    };

    std::vector<Com_CardQuliatyRatio::Block> blocks{{GetLocalString("UI_EXTRACT_RATIO")}};
    for (const auto& [quality, ratio] : summonConf.Qdics())
        blocks[0].chances.push_back({nameOf(quality), share(ratio)});
    for (const auto& [quality, cards] : summonConf.Dics()) {
        blocks.push_back({GetFormatLocalString("UI_EXTRACT_RATIO_RANK", nameOf(quality))});
        // A card without a config row is left out, and the chances of the others stay as they are.
        for (const auto& card : cards)
            if (const auto* row = CardCSVData::Instance().getInfoByID(card.CardId))
                blocks.back().chances.push_back({row->Name, share(card.Ratio), card.Up});
    }
    blocks_.Show(blocks, &Com_CardQuliatyRatio::Refresh);
}

void Page_ExtractRatio::OnCreate() {
    SetCloseInfo(GO_kuang);
    Tap(GO_Close, kPlain, [this] { Close(); });
}

} // namespace game

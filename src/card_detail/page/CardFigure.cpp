/*
 * Shows a card skin as art and as an animated model. ShowArt passes the skin to the lithography
 * viewer, while ShowModel loads the skeleton and starts its idle loop. The play methods pick a
 * random animation and leave the rest to PlayOnce.
 */
#include "card_detail/page/CardFigure.h"

#include "framework/util/Chance.h"
#include "tables/cards/CardSkin.h"
#include "ui/kit/LoadInto.h"

namespace game {
namespace {

constexpr std::array kRandAnims{"idle", "move", "into", "hit", "dizzy", "death"};
constexpr std::array kFirstSkillAnims{"skill01", "skill03"}, kSecondSkillAnims{"skill02", "skill04"};

} // namespace

CardFigure::CardFigure(UIBase* page)
    : Tran_Lithography(page, "Tran_Lithography"),
      Tran_Role(page, "Tran_Role"),
      SkeG_Card(page, "SkeG_Card"),
      viewer_(page) {}

void CardFigure::ShowArt(const CardSkinCSVDataInfo& skin, Com_Lithography::Style style) {
    // Overwrites whatever skin id the caller's style holds.
    style.skinId = skin.ID;
    viewer_.Fresh(Tran_Lithography, skin, style);
}

void CardFigure::ShowModel(const CardSkinCSVDataInfo& skin) {
    // The id is stored before loading, so a repeated call for the same skin returns here and
    // doesn't restart the model.
    if (std::exchange(model_, skin.ID) == skin.ID) return;
    const Ref<SkeletonGraphic> model = SkeG_Card;
    LoadInto(model, skin.BundleModel, skin.Model, [model, look = skin.PortraitRes] {
        // Units may share a skeleton, which then has a skin for each, named like the unit's portrait.
        model->SetSkin("");
        model->SetSkin(look);
        model->Play("idle", true);
    });
}

void CardFigure::PlayAny() { PlayOnce(MiscUtil::RandomOf(kRandAnims)); }

void CardFigure::PlaySkill(int slot) { PlayOnce(MiscUtil::RandomOf(slot == 0 ? kFirstSkillAnims : kSecondSkillAnims)); }

void CardFigure::PlayOnce(std::string_view animation) {
    // A skeleton may lack the animation that was picked. It then goes on with what it is playing.
    if (!SkeG_Card->HasAnimation(animation)) return;
    SkeG_Card->Play(animation);
    SkeG_Card->Queue("idle", true);
}

} // namespace game

/*
 * Shows a player's portrait and frame, each looked up by id in its own table, with the default row
 * from the constants for an unknown id.
 */
#include "ui/kit/PlayerHead.h"

#include "framework/objects/Util.h"
#include "tables/system/Discrete.h"
#include "tables/system/Player.h"

namespace game {
namespace {

template <class Table>
void ShowRow(Ref<Image> image, int id, int defaultId) {
    const auto* row = Table::Instance().Lookup(id);
    // If the default row is missing too, the image keeps what it showed before.
    if (!row) row = Table::Instance().getInfoByID(defaultId);
    if (row) Util::SetSprite(image, row->BundleHeadPic, row->HeadPic);
}

} // namespace

PlayerHead::PlayerHead(UIBase* page, const char* portrait, const char* frame)
    : portrait_(page, portrait), frame_(page, frame) {}

void PlayerHead::Show(int portraitId, int frameId) {
    const auto& constants = DiscreteCSVData::Instance();
    ShowRow<UserHeadPortraitCSVData>(portrait_, portraitId, *constants.DEFAULT_PORTRAIT);
    ShowRow<UserHeadFrameCSVData>(frame_, frameId, *constants.DEFAULT_FRAME);
}

} // namespace game

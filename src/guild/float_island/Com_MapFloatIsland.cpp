/*
 * Draws one island on the map from a fixed part and a changing part. InitCfg has to come first,
 * since the rest depends on the id, level and score that it stores. RefreshData then applies the
 * model's state and keeps a copy of the station it shows, from which RefreshTimer can renew the
 * health without a new search. A tap moves nothing itself: it writes the target into the model,
 * where the boats look for it.
 */
#include "guild/float_island/Com_MapFloatIsland.h"

#include "guild/float_island/IslandLooks.h"
#include "guild/model/FloatIslandManager.h"
#include "player/model/PlayerDataManager.h"
#include "ui/effects/ShowGray.h"
#include "ui/kit/Toast.h"

namespace game {

ENGINE_COMPONENT(Com_MapFloatIsland);

void Com_MapFloatIsland::InitCfg(const FloatIslandCSVDataInfo& row, float scale) {
    fiId_ = row.ID;
    level_ = row.Level;
    score_ = row.Score;
    const bool born = FloatIslandManager::IsBornByLevel(level_);
    Img_Born->SetActive(born);
    Img_Island->SetActive(!born);
    GO_Info->SetActive(!born);
    GO_SafetyZone->SetActive(FloatIslandManager::IsSafetyZoneByLevel(level_));
    GO_PoisonousFog->SetActive(FloatIslandManager::IsIslandByLevel(level_));
    GO_SafetyZone->SetLocalScale({scale, scale, 1});
    // A birth island has a picture of its own. Only the picture in use is scaled and given the
    // tap.
    const Ref<Node> picture = born ? Img_Born : Img_Island;
    picture->SetLocalScale({scale, scale, 1});
    Tap(picture, kPlain, [this] { OnClickIcon(); });
}

void Com_MapFloatIsland::RefreshData() {
    const bool open = FloatIslandManager::Instance().IsFIOpen();
    SetGaryed(!open);
    // A multiplier of 1 shows neither badge, and so does a mode that is closed.
    GO_Double->SetActive(open && IslandMultiplier(fiId_) == pb::FI_DOUBLE);
    GO_Three->SetActive(open && IslandMultiplier(fiId_) == pb::FI_THIRD);
    Txt_Info->SetText(InfoText());

    // Clearing the station while the mode is closed also turns RefreshTimer into a call without
    // effect.
    station_ = open ? StationToShow() : std::nullopt;
    GO_Player->SetActive(station_.has_value());
    if (!station_) return;
    const bool self = IsOwnStation(station_->player_id());
    Img_Self->SetActive(self);
    Txt_PlayerName->SetText(station_->player_name());
    figure_.Show(self ? OwnAssistantLook() : DefaultLookOf(station_->assitor_id()));
    RefreshTimer();
}

void Com_MapFloatIsland::RefreshTimer() {
    // The health is worked out from the time of entry as well, so the text can change although the
    // stored station does not.
    if (station_) Txt_Blood->SetText(StationHpText(*station_));
}

void Com_MapFloatIsland::OnClickIcon() {
    auto& islands = FloatIslandManager::Instance();
    if (!islands.IsFIOpen()) return Toast("FLOATISLAND_NOTOPEN");
    islands.CurTargetFiId = fiId_;
}

void Com_MapFloatIsland::SetGaryed(bool grayed) {
    // The effect is applied only when the state changes. The first call with false does nothing,
    // as grayed_ starts as false.
    if (std::exchange(grayed_, grayed) != grayed) ShowGray(Owner(), grayed);
}

// A safety zone shows nobody but the player, and so does a birth island unless he is being reborn.
// His station is built locally there. In the other cases his own entry in the model comes before
// the first one of the island.
std::optional<pb::MsgFIStation> Com_MapFloatIsland::StationToShow() const {
    const auto& islands = FloatIslandManager::Instance();
    if (islands.IsSafetyZoneByLevel(level_) || (islands.IsBornByLevel(level_) && !islands.IsReborning()))
        return islands.MyFiId() == fiId_ ? std::optional(OwnIslandStation()) : std::nullopt;
    if (const auto* own = islands.GetFloatIslandStation(fiId_, PlayerDataManager::Instance().PlayerId)) return *own;
    const auto* island = islands.GetFloatIsland(fiId_);
    if (!island || island->stations().empty()) return std::nullopt;
    return island->stations(0);
}

// A score of 50 on an island with multiplier 2 is shown as 100. The second line is for ordinary
// islands only: 3 players with a capacity of 10 give "3/10", and a capacity of 0 gives just "3".
std::string Com_MapFloatIsland::InfoText() const {
    using LocalizationManager::GetFormatLocalString;
    const auto score = GetFormatLocalString("UI_FLOATISLAND_ISLAND_INFO_SCORE", score_ * IslandMultiplier(fiId_));
    if (!FloatIslandManager::IsIslandByLevel(level_)) return score;
    const auto* island = FloatIslandManager::Instance().GetFloatIsland(fiId_);
    auto count = std::to_string(island ? island->stations_size() : 0);
    if (IslandCapacity() > 0) count += fmt::format("/{}", IslandCapacity());
    return score + "\r\n" + GetFormatLocalString("UI_FLOATISLAND_ISLAND_INFO_PLAYERNUM", count);
}

} // namespace game

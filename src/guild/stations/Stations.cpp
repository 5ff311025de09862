/*
 * Tells whose station it is, finds the pictures of units, and manages the figures and popups of
 * contest maps. The questions about owners and looks read the managers anew on each call.
 * IdleFigure remembers the look last requested, and MapPopups remembers which popups Leave has
 * closed so that Return can reopen them.
 */
#include "guild/stations/Stations.h"

#include "framework/util/TimeTexts.h"
#include "guild/model/GuildManager.h"
#include "net/login/LoginDataManager.h"
#include "player/model/PlayerDataManager.h"
#include "tables/dormitory/Units.h"
#include "tables/system/Localization.h"
#include "ui/kit/LoadInto.h"
#include "ui/widgets/AnimationUtil.h"

namespace game {

bool IsOwnStation(std::int64_t playerId) { return playerId == PlayerDataManager::Instance().PlayerId; }

bool IsOwnGuildId(std::int64_t guildId) {
    const auto* guild = GuildManager::Instance().GuildInfo();
    return guild && guild->uid() == guildId;
}

std::string LoggedInServerName() {
    const auto& server = LoginDataManager::Instance().CurSelectServerData();
    return server ? server->serverName : std::string();
}

std::optional<IAssetInfo> DefaultLookOf(int unitId) {
    const auto unit = GetAsset(unitId);
    // Only a card goes on to the search for a skin. A card without a default skin gives no look at
    // all.
    if (!unit || unit->UnitType != pb::UNIT_TYPE_CARD) return unit;
    const auto* skin = AnimationUtil::GetDefaultSkinInfo(unitId);
    return skin ? AnimationUtil::GetAssetInfo(*unit, skin->ID) : std::nullopt;
}

std::optional<IAssetInfo> OwnAssistantLook() {
    const auto unit = GetAsset(PlayerDataManager::Instance().AssistorId);
    return unit ? AnimationUtil::GetAssetInfo(*unit, 0) : std::nullopt;
}

void ShowCountdown(Text& label, std::string_view key, std::int64_t moment) {
    label.SetText(LocalizationManager::GetFormatLocalString(key, MiscUtil::timeLeft(moment)));
}

void IdleFigure::Show(const std::optional<IAssetInfo>& look) {
    const IAssetInfo art = look.value_or(IAssetInfo());
    auto key = fmt::format("{}:{}:{}", art.BundleModel, art.Model, art.PortraitRes);
    if (key == shown_) return;
    // The key is stored before the loading ends, so asking again for the same look meanwhile
    // starts no second load.
    shown_ = std::move(key);
    const Ref<SkeletonGraphic> figure = figure_;
    LoadInto(figure, art.BundleModel, art.Model, [figure, skin = art.PortraitRes] {
        // Units that share a skeleton differ by the skin that has the name of their portrait.
        figure->SetSkin("");
        figure->SetSkin(skin);
        figure->Play("idle", true);
    });
}

void MapPopups::Leave(const UIBase& map) {
    covered_.clear();
    // Popups are noted only if the map is hidden, so nothing returns after any other way of
    // closing. This has to happen before Close(), while they still count as active.
    for (const char* page : pages_)
        if (map.CurrentUIState() == eUIState::Hide && UIManagerEx::Instance().checkTargetUIActive(page))
            covered_.push_back(page);
    Close();
}

void MapPopups::Return() {
    // They still hold what they showed.
    for (const char* page : std::exchange(covered_, {})) UIManagerEx::Instance().OpenUI(page);
}

// Leaves covered_ alone, because Leave has just filled it.
void MapPopups::Close() const {
    for (const char* page : pages_) UIManagerEx::Instance().closeUIInRoot(page);
}

} // namespace game

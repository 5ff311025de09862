#pragma once
#include "guild/stations/StationRivalPage.h"
#include "proto/fort.pb.h"

namespace game {

/// The name of a fort; "None" for one without a row.
std::string FortTitle(int fortId);
/// The name, or the text for a player without a guild.
std::string FortGuildText(const std::string& guildName);

/// The line-up of a player in the own fort. The server decides a challenge, and the arena shows its result.
class Page_FortPlayerInfo final : public StationRivalPage {
public:
    void Init(const pb::MsgFortChangeView& view, const pb::MsgStation& station, int fortId);

private:
    void OnOpenUI() override;
    void Fill() override;
    void OnClickEnsure() override;

    pb::MsgFortChangeView view_;
    pb::MsgStation station_;
    int fortId_ = 0;
};

/// A plain result of a fort fight, without the line-ups that the arena's result page shows.
class Page_FortOver final : public UIBase {
public:
    void Init(bool win);

private:
    void OnCreate() override;

    View<Node> GO_Dim{this, "GO_Dim"}, GO_Lose{this, "GO_Lose"}, GO_NextAtLose{this, "GO_NextAtLose"};
};

} // namespace game

#pragma once
#include "engine/ui/Image.h"
#include "guild/widgets/GuildLooks.h"
#include "tables/Descriptions.h"
#include "ui/kit/RowList.h"
#include "ui/kit/Tabs.h"
#include "ui/pages/UIBase.h"

namespace game {

/// A flag or a mark to choose.
class Com_Signet final : public UIBase {
public:
    void Fresh(const ISignet& signet);

private:
    View<Image> Img_Icon{this, "Img_Icon"};
};

/// The player puts an emblem together from a flag and a mark.
class Page_SignetSet final : public UIBase {
public:
    using Chosen = std::function<void(int flag, int mark)>;
    /// `chosen` is called only when the player confirms.
    static void Open(int flag, int mark, Chosen chosen);

private:
    void OnCreate() override;
    void OnOpenUI() override;

    GuildSignet preview_{this};
    Tabs kinds_{this, "TogGr_Type"};
    RowList<Com_Signet, ISignet> signets_{this, "List_List", {.cell = {160, 170}, .perLine = 5}};
    View<Node> GO_Cancle{this, "GO_Cancle"}, GO_Sure{this, "GO_Sure"};
    int flag_ = 0, mark_ = 0;
    Chosen chosen_;
};

} // namespace game

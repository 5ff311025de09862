#pragma once
#include <deque>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"
#include "framework/base/DataModel.h"
#include "framework/base/EventManager.h"
#include "tables/system/Features.h"

namespace ProtoNetWorkMessage {
class S2CNotifyModelInit;
class S2CNotifyModelOpen;
} // namespace ProtoNetWorkMessage

namespace game {

class UIBase;

/// The gate: it knows which features the server has opened for the player, keeps him out of the pages of the others,
/// and says what he has to do for them. MODEL_OPEN is posted on the bus of the scene when features have opened.
class ModelManager final : public DataModel<ModelManager> {
public:
    /// The feature from which the last fight was started, to which the city returns afterwards. Set before each fight.
    pb::ModelType FightSource = pb::MODEL_TYPE_DEFAULT;
    /// Whether the next move from the city to the chapter map, or to the dormitory, plays its transition.
    bool NeedSandTableLoading = true, NeedDormitoryLoading = true;
    /// What JumpToFightSource passes to JumpTo after the fight, and set like FightSource. Every jump clears it.
    std::vector<int> param;
    /// Set by the result page when the player wants the same fight again.
    bool TryAgain = false;

    /// Returns whether the feature may be used. If not, and with `tips`, a toast tells the player what is missing.
    bool Check(pb::ModelType type, bool tips = true) const;
    /// Returns whether the page of this class may be opened. If not, a toast tells the player what is missing.
    bool CheckCanOpenPage(std::string_view pageName) const;
    template <class Page>
    bool CheckCanOpenPage() const {
        return CheckCanOpenPage(ComponentType::Of<Page>().Name());
    }

    /// The text of a lock label, which says what the player has to do. It is empty for a feature without a row.
    static std::string OpenTxt(pb::ModelType type);
    static std::string OpenTxt(const ModelConditionCSVDataInfo& info);
    /// Checks conditions by their names, with a group of numbers for each.
    static std::string OpenTxt(const Strings& conditions, const std::vector<Ints>& params);
    /// Shows what is missing as a toast.
    static void ShowTip(const ModelConditionCSVDataInfo& info);

    /// Handles MsgWindowShow: hides the parts of the page that belong to locked features, and shows them again once
    /// all of those have opened.
    void OnWindowOpen(const Event& shown);
    /// Forgets which parts it has hidden, because their pages are gone.
    void ResetOpenPage() { openPage_.clear(); }
    /// Plays the stories of the features that opened during a fight, one after another.
    void TriggerStoryCache();

    void S2CNotifyModelInit_init(const pb::S2CNotifyModelInit& data);
    void S2CNotifyModelOpen_init(const pb::S2CNotifyModelOpen& data);

private:
    using RowsByPage = std::map<std::string, std::vector<const ModelConditionCSVDataInfo*>, std::less<>>;

    void Unlock(const ModelConditionCSVDataInfo& info);
    void AdjustPage(UIBase& page);

    std::set<int> models_;
    /// The rows of the locked features, and those whose parts are hidden.
    RowsByPage pageToCondition_, openPage_;
    std::deque<int> storyCache_;
};

} // namespace game

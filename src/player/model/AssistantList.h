#pragma once
#include <string_view>
#include <vector>

#include "cards/model/CompareStruct.h"
#include "cards/model/Liking.h"
#include "framework/base/DataModel.h"

namespace game {

/// The roles and cards from which the player chooses who stands in the city. GetCompare and SetCompare keep how he has
/// chosen to sort them.
class AssistantList final : public DataModel<AssistantList>, public SortSettings {
public:
    /// His roles, then every card that he has ever had, sorted as `order` says.
    static std::vector<ILiking> GetAssistant(CompareStruct order = {});

    /// Sorts by liking, rank, element or the time of getting; any other choice leaves the order. Reverse then turns
    /// the whole list round.
    static void AssistantListSort(std::vector<ILiking>& units, CompareStruct order);
};

} // namespace game

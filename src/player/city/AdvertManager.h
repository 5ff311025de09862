#pragma once
#include <vector>

#include "tables/activities/Adverts.h"

/// Decides which adverts the city shows. It keeps nothing: the carousel owns its list.
namespace game::AdvertManager {

/// The adverts whose offers are running, in the order of their table.
std::vector<const AdvertCSVDataInfo*> GetAdverts();

} // namespace game::AdvertManager

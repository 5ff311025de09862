/*
 * Fills the two sort menus and passes each choice on to the owner's callback. The owner then reads
 * ctype() and reverse() to fetch its list again.
 */
#include "card_detail/grain_prints/GPSort.h"

#include "tables/system/Localization.h"

namespace game {

ENGINE_COMPONENT(GPSort);

namespace {

// The order of the rows is the order of the menu, since ctype() uses the selected index to look up
// this table.
constexpr std::pair<std::string_view, CompareType> kPrintSorts[]{
    {"UI_Rank", CompareType::GP_QUALITY_COMPARE},
    {"UI_COMMON_LEVEL", CompareType::GP_LEVEL_COMPARE},
    {"UI_COMMON_GET_TIME", CompareType::GP_TIME_COMPARE},
    {"GRAIN_PRINT_SORT_POSITION", CompareType::GP_POSITION_COMPARE},
    {"UI_COMMON_ATTRIBUTE", CompareType::GP_ATTRIBUTE_COMPARE}};
// An index into kPrintSorts, to be changed together with its rows.
constexpr int kPrintsByLevel = 1;

} // namespace

void GPSort::Init(Action changed) {
    for (const auto& [key, compare] : kPrintSorts) types_.keys.push_back(key);
    orders_.keys = {"UI_GP_LOW_TO_HIGH", "UI_GP_HIGH_TO_LOW"};
    typeMenu_->Init(types_);
    typeMenu_->OnSelect(kPrintsByLevel);
    orderMenu_->Init(orders_);
    // Set last, so that a selection made during the setup above can't call back into the page.
    types_.changed = orders_.changed = std::move(changed);
}

CompareType GPSort::ctype() const { return kPrintSorts[typeMenu_->Select()].second; }

std::string GPSort::Entries::GetMenuValueByIndex(int index) { return LocalizationManager::GetLocalString(keys[index]); }

void GPSort::Entries::SelectMenu(int /*index*/) {
    if (changed) changed();
}

} // namespace game

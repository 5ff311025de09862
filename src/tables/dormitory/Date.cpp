/*
 * Registers the six tables of places, stories, answers and cakes through the initialiser of a
 * constant.
 */
#include "tables/dormitory/Date.h"

namespace game {

static const bool kDateTables =
    RegisterTables<DormitoryDateBgResCSVData, DormitoryDateStoryCSVData, DormitoryDateQuestionCSVData,
                   DormitoryDateCakeCSVData, DormitoryCakeTypeCSVData, DormitoryDateCSVData>();

} // namespace game

/*
 * Sets up tables and packed content before connecting, because the fake server expects the
 * dispatchers under test to have joined by then.
 */
#include "ModelTest.h"

#include "framework/base/AtStart.h"
#include "tables/ConnectTables.h"
#include "tables/CsvDataManager.h"

namespace game {

ModelTest::ModelTest() {
    log::SetLowestLevel(log::Level::Warning);
    ConnectTables();
    AtStart::RunAll();
    InstallContent();
    CsvDataManager::Instance().LoadAll();
    server_.Connect();
}

ModelTest::~ModelTest() { log::SetLowestLevel(log::Level::Info); }

} // namespace game

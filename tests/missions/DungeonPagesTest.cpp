#include "TeamPage.h"
#include "framework/base/SharedEventMsg.h"
#include "guild/model/FloatIslandManager.h"
#include "server/Handler.h"

namespace game {
namespace {

class DungeonWalk : public WalkWithTeam {
protected:
    void OpenDungeon(const char* titleKey) {
        Tap("Page_MainCity/Tran_Fighting");
        Tap(SayingKey(titleKey));
    }
};

TEST_F(DungeonWalk, TheHubsShowWhatIsLocked) {
    EnterCity("ann", [](server::Player& player) { server::FinishTutorial(player); });
    OpenDungeon("DUNGEON_TYPE_4");
    ExpectToast("UI_DUNGEON_LOCKED");
    EXPECT_EQ(Count("Txt_lock"), 4);
}

TEST_F(DungeonWalk, TheChallengesOpen) {
    EnterCity();
    Tap("Page_MainCity/Tran_WorldBoss");
    ExpectPage("Page_Challenge");
}

} // namespace
} // namespace game

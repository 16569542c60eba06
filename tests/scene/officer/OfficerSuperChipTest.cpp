#include "common/ServerPort.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerSystem.h"
#include "scene/officer/SuperChipPopup.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::Not;

namespace {

// The tests use the first officer in the list of those who take super chips, and his first slot.
class OfficerSuperChipTest : public PlayerStage {
protected:
    OfficerSuperChipTest()
    {
        logIn("admiral", practice::PlayerState::veteran);
        officer = OfficerSystem::instance().getTheOfficerArrayCanIntensifyEquip().front()->getTheId();
    }
    void edit(const std::function<void(practice::PlayerState&)>& change)
    {
        game.server.edit("admiral", change);
        hearNews();
        pass(0.6f);
    }
    void openPage(const std::string& tab)
    {
        openScreen("OfficerSuperChipScene");
        pass(0.5f);
        tapOn(tab);
        pass(0.6f);
    }

    int officer = 0;
};

} // namespace

TEST_F(OfficerSuperChipTest, AChipIsImplantedOnceAllIsThere)
{
    edit([](practice::PlayerState& admiral) {
        admiral.part<practice::OfficersState>().materials[101] = 2; // one piece of material too few for the super chip
        admiral.part<practice::OfficersState>().news.mines = true;
    });
    openPage("Implants");
    SuperChipPopup::open(officer, 1);
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("2/3"));
    tapOn("Implant");
    hearNews();
    EXPECT_FALSE(OfficerSystem::instance().getTheOfficerInfoWithId(officer)->isHaveEquip());
    edit([](practice::PlayerState& admiral) {
        admiral.part<practice::OfficersState>().materials[101] = 3;
        admiral.part<practice::OfficersState>().news.mines = true;
    });
    EXPECT_THAT(texts(), Contains("3/3"));
    tapOn("Implant");
    ASSERT_TRUE(waitFor("Chip implanted"));
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("What it takes"))); // the popup has closed
    EXPECT_EQ(OfficerSystem::instance().getTheOfficerInfoWithId(officer)->getEquipByIndex(1)->getLv(), 1);
}

// Where the answer to the order gets lost, only the new login tells that the chip is implanted. Another tap would raise it.
TEST_F(OfficerSuperChipTest, NoChipIsRaisedAtThePriceOfTheLevelBefore)
{
    SuperChipPopup::open(officer, 1);
    pass(0.5f);
    loseTheAnswer([this] { tapOn("Implant"); }, ServerPort::officer);
    pass(0.6f);
    EXPECT_EQ(OfficerSystem::instance().getTheOfficerInfoWithId(officer)->getEquipByIndex(1)->getLv(), 1);
    EXPECT_THAT(texts(), Not(Contains("What it takes")));
}

TEST_F(OfficerSuperChipTest, OneMineAtATime)
{
    EXPECT_TRUE(player().getMineFullState());
    openPage("Ore mines");
    ASSERT_THAT(texts(), Contains("The carts are full"));
    tapOn("Harvest");
    ASSERT_TRUE(waitFor("x80")); // how many pieces of ore the mine has brought
    pass(0.5f);
    tap({ 20, 500 });
    pass(0.6f);
    EXPECT_THAT(texts(), Not(Contains("The carts are full")));
    EXPECT_FALSE(player().getMineFullState());
    tapOn("Dig");
    pass(0.5f);
    tapOn("OK");
    ASSERT_TRUE(waitFor("Harvest"));
    pass(0.5f);
    tapOn("Harvest");
    EXPECT_TRUE(waitFor("Your miners have only just begun. Call them back anyway?"));
}

TEST_F(OfficerSuperChipTest, TheStoreFollowsItsStock)
{
    openPage("Storeroom");
    EXPECT_THAT(texts(), Contains("x60"));
    edit([](practice::PlayerState& admiral) {
        admiral.part<practice::OfficersState>().materials.clear();
        admiral.part<practice::OfficersState>().news.mines = true;
    });
    EXPECT_THAT(texts(), testing::AllOf(Not(Contains("x60")), Contains("Nothing here yet. Send somebody down the mine.")));
}

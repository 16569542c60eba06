// A cut connection brings another player object. A screen that stays open shows the new one.

#include "engine/scene/Node.h"
#include "game/building/BuildingSite.h"
#include "game/core/Openable.h"
#include "game/shop/ServerCashier.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/Prop.h"
#include "sample/task/Achievement.h"
#include "sample/task/Task.h"
#include "scene/task/TaskScene.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <cctype>

using namespace engine;
using practice::PlayerState;

namespace {

// One screen to open: its name and the parameter that openScreen gets with it, which stays null
// for the screens that need none.
struct Case {
    const char* screen;
    Ref<Object> parameter = nullptr;
};

class NewPlayerObjectTest : public PlayerStage {
protected:
    NewPlayerObjectTest()
    {
        ServerCashier::configer();
        game.server.addAccount("veteran", "veteran", { "Vera" }, PlayerState::veteran);
        game.server.edit("veteran", [](PlayerState& vera) { // the stores are full, so that no income changes what the test compares
            for (auto kind : { PlayerState::Metal, PlayerState::Oil, PlayerState::Silicon, PlayerState::Uranium, PlayerState::Money })
                vera.resources[kind] = vera.capacity(kind);
        });
        logIn("veteran");
    }

    // Gives the player object values that no other one has.
    static void makeStrange(Player& player)
    {
        // Every value set here differs from what the veteran's account brings, so a screen that
        // went on showing this object would give itself away after the next login.
        for (int kind = 1; kind <= 5; ++kind)
            player.setResource(kind, 7);
        player.setGemNum(7);
        player.setHonourCoinNum(7);
        player.setName("Nobody");
        player.setLevel(3);
        player.setExp(1);
        player.setPlayerRank(1);
        player.setBoomValue(1);
        player.getTask().clear();
        player.getAchievement().clear();
        player.getPropArray().clear();
        player.clearEquipmentList();
        player.getAllEquipArray().clear();
        player.getMaterialArray().clear();
        Island& island = *player.getIsland();
        island.getTroopsArray().clear();
        // The buildings stay in their list and only the first one's level changes, because the
        // test opens CommandCenterScene on that building.
        island.getBuildingArray().front()->setLevel(1);
    }

    static bool isTime(const std::string& text)
    {
        // A digit directly before one of ":dhms" makes the text a time: "12:30" and "5m" count,
        // "Lv.10" does not. The loop begins at 1 because it looks back one character, so empty
        // texts and single characters never count.
        for (std::size_t i = 1; i < text.size(); ++i)
            if (std::isdigit(static_cast<unsigned char>(text[i - 1])) && std::string_view(":dhms").find(text[i]) != std::string_view::npos)
                return true;
        return false;
    }
    // All texts on the screen but for times, which run on
    std::vector<std::string> sight() const
    {
        std::vector<std::string> all = texts();
        std::erase_if(all, isTime);
        // Sorting makes the comparison independent of the order in which the screen lists its
        // texts. Equal texts stay in the list, so their number counts too.
        std::ranges::sort(all);
        return all;
    }

    std::vector<std::string> open(const Case& which)
    {
        // A new scene takes the place of the one with the former screen, so that no text of an
        // earlier case gets into this one.
        scene = Scene::create();
        director.replaceScene(scene);
        pass(0.1f);
        EXPECT_TRUE(openScreen(which.screen, which.parameter.get()));
        settle();
        return sight();
    }
};

} // namespace

TEST_F(NewPlayerObjectTest, EachOpenScreenShowsIt)
{
    // This refers into the present player object, which the first logInAnew() replaces. It is only
    // read while the cases are built and must not be used in the loop.
    const Building& centre = *player().getIsland()->getBuildingArray().front();
    const Case cases[] = { { "TaskScene", make<Integer>(TaskScene::Tasks) }, { "PropScene" }, { "HonourRechargeBorder" },
        { "IslandStateScene" }, { "PlayerInfoScene" }, { "LabSkillScene" }, { "NewShipProduceScene" }, { "FleetEquipmentScene" },
        { "ActivityScene" }, { "CommandCenterScene", make<BuildingSite>(centre.getIndex(), centre.getType()) } };
    for (const Case& which : cases) {
        SCOPED_TRACE(which.screen);
        makeStrange(player());
        // The screen opens on the altered object and stays open during the login below.
        std::vector<std::string> strange = open(which);
        logInAnew();
        settle();
        std::vector<std::string> after = sight();
        EXPECT_NE(after, strange);
        // The open screen was read into "after" first, since open() replaces the scene. It must
        // show the same as a screen opened only after the login.
        EXPECT_EQ(after, open(which));
    }
}

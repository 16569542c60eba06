#include "game/core/Openable.h"
#include "stage/PlayerStage.h"

using testing::IsSupersetOf;
using testing::Not;

namespace {

using PlayerInfoSceneTest = PlayerStage;

} // namespace

TEST_F(PlayerInfoSceneTest, EachPromotionTellsItsPriceOrTheLevelThatIsMissing)
{
    openScreen("PlayerInfoScene");
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "1.65K gold", "1 medal, 100% sure" }));

    player().setCommanderLevel(5);
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "1.65K gold", "1 medal, 80% sure", "+10" }));

    player().setLevel(4);
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "Level 10", "Level 6" }));

    player().setPlayerRank(19);
    pass(1);
    EXPECT_THAT(texts(), Not(testing::Contains("Level 10")));
}

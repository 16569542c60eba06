/*
 * Checks that the marks over the port lead to something the player can see. The first test logs in
 * as three different players, opens the screen behind each visible mark except the tournament's,
 * and searches it for the mark's picture. The second prepares a waiting reward on the server and
 * looks for its mission in the list.
 */
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/widget/MenuItem.h"
#include "game/campaign/FightMode.h"
#include "game/core/Openable.h"
#include "scene/port/PortMarks.h"
#include "server/PlayerState.h"
#include "server/channel/ChannelState.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using engine::as;
using engine::Node;
using engine::Ref;
using engine::Sprite;

namespace {

class MarksTest : public PlayerStage {
protected:
    // Whether the picture is in sight, and not beyond the edge of the screen
    bool contains(const Node& node, const Sprite& picture) const
    {
        // Pictures from one sheet share a texture, so the rectangle within it has to match as
        // well. A node that is no sprite is not compared, but its children are still searched
        // unless it is hidden.
        const auto* sprite = dynamic_cast<const Sprite*>(&node);
        return node.isVisible()
            && ((sprite && sprite->getTexture() == picture.getTexture() && sprite->getTextureRect() == picture.getTextureRect()
                    && engine::Rect { {}, director.getDesignSize() }.contains(node.toWorld({})))
                || std::ranges::any_of(node.getChildren(), [&](const Ref<Node>& child) { return contains(*child, picture); }));
    }
};

} // namespace

TEST_F(MarksTest, AScreenShowsWhatItsMarkOverThePortIsAbout)
{
    const struct {
        const char* account;
        practice::PlayerState (*state)(int now);
    } players[] { { "newcomer", practice::PlayerState::newcomer }, { "captain", practice::PlayerState::captain },
        { "admiral", practice::PlayerState::veteran } };
    engine::SpriteFrameCache::instance().addSheet("portscene_dynamicelement.plist"); // the marks, which the port loads
    int marked = 0;
    for (const auto& [account, state] : players) {
        SCOPED_TRACE(account);
        game.server.addAccount(account, account, { account }, state);
        logIn(account);
        FightMode::areSeen = true; // keeps the port from marking fights that are left, which their screen shows by lights
        std::string screen;
        // The function only notes the name of the screen, and the test opens it itself.
        const Ref<Node> marks = PortMarks::create([&screen](std::string_view name) { screen = name; });
        director.getRunningScene()->addChild(marks);
        GameStage::settle();
        for (const Ref<Node>& mark : marks->getChildren()) {
            constexpr int tournament = 3; // tag of the tournament's mark; the screen behind it shows a light instead
            if (!mark->isVisible() || mark->getTag() == tournament)
                continue;
            as<engine::MenuItem>(mark)->activate();
            SCOPED_TRACE(screen);
            openScreen(screen);
            GameStage::settle();
            const Ref<Sprite> picture = Sprite::createWithSpriteFrameName("hud_mark.png");
            ASSERT_TRUE(picture->getTexture());
            // The marks hang in the same scene and bear the same picture, so they are left out of
            // the search.
            EXPECT_TRUE(std::ranges::any_of(director.getRunningScene()->getChildren(),
                [&](const Ref<Node>& shown) { return shown != marks && contains(*shown, *picture); }));
            ++marked;
            pressBack();
        }
        marks->removeFromParent();
    }
    // Keeps the test from passing when hardly a mark was visible and so hardly a screen was
    // checked.
    EXPECT_GT(marked, 3);
}

TEST_F(MarksTest, AMissionWithARewardIsInSight)
{
    game.server.addAccount("admiral", "admiral", { "admiral" }, practice::PlayerState::veteran);
    // Edited before the login, so that the client gets the waiting reward with its first data.
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        admiral.part<practice::ChannelState>().lastRank = 4;
        admiral.part<practice::ChannelState>().lastDegree = 3;
        admiral.part<practice::ChannelState>().isAwardWaiting = true;
    });
    logIn("admiral");
    openScreen("ActivityScene");
    GameStage::settle();
    tapOn("Enter"); // the button in the last row
    GameStage::settle();
    EXPECT_THAT(texts(), testing::Contains(Global::translate("greate_channel_rank")));
}

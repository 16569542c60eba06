/*
 * Runs actions on a Mover that the fixture has put into the scene, lets time go by with pass() and
 * compares the node's state with what the timing predicts. Callbacks from the sequences into Mover
 * count how often a step is reached, and one of them restarts the very sequence that is calling
 * it.
 */
#include "engine/action/Actions.h"
#include "engine/scene/Node.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

struct Mover : Node {
    void done() { ++calls; }
    // Is called by round itself while it runs. The stop has to come first, because runAction()
    // ignores an action that is still running.
    void again()
    {
        stopAllActions();
        if (++calls < 3)
            runAction(round);
    }
    int calls = 0;
    ActionRef round;
};

class ActionsTest : public Stage {
protected:
    ActionsTest() { scene->addChild(node); }
    Ref<Mover> node = make<Mover>();
};

} // namespace

TEST_F(ActionsTest, EndWhereTheySay)
{
    struct Case {
        const char* name;
        ActionRef action;
        Point position;
        float scale;
        float rotation;
    };
    // The cases start at (100, 100) with scale 1 and rotation 10. So the reversed move ends at x =
    // 100 - 10 = 90, and the turn to 350 goes 20 degrees back to -10 instead of 340 forward.
    const Case cases[] = {
        { "moveBy", moveBy(0.2f, { 10, 20 }), { 110, 120 }, 1, 10 },
        { "moveTo", moveTo(0.2f, { 10, 20 }), { 10, 20 }, 1, 10 },
        { "reversed", moveBy(0.2f, { 10, 20 })->reverse(), { 90, 80 }, 1, 10 },
        { "scales multiply", sequence(scaleBy(0.1f, 2), scaleBy(0.1f, 1.5f)), { 100, 100 }, 3, 10 },
        { "the short way round", rotateTo(0.2f, 350), { 100, 100 }, 1, -10 },
        { "two moves add up", together(moveBy(0.2f, { 10, 0 }), moveBy(0.1f, { 0, 7 })), { 110, 107 }, 1, 10 },
        { "eased", easeIn(moveBy(0.2f, { 10, 0 }), 0.3f), { 110, 100 }, 1, 10 },
        { "repeated", repeat(moveBy(0.05f, { 10, 0 }), 3), { 130, 100 }, 1, 10 },
        { "repeated in a sequence", sequence(repeat(sequence(moveBy(0.02f, { 5, 0 }), place({ 1, 2 })), 2), moveBy(0.02f, { 1, 1 })),
            { 2, 3 }, 1, 10 },
        { "nothing", sequence(std::vector<ActionRef> {}), { 100, 100 }, 1, 10 },
    };
    for (const Case& c : cases) {
        // The copy is made before the loop body first runs, so it comes from an action that has
        // not started yet.
        for (const ActionRef& action : { c.action, copyOf(c.action) }) {
            node->setPosition(100, 100);
            node->setScale(1);
            node->setRotation(10);
            node->runAction(action);
            pass(0.4f);
            EXPECT_NEAR(node->getPositionX(), c.position.x, 1e-2) << c.name;
            EXPECT_NEAR(node->getPositionY(), c.position.y, 1e-2) << c.name;
            EXPECT_NEAR(node->getScale(), c.scale, 1e-3) << c.name;
            EXPECT_NEAR(node->getRotation(), c.rotation, 1e-2) << c.name;
            EXPECT_EQ(node->getRunningActionCount(), 0u) << c.name;
        }
    }
}

TEST_F(ActionsTest, ASequenceCallsInOrderAndARunningActionIsNotStartedAgain)
{
    ActionRef action = sequence(delay(0.1f), call(node.get(), &Mover::done), delay(0.1f), call(node.get(), &Mover::done));
    node->runAction(action);
    pass(0.15f);
    EXPECT_EQ(node->calls, 1);
    node->runAction(action);
    pass(0.1f);
    EXPECT_EQ(node->calls, 2);
    // Had the second runAction() started the sequence anew, a third call would arrive within this
    // time.
    pass(0.5f);
    EXPECT_EQ(node->calls, 2);

    node->runAction(action); // an action that has ended can run again
    pass(0.3f);
    EXPECT_EQ(node->calls, 4);
}

TEST_F(ActionsTest, ASequenceMayStartItselfAnew)
{
    // A round adds 10 to x, then again() stops it before the upward move. Three rounds give (30,
    // 0).
    node->round = sequence(moveBy(0.1f, { 10, 0 }), call(node.get(), &Mover::again), moveBy(0.1f, { 0, 10 }));
    node->runAction(node->round);
    pass(1);
    EXPECT_EQ(node->calls, 3);
    EXPECT_EQ(node->getPosition(), (Point { 30, 0 }));
    node->round = nullptr;
}

TEST_F(ActionsTest, AnEndlessActionKeepsItsPaceAndStopsByTag)
{
    ActionRef spin = repeatForever(moveBy(0.25f, { 25, 0 }));
    spin->setTag(7);
    node->runAction(spin);
    pass(10);
    // 25 units in 0.25 seconds make 1000 in 10 seconds. Time lost between the 40 rounds would add
    // up.
    EXPECT_NEAR(node->getPositionX(), 1000, 5);
    node->stopActionByTag(7);
    EXPECT_EQ(node->getActionByTag(7), nullptr);
}

TEST_F(ActionsTest, BlinkingLeavesTheNodeAsItWas)
{
    node->runAction(blink(0.2f, 3));
    pass(0.1f);
    node->stopAllActions();
    EXPECT_TRUE(node->isVisible());
}

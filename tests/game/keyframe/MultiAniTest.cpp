/*
 * Plays effects on a ship in a small scene and checks what they do to the ship and to the node
 * around it. A test fills an effect with clips through addTrack; start() then replaces it by a
 * copy, gives that the ship and the parent node, and sets its beginning with init. From there on
 * the effect follows the times that the test hands to run(), which returns 1 while something is
 * still to play and 0 at the end.
 */
#include "game/keyframe/MultiAni.h"
#include "animatePacker/AnimatePacker.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/keyframe/TransformKinds.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

#include <fstream>

using engine::Node;
using engine::Ref;
using engine::Sprite;

namespace {

class MultiAniTest : public Stage {
protected:
    MultiAniTest()
    {
        ship->setPosition(100, 250.7f);
        battle->addChild(ship);
        scene->addChild(battle);
    }

    // Adds a clip with one track. Keyframes are written as { time, values ... }.
    template <class Track, class Item> Ref<Track> addTrack(std::vector<Ref<Item>> keyframes, std::int64_t endTime = 0)
    {
        auto clip = engine::make<KeyFrameAni>();
        // With an end time of 0 the clip isn't cut off and plays up to the last keyframe of its
        // track.
        clip->setEndTime(endTime);
        auto track = engine::make<Track>();
        track->getKeyframes().assign(keyframes.begin(), keyframes.end());
        clip->getTransformArray().push_back(track);
        effect->getKeyframeArray().push_back(clip);
        return track;
    }
    void start(std::int64_t now)
    {
        effect = Ref<MultiAni>(engine::as<MultiAni>(effect->copy())); // plays a copy, as the game does with effects from the static data
        effect->setRefNode(ship);
        effect->setParent(battle);
        effect->init(now);
    }

    Ref<Node> battle = Node::create();
    Ref<Sprite> ship = Sprite::create();
    Ref<MultiAni> effect = engine::make<MultiAni>();
};

Ref<PositionInfoItem> place(std::int64_t time, float x, float y)
{
    auto item = engine::make<PositionInfoItem>();
    item->setTime(time);
    item->setX(x);
    item->setY(y);
    return item;
}

Ref<AlphaInfoItem> alpha(std::int64_t time, int value)
{
    auto item = engine::make<AlphaInfoItem>();
    item->setTime(time);
    item->setAlpha(value);
    return item;
}

} // namespace

TEST_F(MultiAniTest, TracksFollowTheCallersTimeFromWhereTheNodeStands)
{
    addTrack<PositionTrans>(std::vector { place(100, 0, 0), place(300, 20, 0), place(500, 20, 0), place(600, 40, 8) });
    start(10'000);
    effect->run(10'000);
    // Keyframe times count from the start, so the first is due at 10'100. Until then nothing
    // moves, but the effect isn't over.
    EXPECT_EQ(effect->run(10'099), 1);
    ship->setPosition(200, 50); // positions are relative to where the ship is when the first keyframe's time comes
    effect->run(10'100);
    effect->run(10'200);
    // Halfway between the keyframes at 100 and 300, x has gone half of the 20: 200 + 10 = 210.
    EXPECT_EQ(ship->getPosition(), (engine::Point { 210, 50 }));
    // Goes just beyond the keyframe at 300, so that the track has nothing more to move until 500.
    effect->run(10'301);
    ship->setPosition(5, 5); // between two equal keyframes, other code may move the ship
    effect->run(10'400);
    EXPECT_EQ(ship->getPosition(), (engine::Point { 5, 5 }));
    EXPECT_EQ(effect->run(10'600), 0);
    // Still counted from (200, 50), not from where the ship was put in between: 200 + 40 and 50 +
    // 8.
    EXPECT_EQ(ship->getPosition(), (engine::Point { 240, 58 }));
}

TEST_F(MultiAniTest, OpacityReachesTheChildrenAndRoundsAwayFromZero)
{
    auto flag = Sprite::create();
    ship->addChild(flag);
    addTrack<AlphaTrans>(std::vector { alpha(0, 0), alpha(100, 255) });
    start(0);
    effect->run(0);
    effect->run(50);
    // Half of 255 is 127.5, which becomes 128.
    EXPECT_EQ(ship->getOpacity(), 128);
    EXPECT_EQ(flag->getOpacity(), 128);
}

TEST_F(MultiAniTest, ATrackThatAClipCutsOffLandsOnItsLastKeyframe)
{
    addTrack<PositionTrans>(std::vector { place(500, 0, 0), place(900, 7, 7) }, 200);
    start(0);
    effect->run(0);
    // The end time itself still belongs to the clip; the effect is over one step later.
    EXPECT_EQ(effect->run(200), 1);
    EXPECT_EQ(effect->run(201), 0);
    // relative to the ship's former position, although the track hadn't begun
    EXPECT_EQ(ship->getPosition(), (engine::Point { 107, 257.7f }));
}

TEST_F(MultiAniTest, BlocksForItsTimeOrWhileItsClipsDo)
{
    auto track = addTrack<DelayTrans>(std::vector { place(300, 0, 0) });
    // Here the clip blocks and not the effect, so the blocking ends with the clip's last keyframe,
    // at 1000 + 300.
    effect->getKeyframeArray().front()->setIsBlock(true);
    start(1000);
    EXPECT_TRUE(effect->isBlock(1000));
    effect->run(1000);
    effect->run(1300);
    EXPECT_FALSE(effect->isBlock(1300));

    effect->setBlockTime(50);
    effect->setDelayTime(10);
    effect->setIsBlock(true);
    effect->init(2000);
    // The block time begins after the delay, so it lasts until 2000 + 10 + 50 = 2060, and that
    // moment is already free.
    EXPECT_TRUE(effect->isBlock(2059));
    EXPECT_FALSE(effect->isBlock(2060));
}

TEST_F(MultiAniTest, ShowsFrameAnimationsAndLayoutsOnSpritesOfTheirOwn)
{
    const TemporaryFolder folder;
    const std::string animations = folder.path + "boom.xml";
    const std::string layout = folder.path + "boom.ccbi";
    engine::SpriteFrameCache::instance().add(
        "boom.png", engine::make<engine::SpriteFrame>(engine::Texture::white(), engine::Rect { {}, { 9, 9 } }));
    std::ofstream(animations) << "<a><animation><name>boom</name><delay>0.1</delay><spriteFrame>boom.png</spriteFrame></animation></a>";
    std::ofstream(layout) << R"(<node tag="4"><timeline name="aniTimeLine"><keys at="0: 0 0; 1: 60 0"/></timeline></node>)";
    AnimatePacker& packer = *Singleton<AnimatePacker>::getInstance();
    packer.loadAnimations(animations);

    // The three tracks do nothing but keep their clips going until 2000.
    addTrack<DelayTrans>(std::vector { place(2000, 0, 0) });
    addTrack<DelayTrans>(std::vector { place(2000, 0, 0) });
    addTrack<DelayTrans>(std::vector { place(2000, 0, 0) });
    // The first name belongs to an animation that the packer has loaded, the second is the path of
    // a layout, and the third is neither.
    effect->getKeyframeArray()[0]->setAnimationName("boom");
    effect->getKeyframeArray()[1]->setAnimationName(layout);
    effect->getKeyframeArray()[2]->setAnimationName("unheardOf");
    start(0);
    LogCapture log;
    effect->run(0);
    EXPECT_EQ(log.count("seq为NULL!!!"), 1);
    // The ship and three more nodes, as many as there are clips.
    ASSERT_EQ(battle->getChildrenCount(), 4u);

    Node* panel = nullptr;
    // The root of the layout has the tag 4, so the child that holds such a node is the one that
    // shows the layout.
    for (const Ref<Node>& child : battle->getChildren())
        panel = child->getChildByTag(4) ? child->getChildByTag(4) : panel;
    ASSERT_TRUE(panel);
    EXPECT_EQ(battle->getChildren().back()->getZOrder(), 750); // effects further down on the screen are drawn in front
    pass(0.5f + 1.f / 60);
    // The layout moves from 0 to 60 in one second, so it is halfway. It moves with the scene's
    // frames, without a call of run(). One frame more would add a whole point, which is ten times
    // the tolerance.
    EXPECT_NEAR(panel->getPositionX(), 30, 0.1);
    EXPECT_EQ(effect->run(2000), 0);
    EXPECT_EQ(battle->getChildrenCount(), 1u); // only the ship is left

    // The packer and the frame cache are shared by the whole program, so what the test has put
    // there must be taken out again.
    packer.freeAnimations(animations);
    engine::SpriteFrameCache::instance().clear();
}

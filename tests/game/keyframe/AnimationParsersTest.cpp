/*
 * Loads animation definitions from XML text and checks the tracks, groups and clips that come out
 * of it. Objects are fetched by the id in their element, and keyframe() then picks one keyframe of
 * a track. Much of the input is incomplete or odd on purpose, to pin down what the parsers do with
 * missing values, empty entries, unknown elements and unusual spellings.
 */
#include "engine/base/Log.h"
#include "game/keyframe/MultiAni.h"
#include "game/keyframe/TransformKinds.h"
#include "stage/ElementStage.h"

using engine::as;
using engine::Ref;

namespace {

class AnimationParsersTest : public ElementStage {
protected:
    // A keyframe of another type or an index beyond the end throws an exception, which fails the
    // test.
    template <class Item> Item& keyframe(std::string_view track, std::size_t index)
    {
        return dynamic_cast<Item&>(*get<Transform>(track)->getKeyframes().at(index));
    }
};

} // namespace

TEST_F(AnimationParsersTest, TracksReadTheirKeyframes)
{
    load(R"(<positionTrans id="move" delayTime="40" transform="0:10.7:-3.9,500:20:5"><string id="inner"/></positionTrans>
        <rotateTrans id="turn" transform="0:45.5"/>
        <scaleTrans id="grow" transform="100:1.5:0.5,200"/>
        <zTrans id="rise" transform="0:7"/>
        <alphaTrans id="fade"/>
        <audioTrans id="bang" transform="0,500:9" soundEffect="boom.mp3"/>
        <delayTrans id="wait" transform=",300,,400,"/>)");
    EXPECT_EQ(get<Transform>("move")->getDelayTime(), 40);
    EXPECT_EQ(keyframe<PositionInfoItem>("move", 0).getX(), 10); // the text says 10.7, but positions are whole points
    // The fraction is cut off towards zero, so -3.9 gives -3 and not -4.
    EXPECT_EQ(keyframe<PositionInfoItem>("move", 0).getY(), -3);
    EXPECT_EQ(keyframe<PositionInfoItem>("move", 1).getTime(), 500);
    // An element nested in a track doesn't get into the context under its own id.
    EXPECT_FALSE(context->get("inner"));
    EXPECT_EQ(keyframe<RotateInfoItem>("turn", 0).getRotate(), 45.5f);
    EXPECT_EQ(keyframe<ScaleInfoItem>("grow", 0).getScaleY(), 0.5f);
    EXPECT_EQ(keyframe<ScaleInfoItem>("grow", 1).getScaleX(), 1); // this keyframe has no values, so the scale is 1
    EXPECT_EQ(keyframe<ZInfoItem>("rise", 0).getZ(), 7);
    EXPECT_TRUE(get<AlphaTrans>("fade")->getKeyframes().empty());
    EXPECT_EQ(get<AudioTrans>("bang")->getSoundEffect(), "boom.mp3");
    EXPECT_EQ(keyframe<TransInfoItem>("bang", 1).getTime(), 500);
    // Empty entries between the commas make no keyframes, so 300 and 400 get the indexes 0 and 1.
    ASSERT_EQ(get<DelayTrans>("wait")->getKeyframes().size(), 2u);
    EXPECT_EQ(keyframe<TransInfoItem>("wait", 1).getTime(), 400);
    // Missing and empty values are no errors, so nothing is logged about them.
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(AnimationParsersTest, GroupsHoldClipsAndClipsHoldTracks)
{
    load(R"(<multiAni id="hit" load="factory" blockTime="900" delayTime="20" isRefNode="0">
          <keyframeAni animationName="boom" beginTime="-200" endTime="700" isBlock="False" isRepeated="0" doDeckAni="1" DeckUpName="deck">
            <alphaTrans transform="0:0"/><Text>note</Text><zTrans transform="0:1"/><wheel/>
          </keyframeAni>
          <zTrans transform="0:1"/>
        </multiAni>
        <multiAni id="plain"/>)");
    auto hit = get<MultiAni>("hit");
    ASSERT_TRUE(hit);
    EXPECT_FALSE(hit == get<MultiAni>("hit")); // each call returns a new copy, as an effect can be played only once
    EXPECT_EQ(hit->getBlockTime(), 900);
    EXPECT_EQ(hit->getDelayTime(), 20);
    EXPECT_FALSE(hit->getIsRefNode());
    // The track that stands directly in the group, outside the clip, is not counted as a clip.
    ASSERT_EQ(hit->getKeyframeArray().size(), 1u);
    KeyFrameAni& clip = *hit->getKeyframeArray()[0];
    EXPECT_EQ(clip.getAnimationName(), "boom");
    EXPECT_EQ(clip.getBeginTime(), -200);
    EXPECT_EQ(clip.getEndTime(), 700);
    EXPECT_TRUE(clip.isBlock(0)); // the text is "False", and only "false" in lower case means no
    EXPECT_FALSE(clip.getIsRepeated());
    EXPECT_TRUE(clip.getdoDeckAni());
    EXPECT_EQ(clip.getDeckUpName(), "deck");
    // Of the clip's four children, just alphaTrans and zTrans become tracks.
    ASSERT_EQ(clip.getTransformArray().size(), 2u);
    EXPECT_TRUE(as<AlphaTrans>(clip.getTransformArray()[0]));
    EXPECT_EQ(log.count("parser==NULL"), 1);
    // Without the attribute the answer is yes; the group above had to turn it off with 0.
    EXPECT_TRUE(get<MultiAni>("plain")->getIsRefNode());
}

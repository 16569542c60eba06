/*
 * Runs two number labels on a stage through their counting animation. Each test puts a label in
 * the scene, starts the animation, lets frames pass and then checks the text or the scale it has
 * reached.
 */
#include "engine/draw/TextureCache.h"
#include "stage/Stage.h"
#include "support/MyNumberLabel.h"
#include "support/MyNumberLabelTTF.h"

using namespace engine;

using NumberLabelsTest = Stage;

TEST_F(NumberLabelsTest, DrawnDigitsRollToTheirValue)
{
    TextureCache::instance().set("digits.png", make<Texture>(Image::filled(120, 10, 255, 255, 255, 255)));
    // The strip holds twelve glyphs of 10 pixels: the digits, then plus as ':' and minus as ';',
    // which is '0' + 11.
    auto label = MyNumberLabel::create("-5", "digits.png", 10, 10, '0');
    EXPECT_EQ(label->getString(), ";5");
    scene->addChild(label);
    label->beginShowAnimWithStartNumber_EndNumber_Duration_Sign(0, 250, 1, '+', 0.02f);
    EXPECT_EQ(label->getString(), ":0");
    pass(0.5f);
    EXPECT_NEAR(std::stoi(label->getString().substr(1)), 125, 15);
    pass(0.6f);
    EXPECT_EQ(label->getString(), ":250");
    TextureCache::instance().remove("digits.png");
}

TEST_F(NumberLabelsTest, AMinimumRateShortensAShortWay)
{
    struct Case {
        int start, end;
        float minimumRate, duration;
    };
    // From 0 to 5 at 7 a second takes 5/7 second; a rate against the direction, or no distance,
    // leaves the full second.
    for (const Case& item : { Case { 0, 5, 7, 5 / 7.f }, { 0, 123456789, 7, 1 }, { 5, 0, -7, 5 / 7.f }, { 5, 0, 7, 1 }, { 3, 3, 7, 1 } }) {
        auto label = MyNumberLabelTTF::create();
        scene->addChild(label);
        label->beginShowAnimWithStartNumber_EndNumber_Duration_Sign(item.start, item.end, 1, 0, item.minimumRate, 0);
        pass(item.duration - 0.05f);
        EXPECT_EQ(label->getScale(), 1) << item.end;
        pass(0.15f);
        EXPECT_GT(label->getScale(), 1) << item.end;
        EXPECT_EQ(label->getString(), std::to_string(item.end));
    }
}

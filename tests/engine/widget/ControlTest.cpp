#include "engine/text/Label.h"
#include "engine/widget/Slider.h"
#include "engine/widget/Switch.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

Ref<Sprite> picture(float width, float height, Color3 color = {})
{
    auto sprite = Sprite::createWithTexture(Texture::white(), { {}, { width, height } });
    sprite->setColor(color);
    return sprite;
}

struct Counter : Object {
    void changed() { ++changes; }
    int changes = 0;
};

using ControlTest = Stage;

} // namespace

TEST_F(ControlTest, ASliderKeepsItsValueInItsRange)
{
    auto counter = make<Counter>();
    auto slider = Slider::create(picture(200, 20), picture(200, 20), picture(30, 40));
    slider->setPosition(300, 300);
    scene->addChild(slider);
    slider->addHandler(ControlEvent::ValueChanged, { counter.get(), &Counter::changed });
    slider->setMinimumValue(1);
    slider->setMaximumValue(11);
    EXPECT_EQ(counter->changes, 2);
    drag({ 188, 300 }, { 300, 300 }); // drags the half of the thumb that lies outside the slider
    EXPECT_FLOAT_EQ(slider->getValue(), 6);
    EXPECT_FLOAT_EQ(slider->getThumb()->getPositionX(), 100);
    drag({ 300, 300 }, { 600, 500 });
    EXPECT_EQ(slider->getValue(), 11);
    drag({ 250, 300 }, { 300, 500 }); // a slider that lies on no list follows the finger wherever it goes
    EXPECT_FLOAT_EQ(slider->getValue(), 6);
    slider->setMaximumValue(0); // less than the minimum
    EXPECT_EQ(slider->getValue(), 0);
    slider->setEnabled(false);
    counter->changes = 0;
    tap({ 300, 300 });
    EXPECT_EQ(counter->changes, 0);
}

TEST_F(ControlTest, ASwitchTurnsByTapAndByDrag)
{
    auto counter = make<Counter>();
    auto control = Switch::create(picture(126, 46), picture(103, 46, { 0, 255, 0 }), picture(103, 46, { 255, 0, 0 }), picture(46, 46));
    control->setPosition(300, 300);
    scene->addChild(control);
    control->addHandler(ControlEvent::ValueChanged, { counter.get(), &Counter::changed });
    control->setOn(false);
    EXPECT_EQ(counter->changes, 0);
    EXPECT_EQ(colorAt({ 355, 300 }), (Color4 { 255, 0, 0, 255 }));
    tap({ 300, 300 });
    pass(0.2f);
    EXPECT_TRUE(control->isOn());
    EXPECT_EQ(colorAt({ 245, 300 }), (Color4 { 0, 255, 0, 255 }));
    EXPECT_EQ(colorAt({ 230, 300 }), (Color4 { 0, 0, 0, 255 })) << "the mask ends here";
    drag({ 340, 300 }, { 320, 300 }); // less than half of the way, so the switch doesn't turn
    EXPECT_TRUE(control->isOn());
    drag({ 340, 300 }, { 200, 300 });
    EXPECT_FALSE(control->isOn());
    EXPECT_EQ(counter->changes, 2);

    struct Case {
        Point way;
        bool turns;
    };
    const Case cases[] = {
        { { 10, 10 }, true }, // a tap of a finger that moves a little
        { { 0, 15 }, false }, // a swipe up or down over the switch, even if it ends there
        { { 4, -15 }, false }, { { 100, 15 }, true }, // a drag to the side turns the switch, even if it also rises a little
    };
    for (const Case& c : cases) {
        control->setOn(false);
        drag({ 260, 300 }, Point { 260, 300 } + c.way);
        EXPECT_EQ(control->isOn(), c.turns) << c.way.x << " " << c.way.y;
    }
}

#include "decor/SliderGetter.h"
#include "game/core/Global.h"
#include "stage/GameStage.h"

using namespace engine;

namespace {

enum Part { Buttons = 1002, Plus = 1004, NumberMenu = 1009 }; // nodes of sliderBorder.ccbi

struct Counter : Object, SliderAdapterListener {
    void sliderValueChange(int value) override { values.push_back(value); }
    std::vector<int> values;
};

class SliderAdapterTest : public GameStage {
protected:
    SliderAdapterTest()
    {
        panel = SliderGetter::creatSlider(adapter, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", "confirm");
        scene->addChild(panel);
        slider = adapter->getSlider();
        slider->setMaximumValue(12);
        slider->setValue(1);
    }
    ~SliderAdapterTest() override { markInputModeJNI(1); } // resets the keyboard's mode to texts, for the next test

    std::string number() { return SliderGetter::getNumLabel(slider)->getString(); }
    void hold(Point place, float seconds)
    {
        touches.began(0, place);
        pass(seconds);
        touches.ended(0, place);
    }
    Point numberPlace() { return panel->getChildByPath({ NumberMenu, 1 })->toWorld({ 50, 20 }); }
    // Does what the box does when the player types a text.
    void type(TextInputBox& box, const std::string& text)
    {
        box.setInputText(text);
        adapter->changeSlidere(&box);
    }

    Ref<SliderAdapter> adapter = SliderAdapter::create(nullptr);
    Ref<Node> panel;
    ControlSlider* slider = nullptr;
    const Point minus { 113, 116 };
    const Point plus { 525, 116 };
};

} // namespace

TEST_F(SliderAdapterTest, ButtonsStepWhileHeldAndStopAtTheEnds)
{
    hold(minus, 0.5f);
    EXPECT_EQ(number(), "1");
    hold(plus, 0.35f);
    EXPECT_EQ(number(), "4");
    slider->setValue(11.6f);
    auto counter = make<Counter>();
    adapter->setAdapterListener(counter.get());
    hold(plus, 1);
    EXPECT_EQ(number(), "12");
    EXPECT_EQ(counter->values, std::vector<int> { 12 });
    EXPECT_FALSE(panel->getChildByPath<MenuItem>({ Buttons, Plus })->isEnabled());
}

TEST_F(SliderAdapterTest, ATypedNumberStaysWithinTheSlidersRange)
{
    slider->setValue(7);
    auto box = TextInputBox::create(153, 36, TextInputBox::singleLine);
    adapter->OpenImeCallBack(box.get());
    EXPECT_EQ(number(), "");
    struct Case {
        const char* typed;
        const char* shown;
        float value;
    };
    for (const Case& c : { Case { "5", "5", 5 }, { "25", "12", 12 }, { "99999999999999999999", "12", 12 }, { "-3", "", 1 }, { "", "", 1 },
             { "0", "0", 0 } }) {
        SCOPED_TRACE(c.typed);
        type(*box, c.typed);
        EXPECT_EQ(number(), c.shown);
        EXPECT_EQ(slider->getValue(), c.value);
    }
    adapter->CloseImeCallBack(box.get());
    EXPECT_EQ(number(), "1");
    EXPECT_EQ(slider->getValue(), 1); // the amount that is ordered has to be the one that is shown
    slider->setValue(7); // the player moves the slider while the text box is open
    adapter->CloseImeCallBack(box.get());
    EXPECT_EQ(number(), "7");
    EXPECT_EQ(slider->getValue(), 7);
}

TEST_F(SliderAdapterTest, ANumberIsTypedAnewHoweverItWasTapped)
{
    for (float seconds : { 0.05f, 0.35f }) { // two quick taps, and two long ones
        hold(numberPlace(), seconds);
        pass(0.1f);
        hold(numberPlace(), seconds);
        pass(0.1f);
        TextInput::instance().type("5");
        EXPECT_EQ(number(), "5");
        hold(numberPlace(), seconds);
        pass(0.1f);
        TextInput::instance().type("3");
        EXPECT_EQ(number(), "3") << "a correction";
        TextInput::instance().enter();
        pass(0.1f);
    }
}

TEST_F(SliderAdapterTest, ScrollingAListLeavesTheAmountAlone)
{
    auto content = Node::create();
    content->setContentSize(640, 900);
    auto list = ScrollView::create({ 640, 900 }, content);
    list->setDirection(ScrollDirection::Vertical);
    scene->addChild(list);
    content->addChild(panel->removeFromParent(false));
    list->registerMenuRecursively(content.get(), true);
    for (bool hasTyped : { false, true }) {
        if (hasTyped) {
            tap(numberPlace());
            pass(0.1f);
            TextInput::instance().enter();
        }
        slider->setValue(7);
        for (bool isOnSlider : { false, true }) {
            const Point start = isOnSlider ? slider->toWorld({ 20, 15 }) : numberPlace();
            touches.began(0, start);
            for (float way : { 10.f, 40.f, 70.f }) {
                touches.moved(0, start - Point { 0, way });
                pass(0.1f);
            }
            touches.ended(0, start - Point { 0, 70 });
            pass(1); // the list glides back
            EXPECT_EQ(number(), "7") << hasTyped << isOnSlider;
        }
    }
}

TEST_F(SliderAdapterTest, OnlyItsOwnScreenSaysWhetherTheAmountCanBePaid)
{
    auto screen = make<Counter>();
    auto other = make<Counter>();
    adapter->setAdapterListener(screen.get());
    auto tell = [](Object* from, bool payable) {
        Global::globalListenerList->changeOO(nullptr, SliderAdapter::eventPayable, make<Bool>(payable).get(), from);
    };
    tell(screen.get(), false);
    EXPECT_FALSE(SliderGetter::getSliderButton(slider)->isEnabled());
    tell(other.get(), true);
    EXPECT_FALSE(SliderGetter::getSliderButton(slider)->isEnabled());
    tell(screen.get(), true);
    EXPECT_TRUE(SliderGetter::getSliderButton(slider)->isEnabled());
}

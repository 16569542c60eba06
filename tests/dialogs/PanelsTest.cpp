/*
 * Exercises the back key, the moving of panels, the busy layer that keeps touches away, scroll
 * areas and glass panes on a stage scene. The fixture puts one screen into the scene, which writes
 * down the key presses and callbacks it gets; the tests let time pass and compare that record. The
 * busy layer is one shared instance that outlives scenes, so a test has to balance the requests it
 * opens.
 */
#include "dialogs/AnimationLayer.h"
#include "dialogs/CustomLayer.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "engine/text/Label.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/widget/Menu.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"
#include "stage/GameStage.h"
#include "stage/LogCapture.h"
#include "ui/ScrollArea.h"

using namespace engine;

namespace {

// Each callback appends a word, so the string shows both which calls came and in what order.
struct Screen : CustomLayer {
    void keyBackSingleClicked() override { heard += "single "; }
    void keyBackDoubleClicked() override { heard += "double "; }
    void done() { heard += "done "; }
    std::string heard;
};

class PanelsTest : public GameStage {
protected:
    // The screen is made by its member initialiser before this body runs, and is initialised
    // before it enters the scene.
    PanelsTest()
    {
        screen->init();
        scene->addChild(screen);
    }
    ~PanelsTest() override { pass(1); } // until the busy layer lets touches through again
    // The counter is taken by reference, so it must live as long as the button can be pressed.
    static void addButton(Node& parent, Point place, int& taps) { parent.addChild(Menu::createWithItem(makeButton(place, taps))); }
    bool busy() { return AnimationLayer::instance()->isVisible(); }
    Ref<Screen> screen = make<Screen>();
};

} // namespace

TEST_F(PanelsTest, TheBackKeyTellsASinglePressFromADoubleOne)
{
    KeyDispatcher& keys = director.getKeyDispatcher();
    keys.back();
    pass(0.2f);
    // A single press is held back until it is clear that no second one follows: nothing after 0.2
    // s, "single" by 0.4 s.
    EXPECT_EQ(screen->heard, "");
    pass(0.2f);
    EXPECT_EQ(screen->heard, "single ");
    keys.back();
    pass(0.1f);
    // Comes 0.1 s after the first press; the pair is reported as a double press, without a
    // "single" before it.
    keys.back();
    pass(1);
    EXPECT_EQ(screen->heard, "single double ");
    // Neither a screen that takes no single presses nor a running fight lets the key through, so
    // the record stays the same.
    screen->setSingleClickable(false);
    keys.back();
    pass(0.5f);
    screen->setSingleClickable(true);
    Global::isFighting = true;
    keys.back();
    pass(0.5f);
    Global::isFighting = false;
    EXPECT_EQ(screen->heard, "single double ");

    // If the screen leaves after a press, that press and the next one don't make a double press.
    keys.back();
    screen->removeFromParent();
    scene->addChild(screen);
    keys.back();
    pass(0.5f);
    EXPECT_EQ(screen->heard, "single double single ");
}

TEST_F(PanelsTest, OnePressOfTheBackKeyIsForTheTopmostLayerThatActs)
{
    auto add = [this](const Ref<CustomLayer>& layer, int zOrder) {
        layer->init();
        scene->addChild(layer, zOrder);
    };
    auto press = [this] {
        director.getKeyDispatcher().back();
        pass(0.5f);
        // Hands over the screen's record and empties it, so each press is judged by itself.
        return std::exchange(screen->heard, {});
    };
    auto question = make<Screen>();
    add(question, 5);
    add(make<CustomLayer>(), 9); // a layer that does nothing with the back key
    auto late = make<Screen>(); // a screen that is added last but lies below the question
    add(late, 2);
    // The record of late is passed to operator+ by reference and read after press() has run, so it
    // includes this press.
    EXPECT_EQ(press() + late->heard, "");
    EXPECT_EQ(question->heard, "single ");

    // A hidden layer is passed over, and the press goes to the next one below, at order 2.
    question->setVisible(false);
    press();
    EXPECT_EQ(std::exchange(late->heard, {}), "single ");

    // The layer refuses the press but still keeps it from the screen underneath.
    late->setSingleClickable(false);
    EXPECT_EQ(press() + late->heard, "");

    director.getKeyDispatcher().back();
    late->removeFromParent(); // a tap has closed the screen before the press of the back key counted
    pass(0.5f);
    // The press belonged to the layer that has left, so it isn't handed down; the next press
    // reaches the screen.
    EXPECT_EQ(screen->heard, "");
    EXPECT_EQ(press(), "single ");
}

TEST_F(PanelsTest, PanelsMoveInAndKeepTouchesAwayMeanwhile)
{
    auto panel = Node::create();
    panel->setContentSize(400, 300);
    panel->setPosition(100, 200);
    scene->addChild(panel);
    NodeTranslator::transUp(panel.get(), { screen.get(), &Screen::done });
    // The panel starts a distance of 1920 below its place, at 200 - 1920 = -1720, and rises to
    // 200.
    EXPECT_EQ(panel->getPositionY(), 200 - 1920);
    EXPECT_TRUE(busy());
    pass(0.5f);
    EXPECT_NEAR(panel->getPositionY(), 200, 0.1f);
    EXPECT_FALSE(busy());
    EXPECT_EQ(screen->heard, "done ");

    NodeTranslator::transZoomIn(panel.get());
    pass(0.4f);
    EXPECT_NEAR(panel->getScale(), 1, 0.01f);
    // Zooming is done about the middle, so the position becomes the panel's centre: 100 + 400 / 2
    // = 300 and 200 + 300 / 2 = 350.
    EXPECT_EQ(panel->getPosition(), (Point { 300, 350 }));
    screen->setAnchorPoint(0, 0);
    NodeTranslator::transZoomIn(screen.get());
    EXPECT_EQ(screen->getPosition(), Point {}); // a layer's place doesn't depend on its anchor
    // Has to exist before the call whose message it is to catch.
    LogCapture log;
    panel->setAnchorPoint(0.3f, 0.3f);
    NodeTranslator::transZoomOut(panel.get());
    EXPECT_EQ(log.count("anchorPoint must be 0 or 0.5"), 1);
}

TEST_F(PanelsTest, TheBusyLayerCountsRequestsAndOutlivesAScene)
{
    int taps = 0;
    addButton(*scene, { 300, 300 }, taps);
    client::ChangeListenerList& bus = *Global::globalListenerList;
    // Two requests start and one ends, so one is still open and touches stay blocked.
    bus.change(nullptr, DataAccessAtReturnHandle::eventStarted);
    bus.change(nullptr, DataAccessAtReturnHandle::eventStarted);
    bus.change(nullptr, DataAccessAtReturnHandle::eventEnded);
    tap({ 300, 300 });
    EXPECT_EQ(taps, 0);
    EXPECT_EQ(countEvents(1043), 1);
    Node* ring = AnimationLayer::instance()->getChildren().front().get();
    EXPECT_FALSE(ring->isVisible());
    // The ring appears when the wait has lasted a while; short requests show nothing.
    pass(1.1f);
    EXPECT_TRUE(ring->isVisible());

    // This request ends by itself after 0.3 s, while the one from the bus needs its own end event.
    AnimationLayer::instance()->increaseCountWithTime(0.3f);
    scene = Scene::create();
    director.replaceScene(scene);
    pass(0.1f);
    addButton(*scene, { 300, 300 }, taps);
    tap({ 300, 300 });
    EXPECT_EQ(taps, 0); // requests of the old scene still keep touches away
    bus.change(nullptr, DataAccessAtReturnHandle::eventEnded);
    pass(0.4f);
    EXPECT_FALSE(busy());
    // One end more than there were starts must do no harm: the next tap gets through.
    bus.change(nullptr, DataAccessAtReturnHandle::eventEnded);
    tap({ 300, 300 });
    EXPECT_EQ(taps, 1);

    AnimationLayer::instance()->clear();
    // Clearing stops the ring's animation, and setting a parent starts it again, once and not
    // twice.
    EXPECT_EQ(ring->getChildren().front()->getRunningActionCount(), 0u);
    AnimationLayer::instance()->mySetParent(scene.get());
    EXPECT_EQ(ring->getChildren().front()->getRunningActionCount(), 1u);
}

TEST_F(PanelsTest, TouchesStayAwayUntilASlowPanelHasArrived)
{
    auto panel = Node::create();
    scene->addChild(panel);
    NodeTranslator::transUp(panel.get());
    director.step(2); // a long frame, as if the panel had been slow to make
    // The panel's place is y = 0, so the loop runs until it is within 0.1 of that. The limit of 60
    // frames, one second, keeps the test from hanging if it never arrives.
    for (int frame = 0; frame < 60 && panel->getPositionY() < -0.1f; ++frame) {
        EXPECT_TRUE(busy()) << frame;
        pass(1.f / 60);
    }
    pass(0.1f);
    EXPECT_FALSE(busy());
}

TEST_F(PanelsTest, TheBusyLayerLiesBelowTheMainScreensDialogs)
{
    AnimationLayer* layer = AnimationLayer::instance();
    layer->increaseCount();
    auto main = Scene::create();
    // The scene given here is the one treated as the main screen: there the layer gets order 998,
    // while on the other scene it lies above 99999.
    layer->mySetParent(main.get());
    pass(0.1f); // the new scene isn't running yet, so the layer stays on the old one
    EXPECT_EQ(layer->getParent(), scene.get());
    EXPECT_GT(layer->getZOrder(), 99999);
    director.replaceScene(main);
    pass(0.1f);
    EXPECT_EQ(layer->getParent(), main.get());
    EXPECT_EQ(layer->getZOrder(), 998);
    // Gives back the request from the start of the test, since the shared layer would otherwise
    // stay busy.
    layer->decreaseCount();
}

TEST_F(PanelsTest, AListOnAGlassPaneCanBeDraggedAndItsButtonsTapped)
{
    int pressed = 0;
    auto content = Node::create();
    content->setContentSize(300, 1000);
    addButton(*content, { 150, 800 }, pressed);
    auto list = createScrollArea(content, 400);
    list->setPosition(100, 200);
    // Makes the list know the menus inside its content, so that one touch can become either a drag
    // or a tap.
    list->registerMenuRecursively(content.get());
    auto pane = GlassPane::create();
    pane->addChild(list);
    scene->addChild(pane);
    const float top = list->getContentOffset().y;
    drag({ 250, 300 }, { 250, 500 });
    EXPECT_GT(list->getContentOffset().y, top);
    EXPECT_TRUE(pane->getParent());
    pass(1); // until the list rests
    list->setContentOffset({ 0, top });
    // With the top in view the content is shifted by 400 - 1000 = -600, so the button lies at x =
    // 100 + 150 = 250 and y = 200 + 800 - 600 = 400.
    tap({ 250, 400 });
    EXPECT_EQ(pressed, 1);
}

TEST_F(PanelsTest, ATutorialPointsToNothingThatAListHasScrolledAway)
{
    int pressed = 0;
    auto content = Node::create();
    content->setContentSize(300, 1000);
    addButton(*content, { 150, 800 }, pressed);
    auto caption = Label::create(Global::translate("startProduce"), "Helvetica", 20);
    caption->setPosition(150, 800);
    content->addChild(caption);
    auto list = createScrollArea(content, 400);
    list->setPosition(100, 200);
    screen->addChild(list);
    EXPECT_TRUE(GuideTarget::find("startProduce"));
    // Shows the bottom of the content, heights 0 to 400, which leaves the caption at 800 outside
    // the window.
    list->setContentOffset({});
    EXPECT_FALSE(GuideTarget::find("startProduce"));
}

TEST_F(PanelsTest, AGlassPaneLetsItsButtonsWorkAndClosesOnATapBeside)
{
    int below = 0;
    int inside = 0;
    addButton(*scene, { 300, 300 }, below);
    struct Keeper : Object {
        void closed(Object* parameter) { last = as<Integer>(parameter)->value; }
        int last = 0;
    };
    auto keeper = make<Keeper>();
    // The last argument is handed to the callback on closing, which is how the 7 gets into last.
    auto pane = GlassPane::create({}, { keeper.get(), &Keeper::closed }, make<Integer>(7));
    addButton(*pane, { 300, 600 }, inside);
    scene->addChild(pane);
    // The pane's own buttons work at once; closing it by a tap beside them has to wait.
    tap({ 300, 600 });
    EXPECT_EQ(inside, 1);
    touches.began(0, { 300, 600 });
    touches.began(1, { 300, 300 }); // a second finger neither closes the pane nor takes the button's touch away
    touches.ended(1, { 300, 300 });
    touches.ended(0, { 300, 600 });
    EXPECT_EQ(inside, 2);
    touches.began(0, { 300, 300 }); // a thumb that rests beside the button
    touches.began(1, { 300, 600 });
    touches.ended(1, { 300, 600 });
    touches.ended(0, { 300, 300 });
    EXPECT_EQ(inside, 3);
    pass(0.4f);
    tap({ 300, 300 }); // comes too soon after the pane to be meant for it
    pass(0.2f);
    EXPECT_TRUE(pane->getParent());
    tap({ 300, 300 }); // is no second tap, since the first one has done nothing
    EXPECT_EQ(below, 0);
    EXPECT_EQ(keeper->last, 7);
    EXPECT_FALSE(pane->getParent());
    tap({ 300, 300 });
    EXPECT_EQ(below, 1);

    auto zooming = GlassPane::createNextPane();
    zooming->setCloseType(GlassPane::ZoomOut);
    scene->addChild(zooming);
    pass(0.6f);
    tap({ 300, 300 });
    // While it zooms out the pane is still in the scene and keeps the tap from the button below,
    // whose count stays at 1.
    EXPECT_TRUE(zooming->getParent());
    pass(0.5f);
    EXPECT_FALSE(zooming->getParent());
    EXPECT_EQ(below, 1);
}

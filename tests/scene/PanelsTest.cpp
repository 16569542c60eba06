/*
 * Tests what lies above or around a scene's own content: the back key, panels that move in, the
 * busy layer, glass panes, dialogs and toasts. The tests tap at points of the scene, let time run
 * with pass, and then look at counters, parents and visibility. PanelsTest puts a screen into the
 * scene that notes its callbacks, and DialogTest adds helpers to open a dialog and press its
 * buttons. Much of the state lies in single instances and static fields of Global, which outlast a
 * test, so fixtures and tests have to set it back.
 */
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "scene/AnimationLayer.h"
#include "scene/CustomLayer.h"
#include "scene/GlassPane.h"
#include "scene/NodeTranslator.h"
#include "scene/PromptDialogLayer.h"
#include "scene/PromptDialogLayer_NEW.h"
#include "support/GameStage.h"
#include "support/LogCapture.h"

using namespace engine;

namespace {

// Notes its callbacks in `heard` in the order they come, so that one comparison shows a call that
// is missing, doubled or out of turn.
struct Screen : CustomLayer {
    void keyBackSingleClicked() override { heard += "single "; }
    void keyBackDoubleClicked() override { heard += "double "; }
    void done() { heard += "done "; }
    std::string heard;
};

class PanelsTest : public GameStage {
protected:
    PanelsTest()
    {
        screen->init();
        scene->addChild(screen);
    }
    ~PanelsTest() override
    {
        // The toast manager is a single instance: toasts still waiting here would turn up in the
        // next test.
        PromptManager::instance()->clear();
        pass(1);
    }
    static void addButton(Node& parent, Point place, int& taps) { parent.addChild(Menu::createWithItem(makeButton(place, taps))); }
    bool busy() { return AnimationLayer::instance()->isVisible(); }
    Ref<Screen> screen = make<Screen>();
};

} // namespace

TEST_F(PanelsTest, TheBackKeyTellsASinglePressFromADoubleOne)
{
    KeyDispatcher& keys = director.getKeyDispatcher();
    keys.back();
    // A single press can be told only when the wait for a second one is over: not yet after 0.2 s,
    // but by 0.4 s.
    pass(0.2f);
    EXPECT_EQ(screen->heard, "");
    pass(0.2f);
    EXPECT_EQ(screen->heard, "single ");
    keys.back();
    pass(0.1f);
    keys.back();
    pass(1);
    EXPECT_EQ(screen->heard, "single double ");
    // A press must go unheard both while single clicks are switched off and while a fight is on,
    // so `heard` stays as it was.
    screen->setSingleClickable(false);
    keys.back();
    pass(0.5f);
    screen->setSingleClickable(true);
    Global::isFighting = true;
    keys.back();
    pass(0.5f);
    Global::isFighting = false;
    EXPECT_EQ(screen->heard, "single double ");

    // A press that nobody waits for any more isn't the first half of the next.
    keys.back();
    // The fixture's Ref keeps the screen alive while it has no parent.
    screen->removeFromParent();
    scene->addChild(screen);
    keys.back();
    pass(0.5f);
    EXPECT_EQ(screen->heard, "single double single ");
}

TEST_F(PanelsTest, PanelsMoveInAndKeepTouchesAwayMeanwhile)
{
    auto panel = Node::create();
    panel->setContentSize(400, 300);
    panel->setPosition(100, 200);
    scene->addChild(panel);
    NodeTranslator::transUp(panel.get(), { screen.get(), &Screen::done });
    // The panel is put at its start, 200 - 1920 = -1720, within the call itself, before any time
    // passes. It then moves back to where it stood, and `done` is called once it is there.
    EXPECT_EQ(panel->getPositionY(), 200 - 1920);
    EXPECT_TRUE(busy());
    pass(0.5f);
    EXPECT_NEAR(panel->getPositionY(), 200, 0.1f);
    EXPECT_FALSE(busy());
    EXPECT_EQ(screen->heard, "done ");

    NodeTranslator::transZoomIn(panel.get());
    pass(0.4f);
    EXPECT_NEAR(panel->getScale(), 1, 0.01f);
    // The position is now that of the panel's middle: 100 + 400 / 2 = 300 and 200 + 300 / 2 = 350.
    EXPECT_EQ(panel->getPosition(), (Point { 300, 350 }));
    screen->setAnchorPoint(0, 0);
    NodeTranslator::transZoomIn(screen.get());
    EXPECT_EQ(screen->getPosition(), Point {}); // layers lie at their corner whatever their anchor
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
    // Two 1041 and one 1042 leave a count of one, so the layer still keeps the tap from the
    // button.
    bus.change(nullptr, 1041);
    bus.change(nullptr, 1041);
    bus.change(nullptr, 1042);
    tap({ 300, 300 });
    EXPECT_EQ(taps, 0);
    EXPECT_EQ(countEvents(1043), 1);
    Node* ring = AnimationLayer::instance()->getChildren().front().get();
    // Touches are kept away from the start, but the ring shows only when the wait gets longer,
    // here by 1.1 s.
    EXPECT_FALSE(ring->isVisible());
    pass(1.1f);
    EXPECT_TRUE(ring->isVisible());

    // Adds a count that ends by itself after 0.3 s, so two are open when the scene is replaced.
    AnimationLayer::instance()->increaseCountWithTime(0.3f);
    scene = Scene::create();
    director.replaceScene(scene);
    pass(0.1f);
    addButton(*scene, { 300, 300 }, taps);
    tap({ 300, 300 });
    EXPECT_EQ(taps, 0); // still busy
    // Takes away the count left from the old scene; the timed one has to run out on the new scene
    // for the layer to hide.
    bus.change(nullptr, 1042);
    pass(0.4f);
    EXPECT_FALSE(busy());
    // One 1042 too many: the count is already at zero, and the layer must stay hidden and let the
    // tap through.
    bus.change(nullptr, 1042);
    tap({ 300, 300 });
    EXPECT_EQ(taps, 1);

    // Clearing stops the ring's action, and a new parent must start exactly one again, not stack a
    // second on top.
    AnimationLayer::instance()->clear();
    EXPECT_EQ(ring->getChildren().front()->getRunningActionCount(), 0u);
    AnimationLayer::instance()->mySetParent(scene.get());
    EXPECT_EQ(ring->getChildren().front()->getRunningActionCount(), 1u);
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
    // The pane hands its last argument to the callback when it closes, so the 7 arrives in
    // Keeper::last.
    auto pane = GlassPane::create({}, { keeper.get(), &Keeper::closed }, make<Integer>(7));
    addButton(*pane, { 300, 600 }, inside);
    scene->addChild(pane);
    tap({ 300, 600 });
    EXPECT_EQ(inside, 1);
    touches.began(0, { 300, 600 });
    touches.began(1, { 300, 300 }); // a second finger neither closes the pane nor takes the button's touch away
    touches.ended(1, { 300, 300 });
    touches.ended(0, { 300, 600 });
    EXPECT_EQ(inside, 2);
    EXPECT_TRUE(pane->getParent());
    // The tap that closes the pane is used up by it: the button below gets only the next one.
    tap({ 300, 300 });
    EXPECT_EQ(below, 0);
    EXPECT_EQ(keeper->last, 7);
    EXPECT_FALSE(pane->getParent());
    tap({ 300, 300 });
    EXPECT_EQ(below, 1);

    auto zooming = GlassPane::createNextPane();
    zooming->setCloseType(GlassPane::ZoomOut);
    scene->addChild(zooming);
    tap({ 300, 300 });
    // With ZoomOut the pane stays in the scene until its animation ends, and even then the closing
    // tap hasn't reached the button below.
    EXPECT_TRUE(zooming->getParent());
    pass(0.5f);
    EXPECT_FALSE(zooming->getParent());
    EXPECT_EQ(below, 1);
}

namespace {

class DialogTest : public PanelsTest {
protected:
    DialogTest() { Global::parseContext(false); }
    // The index is static; -1 is the value it has when no question is pending.
    ~DialogTest() override { Global::currentIndex = -1; }
    template <class Dialog> Ref<Dialog> open(const Ref<Dialog>& dialog)
    {
        // The 0.4 s let the dialog come up before a test taps on it.
        dialog->show();
        pass(0.4f);
        return dialog;
    }
    // Group 2 holds a PromptDialogLayer's first button and group 3 its second. A failed
    // ASSERT_TRUE leaves only this helper, and the test goes on without the tap.
    void tapButton(const Ref<DialogBase>& dialog, int group)
    {
        auto* button = dialog->getRootNode()->getChildByPath({ group, 1, 1 });
        ASSERT_TRUE(button);
        tap(button->toWorld({ 10, 10 }));
    }
    int bought = 0;
    DialogButton buy { "Buy", [this](Object*) { ++bought; }, nullptr };
};

} // namespace

TEST_F(DialogTest, TakesEveryTouchAndAnswersOnce)
{
    int below = 0;
    addButton(*scene, { 50, 50 }, below);
    auto dialog = open(PromptDialogLayer::create({}, "one#ntwo", buy, { "No", {}, nullptr }));
    EXPECT_EQ(countEvents(2063), 1);
    tap({ 50, 50 });
    EXPECT_EQ(below, 0);
    tapButton(dialog, 2);
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(dialog->getParent());

    dialog = open(PromptDialogLayer::create({}, "two", buy, { "No", {}, nullptr }));
    // The second button has no callback: it closes the dialog, and `bought` stays at 1.
    tapButton(dialog, 3);
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(dialog->getParent());
}

TEST_F(DialogTest, TouchesGoToTheDialogThenToThePanesAndLastToTheScreen)
{
    // Added the wrong way round: what counts is what they are.
    auto dialog = open(PromptDialogLayer::create({}, "text"));
    // In the order in which they should get touches. The screen already has a parent from the
    // fixture, so the loop adds only the panes.
    Ref<Node> layers[] = { GlassPane::createNextPane(), GlassPane::create(), screen };
    int taps[3] = {};
    for (int i = 0; i < 3; ++i) {
        addButton(*layers[i], { 50, 50 }, taps[i]);
        if (!layers[i]->getParent())
            scene->addChild(layers[i]);
    }
    tap({ 50, 50 });
    EXPECT_THAT(taps, testing::ElementsAre(0, 0, 0));
    dialog->close();
    // Each tap should go to the foremost layer left, which is then removed. A layer that was
    // passed over would end with 0 taps.
    for (const Ref<Node>& layer : layers) {
        tap({ 50, 50 });
        layer->removeFromParent();
    }
    EXPECT_THAT(taps, testing::ElementsAre(1, 1, 1));
}

TEST_F(DialogTest, CallsOnlyTheLiving)
{
    auto gone = make<Screen>();
    auto dialog = open(PromptDialogLayer::create({}, "text", { "Yes", { gone.get(), &Screen::done }, nullptr }));
    // Gives up the test's reference to the target while the dialog is open. The tap must then
    // close the dialog without calling a dead object.
    gone = nullptr;
    tapButton(dialog, 2);
    EXPECT_FALSE(dialog->getParent());
}

TEST_F(DialogTest, RemembersNotToAskAgain)
{
    Global::flag = 0;
    Global::currentIndex = 8;
    auto dialog = open(PromptDialogLayer::create({}, "Sweep?", buy, {}));
    // The child with tag 6 is the box to tick. Confirming with it ticked sets the bit of the
    // current index in Global::flag, here 1 << 8 = 256.
    Node* box = dialog->getRootNode()->getChildByTag(6);
    tap(box->toWorld({}));
    tapButton(dialog, 2);
    EXPECT_EQ(Global::currentIndex, -1);
    EXPECT_EQ(Global::flag, 1 << 8);
    Global::currentIndex = 8;
    // Expected to be true although the player has just ticked the question away, so don't go by
    // the name alone.
    EXPECT_TRUE(Global::checkNeedPrompt());

    Global::flag = 0;
}

TEST_F(DialogTest, EachAsksForItsOwnKindOfQuestion)
{
    Global::flag = 0;
    auto hasBox = [](const Ref<PromptDialogLayer>& dialog) { return dialog->getRootNode()->getChildByTag(6)->isVisible(); };
    Ref<PromptDialogLayer> second;
    Global::currentIndex = 8;
    // Opens the second dialog from within the first one's button, with another index. Each dialog
    // must keep its own: only the second box gets ticked, so only bit 2 may be set in the end.
    DialogButton ask { "Sweep",
        [&](Object*) {
            Global::currentIndex = 2;
            second = open(PromptDialogLayer::create({}, "Buy energy?", buy, {}));
        },
        nullptr };
    auto first = open(PromptDialogLayer::create({}, "Sweep?", ask, {}));
    EXPECT_TRUE(hasBox(first));
    // A mere notice gets no box, even while a question that has one is still open.
    auto notice = open(PromptDialogLayer::create({}, "The server is busy."));
    EXPECT_FALSE(hasBox(notice));
    notice->close();
    tapButton(first, 2);
    ASSERT_TRUE(second);
    tap(second->getRootNode()->getChildByTag(6)->toWorld({}));
    tapButton(second, 2);
    EXPECT_EQ(Global::flag, 1 << 2);
    Global::flag = 0;
}

TEST_F(DialogTest, ATimeOutPromptLeavesNoMarkHoweverItEnds)
{
    // The mark is static, so it must go whether the dialog ends by its button, by close() or by
    // being taken out of the scene.
    for (int way = 0; way < 3; ++way) {
        auto dialog = open(PromptDialogLayer::create({}, Global::translate("time out")));
        EXPECT_TRUE(PromptDialogLayer::isHasTimeOutPrompt);
        if (way == 0)
            tapButton(dialog, 2);
        if (way == 1)
            dialog->close();
        if (way == 2)
            dialog->removeFromParent();
        EXPECT_FALSE(PromptDialogLayer::isHasTimeOutPrompt) << way;
    }
}

TEST_F(DialogTest, TimeOutsThatComeTogetherAreToldOnce)
{
    // Three calls with two different texts leave two dialogs.
    for (const char* key : { "time out", "time out", "connect server error" })
        PromptDialogLayer::tell(Global::translate(key));
    auto isDialog = [](const Ref<Node>& child) { return as<PromptDialogLayer>(child) != nullptr; };
    EXPECT_EQ(std::ranges::count_if(scene->getChildren(), isDialog), 2);
}

TEST_F(DialogTest, GrowsWithItsText)
{
    // Neither dialog is shown, so create() must already have fitted the height to the text.
    auto height = [](const Ref<PromptDialogLayer>& dialog) { return dialog->getRootNode()->getChildByTag(10)->getContentSize().height; };
    EXPECT_EQ(height(PromptDialogLayer::create({}, "short")), 320);
    std::string text;
    for (int i = 0; i < 60; ++i)
        text += "many words ";
    EXPECT_GT(height(PromptDialogLayer::create({}, text)), 500);
}

TEST_F(DialogTest, AChoiceDecidesWhatIsConfirmed)
{
    std::string heard;
    auto dialog = open(PromptDialogLayer_NEW::create(
        {}, { "A", "text a", [&](Object*) { heard += "a"; } }, { "B", "text b", [&](Object*) { heard += "b"; } }, "OK"));
    auto* text = dialog->getRootNode()->getChildByTag<Label>(1); // callers colour it
    EXPECT_TRUE(text->isVisible());
    EXPECT_EQ(text->getString(), "text a");
    // The first choice holds until another is picked, so this confirms A. The tap on tag 6 picks B
    // for the next confirmation, and the dialog stays open after both.
    tapButton(dialog, 2);
    tap(dialog->getRootNode()->getChildByTag(6)->toWorld({}));
    tapButton(dialog, 2);
    EXPECT_EQ(heard, "ab");
    EXPECT_TRUE(dialog->getParent());
    Global::globalListenerList->change(nullptr, 0);
    EXPECT_FALSE(dialog->getParent());
}

TEST_F(PanelsTest, ToastsQueueAndSurviveASceneChange)
{
    PromptManager& toasts = *PromptManager::instance();
    toasts.addMsg("A", 1500);
    toasts.addMsg("B", 1500);
    toasts.addMsg("A", 1500);
    // Holding the old panel keeps its address from being used again; otherwise a new panel could
    // compare equal to it.
    Ref<Node> first(toasts.getPanel());
    pass(1.4f);
    EXPECT_EQ(first, toasts.getPanel());
    pass(0.6f);
    Ref<Node> second(toasts.getPanel());
    EXPECT_FALSE(first == second);
    scene = Scene::create();
    director.replaceScene(scene);
    toasts.addMsg("C", 1500);
    pass(0.2f);
    ASSERT_TRUE(toasts.getPanel());
    EXPECT_EQ(toasts.getPanel()->getParent(), scene);
    // Must also drop what is waiting: if C were still queued, a panel would be up after the second
    // that follows.
    toasts.addMsgInstance("D", 500);
    pass(1);
    EXPECT_FALSE(toasts.getPanel());

    director.end();
    toasts.addMsg("E"); // waits for a scene
    EXPECT_FALSE(toasts.getPanel());
    director.replaceScene(Scene::create());
    pass(0.2f);
    EXPECT_TRUE(toasts.getPanel());
}

/*
 * Opens prompts, choices and glass panes on a stage scene and taps on them, to pin down which
 * layer gets a touch, which handler runs and what is left on the screen. A test usually opens a
 * dialog with open() or ask(), which let it settle, then taps a caption or a place and looks at
 * counters and parents. Many cases are about time: a tap that follows too soon on one that has
 * changed the screen must do nothing, and the pauses of 0.4 and 0.6 s lie on either side of that
 * limit. Global::flag holds one bit for each kind of question that is switched off, and the
 * fixture clears it around each test.
 */
#include "dialogs/PromptDialogLayer.h"

#include "client/ActionEvent.h"
#include "dialogs/GlassPaneTips.h"
#include "dialogs/PromptDialogLayer_NEW.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "stage/GameStage.h"
#include "stage/Witness.h"

using namespace engine;

namespace {

// LeftButton is 2 because it follows PlainText, and the right button is reached as LeftButton + 1,
// so the values must keep matching the tags in the layout.
enum Part { PlainText = 1, LeftButton, CheckBox = 6, Frame = 10 }; // nodes of promptBorder.ccbi
// Tag of the caption inside a button, the second step of the paths below.
constexpr int buttonCaption = 2;

class DialogTest : public GameStage {
protected:
    // The flag is global and outlives a test; a bit left set would make a later question skip its
    // dialog.
    DialogTest() { Global::flag = 0; }
    ~DialogTest() override
    {
        Global::flag = 0;
        pass(1); // until the busy layer lets touches through again
    }
    // Returns the dialog it was given, so that a test can create, show and keep it in one
    // expression.
    template <class Dialog> Ref<Dialog> open(const Ref<Dialog>& dialog)
    {
        dialog->show();
        pass(0.4f);
        return dialog;
    }
    // The result is empty if this kind of question is switched off; the handler has then been
    // called at once, without a dialog.
    Ref<PromptDialogLayer> ask(int kind, const Callback<Object*>& yes)
    {
        Ref<PromptDialogLayer> question = PromptDialogLayer::askUnlessOff(kind, "Buy energy?", "Buy", yes);
        pass(0.4f);
        return question;
    }
    int bought = 0;
    // Ready-made answer for most prompts; its handler counts in bought, so a test can tell a
    // purchase from a mere closing.
    DialogButton buy { "Buy", [this](Object*) { ++bought; }, nullptr };
};

} // namespace

TEST_F(DialogTest, TakesEveryTouchAndAnswersOnce)
{
    int below = 0;
    scene->addChild(Menu::createWithItem(makeButton({ 50, 50 }, below)));
    auto dialog = open(PromptDialogLayer::create({}, "one#ntwo", buy, { "No", {}, nullptr }));
    EXPECT_EQ(countEvents(2063), 1);
    tap({ 50, 50 });
    // The tap lies beside the dialog's buttons, where the menu underneath would get it if the
    // dialog let it through.
    EXPECT_EQ(below, 0);
    touches.began(1, { 50, 50 }); // a thumb that rests on the screen beside the buttons
    tapOn("Buy");
    touches.ended(1, { 50, 50 });
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(dialog->getParent());

    // The handler of this "No" is empty: pressing it closes the dialog and buys nothing.
    dialog = open(PromptDialogLayer::create({}, "two", buy, { "No", {}, nullptr }));
    tapOn("No");
    EXPECT_EQ(bought, 1);
    EXPECT_FALSE(dialog->getParent());
}

TEST_F(DialogTest, AFingerSlidesToAButtonOnlyFromAnotherOne)
{
    auto dialog = open(PromptDialogLayer::create({}, "text", buy, { "No", {}, nullptr }));
    // World place of the caption's origin, which lies on the button, so it serves as a point to
    // touch.
    auto place = [&](int button) { return dialog->getRootNode()->getChildByPath({ button, buttonCaption })->toWorld({}); };
    // Starts 100 above the left button, on no button at all, so sliding onto it must not press it.
    drag(place(LeftButton) + Point { 0, 100 }, place(LeftButton));
    EXPECT_EQ(bought, 0);
    // Starts on "No" and ends on "Buy": the button under the finger at the release is the one that
    // counts.
    drag(place(LeftButton + 1), place(LeftButton));
    EXPECT_EQ(bought, 1);
}

TEST_F(DialogTest, TouchesGoToTheDialogThenToThePanesAndLastToTheScreen)
{
    // Touches go by the layers' priorities, not by the order in which they are added.
    auto dialog = open(PromptDialogLayer::create({}, "text"));
    // Listed in the order in which they should get a touch; taps[i] belongs to layers[i].
    Ref<Node> layers[] = { GlassPane::createNextPane(), GlassPane::create(), Layer::create() };
    int taps[3] = {};
    for (int i = 0; i < 3; ++i) {
        layers[i]->addChild(Menu::createWithItem(makeButton({ 50, 50 }, taps[i])));
        scene->addChild(layers[i]);
    }
    // The dialog is still open and keeps this tap from all three layers.
    tap({ 50, 50 });
    EXPECT_THAT(taps, testing::ElementsAre(0, 0, 0));
    dialog->close();
    // Each round taps once and then removes the layer that should have been hit. One press for
    // each layer therefore proves the order: a layer hit before its turn would end with two
    // presses, or another with none.
    for (const Ref<Node>& layer : layers) {
        tap({ 50, 50 });
        layer->removeFromParent();
    }
    EXPECT_THAT(taps, testing::ElementsAre(1, 1, 1));
}

TEST_F(DialogTest, CallsOnlyTheLiving)
{
    // The button's callback names this pane as its target, and the pane is destroyed before the
    // button is pressed. The dialog must notice that, close without the call and show the
    // "not_now" text instead.
    auto gone = make<GlassPane>();
    auto dialog = open(PromptDialogLayer::create({}, "text", { "Yes", { gone.get(), &GlassPane::close }, nullptr }));
    gone = nullptr;
    tapOn("Yes");
    EXPECT_FALSE(dialog->getParent());
    EXPECT_TRUE(waitFor(Global::translate("not_now")));
}

TEST_F(DialogTest, AnAwardsPaneTellsOnceThatItWasClosed)
{
    auto witness = make<Witness>();
    Global::globalListenerList->addListener(witness.get());
    int closings = 0;
    auto pane = GlassPaneTips::create({}, [&](Object*) { ++closings; });
    pane->setCloseType(GlassPane::ZoomOut);
    scene->addChild(pane);
    // A pane ignores taps that come too soon after it has appeared; 0.6 s is long enough.
    pass(0.6f);
    // The pane is still zooming out when the second tap comes, which must not start another
    // closing.
    for (int i = 0; i < 2; ++i)
        tap({ 50, 50 });
    pass(1);
    EXPECT_FALSE(pane->getParent());
    EXPECT_EQ(closings, 1);
    const std::string told = std::to_string(GlassPaneTips::eventClosed);
    EXPECT_THAT(witness->heard, testing::HasSubstr(told));
    // The first and the last occurrence are the same, so the event was heard once.
    EXPECT_EQ(witness->heard.find(told), witness->heard.rfind(told));
    // The listener was added as a raw pointer, so it is taken off the global list before the
    // witness goes.
    Global::globalListenerList->removeListener(witness.get());
}

TEST_F(DialogTest, RemembersNotToAskAgain)
{
    auto dialog = ask(8, buy.handler);
    Node* box = dialog->getRootNode()->getChildByTag(CheckBox);
    // Ticking the box changes nothing by itself here; the flag is checked after the answer, when
    // bit 8 is set.
    tap(box->toWorld({}));
    tapOn("Buy");
    EXPECT_EQ(Global::flag, 1 << 8);
    // No dialog comes now, and the handler runs at once: that is the second purchase.
    EXPECT_FALSE(ask(8, buy.handler));
    EXPECT_EQ(bought, 2);
    // The bit of kind 2 is still clear, so this question does appear.
    EXPECT_TRUE(ask(2, buy.handler));
}

TEST_F(DialogTest, ASecondTapPressesNothingThatHasComeUnderTheFinger)
{
    constexpr int offKind = 8;
    // With the question switched off, askUnlessOff buys directly, so a hasty second tap could
    // spend twice.
    Global::flag = 1 << offKind;
    int presses = 0;
    const MenuItem::Handler buyAtOnce = [&](Object*) {
        ++presses;
        PromptDialogLayer::askUnlessOff(offKind, "Speed up?", "Buy", buy.handler);
    };
    // Two buttons lie on the same spot. If staysThere is false, the pressed one hides and uncovers
    // the other. After 0.3 s a tap at the same spot doesn't press the uncovered button; on a
    // button that stayed, even 10 units away in x and y, it does press but doesn't buy again. A
    // tap 40 units away, or one after 0.6 s, counts in full.
    const struct {
        const char* what;
        bool staysThere;
        Point secondPlace;
        float secondsBetween;
        int presses, bought;
    } cases[] = {
        { "another button", false, { 100, 100 }, 0.3f, 1, 1 },
        { "the same one, which buys only once without a question", true, { 110, 110 }, 0.3f, 2, 1 },
        { "another place", false, { 140, 100 }, 0.3f, 2, 2 },
        { "later", false, { 100, 100 }, 0.6f, 2, 2 },
        { "the same one, later", true, { 100, 100 }, 0.6f, 2, 2 },
    };
    for (const auto& [what, staysThere, secondPlace, secondsBetween, expectedPresses, expectedBought] : cases) {
        presses = bought = 0;
        auto menu = Menu::create();
        scene->addChild(menu);
        for (int i = 0; i < 2; ++i) {
            auto button = makeButton({ 100, 100 }, presses);
            // Takes the place of the counting handler from makeButton; buyAtOnce counts the press
            // itself.
            button->setHandler([&, staysThere](Object* sender) {
                buyAtOnce(sender);
                as<Node>(sender)->setVisible(staysThere);
            });
            menu->addChild(button);
        }
        tap({ 100, 100 });
        pass(secondsBetween);
        tap(secondPlace);
        EXPECT_EQ(presses, expectedPresses) << what;
        EXPECT_EQ(bought, expectedBought) << what;
        menu->removeFromParent();
        // Lets the waiting time run out, so that the first tap of the next case isn't taken for a
        // second one.
        pass(1);
    }
}

TEST_F(DialogTest, ASecondTapPressesNothingBelowAPaneThatTheFirstHasClosed)
{
    const Point place { 50, 50 };
    int below = 0;
    scene->addChild(Menu::createWithItem(makeButton(place, below)));
    // With ZoomOut the pane lives on for a moment after the tap, with CloseAtOnce it doesn't; the
    // wait below covers both.
    for (int type : { GlassPane::CloseAtOnce, GlassPane::ZoomOut }) {
        auto pane = GlassPane::create();
        pane->setCloseType(type);
        scene->addChild(pane);
        pass(0.6f);
        tap(place);
        pass(0.4f);
        EXPECT_FALSE(pane->getParent());
        tap(place);
        EXPECT_EQ(std::exchange(below, 0), 0) << type;
        // Now 0.6 s have gone by since the closing tap. The ignored tap came just 0.2 s ago, so it
        // hasn't begun a new wait.
        pass(0.2f);
        tap(place);
        EXPECT_EQ(std::exchange(below, 0), 1) << type;
        pass(1);
    }
}

TEST_F(DialogTest, ASecondTapClosesNoPaneThatTheFirstHasOpened)
{
    const Point place { 50, 50 };
    int taps = 0;
    Ref<GlassPane> pane;
    auto chest = makeButton(place, taps);
    // Each press would put a new pane into the variable, so the checks below see the pane of the
    // latest press.
    chest->setHandler([&](Object*) { scene->addChild(pane = GlassPane::create()); });
    scene->addChild(Menu::createWithItem(chest));
    tap(place);
    pass(0.4f);
    tap(place);
    EXPECT_TRUE(pane->getParent());
    // The tap at 0.4 s left the pane open; at 0.6 s the same tap closes it.
    pass(0.2f);
    tap(place);
    EXPECT_FALSE(pane->getParent());
}

TEST_F(DialogTest, AFingerThatOnlyGoesOnTappingAnswersNoQuestion)
{
    // This first question merely shows where the centre of the answer's caption lies. It is closed
    // again, and a button is put there for the taps that come before the next question.
    auto question = open(PromptDialogLayer::create({}, "Buy energy?", buy, { "No", {}, nullptr }));
    const Node* label = question->getRootNode()->getChildByPath({ LeftButton, buttonCaption });
    const Point answer = label->toWorld({ label->getContentSize().width / 2, label->getContentSize().height / 2 });
    question->close();
    int taps = 0;
    scene->addChild(Menu::createWithItem(makeButton(answer, taps)));
    // A case makes one tap more than it has pauses, and the question opens right after tap number
    // tapsBefore. One earlier tap makes 0.6 s enough, but after two taps 0.7 s apart another 0.7 s
    // isn't, and after four quick ones 0.55 s isn't either: whoever keeps his rhythm hasn't read
    // the question.
    const struct {
        const char* what;
        std::size_t tapsBefore; // the question opens
        std::vector<float> pauses;
        bool isAnswered;
    } cases[] = {
        { "a double tap", 1, { 0.4f }, false },
        { "a triple one", 1, { 0.4f, 0.2f }, false },
        { "somebody who goes on because nothing seems to happen", 2, { 0.7f, 0.7f }, false },
        { "somebody who taps fast, and then a little slower", 4, { 0.4f, 0.4f, 0.4f, 0.55f }, false },
        { "somebody who has read it", 1, { 0.6f }, true },
        { "somebody who taps twice by habit, and has read it", 1, { 0.2f, 0.6f }, true },
        { "somebody who has had it before his eyes for long", 1, std::vector(8, 0.4f), true },
    };
    for (const auto& [what, tapsBefore, pauses, isAnswered] : cases) {
        for (std::size_t i = 0; i <= pauses.size(); ++i) {
            // Checked before each tap, so only the last one may answer. With eight pauses of 0.4 s
            // that is the tap at 3.2 s; the seven before it must fail.
            EXPECT_EQ(bought, 0) << what;
            tap(answer);
            if (i + 1 == tapsBefore)
                (question = PromptDialogLayer::create({}, "Buy energy?", buy, { "No", {}, nullptr }))->show();
            // The long wait after the last tap separates the cases, so that no rhythm carries
            // over.
            pass(i < pauses.size() ? pauses[i] : 2);
        }
        EXPECT_EQ(std::exchange(bought, 0), isAnswered) << what;
        EXPECT_EQ(question->getParent() == nullptr, isAnswered) << what;
        // Unanswered questions are still open and would cover the button in the next case.
        question->close();
    }
}

TEST_F(DialogTest, WhoHasJustMissedTheButtonCanTapItAtOnce)
{
    auto question = open(PromptDialogLayer::create({}, "Buy energy?", buy, { "No", {}, nullptr }));
    const Node* label = question->getRootNode()->getChildByPath({ LeftButton, buttonCaption });
    const Point answer = label->toWorld({ label->getContentSize().width / 2, label->getContentSize().height / 2 });
    pass(1);
    // Lands 45 above the caption's centre, off the button. As it presses nothing, the tap 0.2 s
    // later and 25 units nearer is accepted without a wait.
    tap(answer + Point { 0, 45 });
    EXPECT_EQ(bought, 0);
    pass(0.2f);
    tap(answer + Point { 0, 20 });
    EXPECT_EQ(bought, 1);
}

TEST_F(DialogTest, EachAsksForItsOwnKindOfQuestion)
{
    auto hasBox = [](const Ref<PromptDialogLayer>& dialog) { return dialog->getRootNode()->getChildByTag(CheckBox)->isVisible(); };
    Ref<PromptDialogLayer> second;
    // The second question is opened from within the first one's handler, so two kinds are in play
    // at once and each dialog has to remember its own.
    auto first = ask(8, [&](Object*) { second = ask(2, buy.handler); });
    EXPECT_TRUE(hasBox(first));
    // A notice opened while a question is showing must not take over the question's box.
    auto notice = open(PromptDialogLayer::create({}, "The server is busy."));
    EXPECT_FALSE(hasBox(notice));
    notice->close();
    tapOn("Buy");
    ASSERT_TRUE(second);
    tap(second->getRootNode()->getChildByTag(CheckBox)->toWorld({}));
    tapOn("Buy");
    // The box was ticked in the second question alone, so bit 2 is set and bit 8 stays clear.
    EXPECT_EQ(Global::flag, 1 << 2);
}

TEST_F(DialogTest, ATimeOutPromptLeavesNoMarkHoweverItEnds)
{
    // The mark is static and would outlive the dialog, so it has to be cleared on each way out:
    // the button, close() and plain removal from the scene.
    for (int way = 0; way < 3; ++way) {
        auto dialog = open(PromptDialogLayer::create({}, Global::translate("time out")));
        EXPECT_TRUE(PromptDialogLayer::isHasTimeOutPrompt);
        if (way == 0)
            tapOn(Global::translate("confirm"));
        if (way == 1)
            dialog->close();
        if (way == 2)
            dialog->removeFromParent();
        EXPECT_FALSE(PromptDialogLayer::isHasTimeOutPrompt) << way;
    }
}

TEST_F(DialogTest, TimeOutsThatComeTogetherAreToldOnce)
{
    for (const char* key : { "time out", "time out", "time out", "connect server error" })
        showDialog(key);
    auto isDialog = [](const Ref<Node>& child) { return as<PromptDialogLayer>(child) != nullptr; };
    // Three equal time-outs make one dialog, and the different error makes the second.
    EXPECT_EQ(std::ranges::count_if(scene->getChildren(), isDialog), 2);
}

TEST_F(DialogTest, ARefusalIsToldOnceAndInWords)
{
    // A reason that has no text of its own is told as "not_now", and a reason that comes twice is
    // seen once.
    for (const char* reason : { "", "email_read", "a key without a text", "email_read" })
        tellFailure(*make<client::ActionEvent>(client::ActionEvent::failed, nullptr, make<client::ServerException>(reason)));
    auto count = [this](const char* key) { return std::ranges::count(texts(), Global::translate(key)); };
    EXPECT_EQ(count("not_now"), 1);
    EXPECT_EQ(count("email_read"), 1);
}

TEST_F(DialogTest, GrowsWithItsText)
{
    auto height = [](const Ref<PromptDialogLayer>& dialog) { return dialog->getRootNode()->getChildByTag(Frame)->getContentSize().height; };
    // The dialogs aren't shown here: the frame has its size as soon as they are created.
    EXPECT_EQ(height(PromptDialogLayer::create({}, "short")), 320);
    std::string text;
    for (int i = 0; i < 60; ++i)
        text += "many words ";
    // The text has 60 * 11 = 660 characters, which need many more lines than "short".
    EXPECT_GT(height(PromptDialogLayer::create({}, text)), 500);
}

TEST_F(DialogTest, AChoiceDecidesWhatIsConfirmed)
{
    std::string heard;
    // The first choice is the one in force at the start. Tapping the box changes to the other, and
    // "OK" calls the handler of the choice in force, hence "a" and then "b".
    auto dialog = open(PromptDialogLayer_NEW::create(
        {}, { "A", "text a", [&](Object*) { heard += "a"; } }, { "B", "text b", [&](Object*) { heard += "b"; } }, "OK"));
    auto* text = dialog->getRootNode()->getChildByTag<Label>(PlainText); // callers look up this label to colour it
    EXPECT_TRUE(text->isVisible());
    EXPECT_EQ(text->getString(), "text a");
    tapOn("OK");
    tap(dialog->getRootNode()->getChildByTag(CheckBox)->toWorld({}));
    tapOn("OK");
    EXPECT_EQ(heard, "ab");
    // Confirming leaves this dialog open, unlike the buttons of the plain prompt.
    EXPECT_TRUE(dialog->getParent());
    fire(0);
    EXPECT_FALSE(dialog->getParent());
}

TEST_F(DialogTest, AChoicesFrameFitsBothTexts)
{
    const std::string longText = "one#ntwo#nthree#nfour#nfive#nsix#nseven#neight#nnine";
    auto height = [](const std::string& first, const std::string& second) {
        auto dialog = PromptDialogLayer_NEW::create({}, { "A", first, {} }, { "B", second, {} }, "OK");
        EXPECT_EQ(dialog->getRootNode()->getChildByTag<Label>(PlainText)->getString().substr(0, 3), first.substr(0, 3));
        return dialog->getRootNode()->getChildByTag(Frame)->getContentSize().height;
    };
    EXPECT_GT(height("one", longText), height("one", "two"));
    // The longer text sets the height even when it isn't the one shown first, so changing the
    // choice needs no new frame.
    EXPECT_EQ(height("one", longText), height(longText, "one"));
}

TEST_F(DialogTest, WhatIsSaidWhileAnotherSceneComesIsSeenThere)
{
    // The new scene takes over in a later frame; what is told in between must not vanish with the
    // old one.
    director.replaceScene(Scene::create());
    PromptDialogLayer::tell("refused");
    PromptManager::instance()->addMsgInstance("Try again.");
    pass(0.1f);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "refused", "Try again." }));
    // The manager is a shared instance, so its message is cleared before the next test.
    PromptManager::instance()->clear();
}

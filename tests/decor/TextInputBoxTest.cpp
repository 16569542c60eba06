#include "decor/CCBlockMenu.h"
#include "decor/PasswordInputBox.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "stage/Assets.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

class Screen : public Node, public TextInputDelegate {
public:
    void textChange(TextInputBox* box) override { calls += "text:" + box->getInputText() + " "; }
    void changeSlidere(TextInputBox*) override { calls += "slider "; }
    void keyboardWillShow(TextInputBox*) override { calls += "show "; }
    void keyboardWillHide(TextInputBox*) override { calls += "hide "; }
    void EnterKey(TextInputBox*) override { calls += "enter "; }
    void OpenImeCallBack(TextInputBox*) override { calls += "open "; }
    void CloseImeCallBack(TextInputBox*) override { calls += "close "; }
    std::string takeCalls() { return std::exchange(calls, {}); }

    std::string calls;
};

class TextInputBoxTest : public Stage {
protected:
    ~TextInputBoxTest() override { markInputModeJNI(1); } // resets the keyboard's mode to texts, for the next test

    template <class Box = TextInputBox> Ref<Box> add(int layoutMode, Point place = { 100, 400 })
    {
        auto box = Box::create(300, 100, layoutMode);
        box->setPosition(place);
        box->setInputDelegate(screen.get());
        scene->addChild(box);
        return box;
    }
    void open(const Ref<TextInputBox>& box)
    {
        tap(box->getPosition() + Point { 290, 50 });
        pass(0.1f);
    }

    TextInput& keyboard = TextInput::instance();
    Ref<Screen> screen = make<Screen>();
};

} // namespace

TEST_F(TextInputBoxTest, ATapOnAScreenThatCoversTheBoxOpensNoKeyboard)
{
    auto box = add(TextInputBox::singleLine);
    auto cover = Node::create();
    cover->addChild(CCBlockMenu::create());
    scene->addChild(cover);
    open(box);
    EXPECT_EQ(screen->takeCalls(), "");
    cover->removeFromParent();
    open(box);
    EXPECT_EQ(screen->takeCalls(), "show open ");
}

TEST_F(TextInputBoxTest, ATapOpensTheKeyboardAndOneBesideClosesIt)
{
    auto box = add(TextInputBox::singleLine);
    drag({ 150, 450 }, { 150, 200 });
    pass(0.1f);
    EXPECT_EQ(screen->takeCalls(), "");
    open(box);
    EXPECT_TRUE(box->isCursorVisible());
    keyboard.type("海");
    keyboard.enter();
    pass(0.1f);
    EXPECT_EQ(screen->takeCalls(), "show open text:海 slider enter hide hide close ");
    EXPECT_FALSE(box->isCursorVisible());
    keyboard.type("lost");

    open(box);
    tap({ 50, 50 });
    pass(0.1f);
    EXPECT_EQ(screen->takeCalls(), "show open hide hide close ");
    EXPECT_EQ(box->getInputText(), "海");
    box->setIsEdit(false);
    open(box);
    EXPECT_EQ(screen->takeCalls(), "");
}

TEST_F(TextInputBoxTest, OnlyOneBoxHasTheKeyboard)
{
    auto first = add(TextInputBox::singleLine);
    auto second = add(TextInputBox::singleLine, { 100, 700 });
    open(first);
    open(second);
    EXPECT_FALSE(first->isCursorVisible());
    keyboard.type("b");
    EXPECT_EQ(first->getInputText() + "|" + second->getInputText(), "|b");
    screen->takeCalls();
    open(second); // the box has the keyboard already, so this tap only moves the cursor
    EXPECT_EQ(screen->takeCalls().find("close"), std::string::npos);
    second->removeFromParent();
    second = nullptr;
    keyboard.type("lost");
    EXPECT_FALSE(keyboard.isKeyboardOpen());
}

TEST_F(TextInputBoxTest, LimitsWhatIsTyped)
{
    auto box = add(TextInputBox::singleLine);
    box->setIsNum(true);
    box->setMaxNum(6);
    box->setInputText("7");
    box->setShouldClearInput(true);
    open(box);
    for (const char* typed : { "a", "12", "x3", "4567" })
        keyboard.type(typed);
    EXPECT_EQ(box->getInputText(), "12x345");
    box->closeKeyboard();
    open(box);
    EXPECT_EQ(box->getInputText(), "12x345");
    box->setInputMode(TextInputBox::InputMode::Number);
    open(box);
    keyboard.deleteBackward();
    keyboard.type("a9");
    EXPECT_EQ(box->getInputText(), "12x349");
}

TEST_F(TextInputBoxTest, TellsOnceThatNoMoreFits)
{
    useGameTexts();
    const std::string full = Global::translate("text_box_full", 5);
    auto box = add(TextInputBox::singleLine);
    box->setMaxNum(5);
    open(box);
    auto isTold = [&] {
        pass(0.1f);
        const std::vector<std::string> shown = texts();
        PromptManager::instance()->clear();
        return std::ranges::count(shown, full) > 0;
    };
    keyboard.type("Ahoy!");
    EXPECT_FALSE(isTold());
    keyboard.type("!");
    EXPECT_TRUE(isTold());
    keyboard.type("!");
    EXPECT_FALSE(isTold());
    keyboard.deleteBackward();
    keyboard.type("e\u0301"); // there is no room for the letter with its accent, and it isn't split
    EXPECT_TRUE(isTold());
    EXPECT_EQ(box->getInputText(), "Ahoy");

    box->fillIn("Little Bob");
    EXPECT_EQ(box->getInputText(), "Little Bob");
    box->setMaxNum(5);
    box->fillIn("Aye\\n!");
    EXPECT_EQ(box->getMultipTextbox()->getMaxNum(), 5) << "a line break is one character";
    box->setPasswordFlag(true);
    open(box);
    keyboard.type("!");
    EXPECT_FALSE(isTold());
}

TEST_F(TextInputBoxTest, TakesWhatIsPastedWithoutTheEndOfItsLine)
{
    constexpr struct {
        int layoutMode;
        const char* pasted;
        const char* text;
    } boxes[] { { TextInputBox::singleLine, "Ann\r\nKirk\r\n", "Ann Kirk" },
        { TextInputBox::singleLine, "Ann\u2028Kirk\u2029", "Ann Kirk" }, { TextInputBox::multiLine, "Ann\r\nKirk\r\n", "Ann\\nKirk\\n" } };
    for (auto [layoutMode, pasted, text] : boxes) {
        auto box = add(layoutMode);
        open(box);
        keyboard.type(pasted);
        EXPECT_EQ(box->getInputText(), text);
        box->removeFromParent();
    }
}

TEST_F(TextInputBoxTest, KeepsTheCursorInSight)
{
    for (int layoutMode : { TextInputBox::singleLine, TextInputBox::multiLine }) {
        auto box = add(layoutMode);
        open(box);
        auto inSight = [&box] {
            MultipTextbox* text = box->getMultipTextbox();
            Point cursor = text->getPosition() + text->getCursorPosition();
            return Rect { {}, box->getViewSize() }.contains(cursor);
        };
        for (int i = 0; i < 60; ++i) {
            keyboard.type("word ");
            ASSERT_TRUE(inSight()) << i;
        }
        EXPECT_EQ(box->getContentOffset().x, box->getMinContainerOffset().x);
        for (int i = 0; i < 299; ++i) {
            keyboard.deleteBackward();
            ASSERT_TRUE(inSight()) << i;
        }
        keyboard.moveCursor(-1);
        keyboard.type("s");
        EXPECT_EQ(box->getInputText(), "sw");

        box->setInputText(std::string(200, 'w'));
        keyboard.moveCursor(-100);
        for (int i = 0; i <= 20; ++i) {
            box->setContentOffset(box->getMinContainerOffset() * (i / 20.f));
            keyboard.moveCursor(i % 2 ? 15 : -15); // in a box of several lines, to another one
            EXPECT_TRUE(inSight()) << i;
        }
        box->removeFromParent();
    }
}

TEST_F(TextInputBoxTest, ATapPutsTheCursorIntoItsLine)
{
    auto box = add(TextInputBox::multiLine);
    box->setInputText("first\\nsecond");
    tap(box->getPosition() + Point { 290, 90 });
    pass(0.1f);
    keyboard.type("!");
    EXPECT_EQ(box->getInputText(), "first!\\nsecond");
}

TEST_F(TextInputBoxTest, APasswordIsKeptApartFromItsStars)
{
    auto box = add<PasswordInputBox>(TextInputBox::singleLine);
    box->setMaxNum(4);
    open(box);
    for (const char* typed : { "a", "é", "密" })
        keyboard.type(typed);
    EXPECT_EQ(box->getInputText(), "**密");
    keyboard.deleteBackward();
    EXPECT_EQ(box->getInputText(), "**");
    EXPECT_EQ(box->getPassword(), "aé");
    keyboard.moveCursor(-1);
    keyboard.type("xyz");
    EXPECT_EQ(box->getPassword(), "axyé");
    box->clearInput();
    keyboard.type("n");
    EXPECT_EQ(box->getPassword(), "n");
}

TEST_F(TextInputBoxTest, ABoxThatSwallowsLeavesTheButtonsBesideItAlone)
{
    int taps = 0;
    scene->addChild(Menu::create({ makeButton({ 250, 450 }, taps), makeButton({ 250, 200 }, taps) }));
    auto box = add(TextInputBox::singleLine);
    box->setIsSwallowTouch(true);
    static_cast<Layer&>(*box).setTouchPriority(5); // has no effect on a text box
    tap({ 250, 450 });
    EXPECT_EQ(taps, 0);
    tap({ 250, 200 });
    EXPECT_EQ(taps, 1);
    box->setInputPriority(5);
    tap({ 250, 450 });
    EXPECT_EQ(taps, 2);
}

// Two boxes overlap, as when a form opens over another one. The lower box gets all taps that the upper one doesn't
// swallow.
TEST_F(TextInputBoxTest, WhatIsTypedGoesIntoTheBoxAboveIfThatSwallows)
{
    auto below = add(TextInputBox::singleLine);
    auto above = add(TextInputBox::singleLine, { 100, 380 });
    above->setIsSwallowTouch(true);
    for (const Ref<TextInputBox>& former : { Ref<TextInputBox>(), below }) {
        if (former)
            former->attachWithIME();
        open(above);
        keyboard.type("a");
        EXPECT_EQ(below->getInputText(), "");
    }
    EXPECT_EQ(above->getInputText(), "aa");
}

/*
 * Checks where the shared text input sends what is typed, what it refuses and how it shows text
 * that is still being composed. A field stands in for a real input widget and records what it
 * hears; it gets text only after it has been attached. Its open and close calls come with the next
 * step of the director, not at once. The keyboard's rules are global, so they are set before a
 * field is attached, and the fixture resets the mode and the rule about zeros.
 */
#include "engine/touch/TextInput.h"
#include "engine/scene/Layer.h"
#include "stage/Picture.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

class Field : public Node, public InputMethodDelegate {
public:
    void insertText(const std::string& typed) override
    {
        // The place counts bytes, so a Chinese character moves it by three.
        text.insert(place, typed);
        place += typed.size();
    }
    // Leaves a mark instead of deleting, so the text shows that the key arrived and when.
    void deleteBackward() override { insertText("<"); }
    // Stops at the end of the text, however far the cursor is asked to go.
    void moveCursor(int characters) override { place = std::min(place + characters, text.size()); }
    bool hidesText() const override { return isSecret; }
    std::string getContentText() override { return text; }
    int getCusorIndex() override { return static_cast<int>(place) + 1; }
    void OpenImeCallBack() override { calls += "open "; }
    void CloseImeCallBack() override { calls += "close "; }

    std::string text;
    std::size_t place = 0;
    bool isSecret = false;
    std::string calls;
};

class TextInputTest : public Stage {
protected:
    ~TextInputTest() override
    {
        markInputModeJNI(1);
        setTheFirstNameCanNotBeZero(0);
    }

    TextInput& input = TextInput::instance();
    Ref<Field> field = make<Field>();
};

} // namespace

TEST_F(TextInputTest, TextGoesToTheAttachedDelegateWhileItsKeyboardIsOpen)
{
    auto other = make<Field>();
    input.type("lost");
    EXPECT_TRUE(field->attachWithIME());
    input.type("中");
    input.deleteBackward();
    other->attachWithIME();
    field->detachWithIME(); // does nothing, since the keyboard now belongs to the other field
    input.type("b");
    input.closeKeyboard(other.get());
    input.type("lost");
    EXPECT_EQ(field->text, "中<");
    EXPECT_EQ(other->text, "b");

    other->attachWithIME();
    // This was the last reference, so the attached field is destroyed; the input must let go of it
    // and close the keyboard.
    other = nullptr;
    EXPECT_FALSE(input.isKeyboardOpen());
    input.type("lost");
}

TEST_F(TextInputTest, GoesOnInTheNextFieldOfTheScreenAsOneReads)
{
    auto screen = Layer::create();
    auto popup = Layer::create();
    scene->addChild(screen);
    screen->addChild(popup);
    auto add = [](Node& parent, float x, float y) {
        auto added = make<Field>();
        added->setPosition(x, y);
        parent.addChild(added);
        return added;
    };
    auto last = add(*screen, 0, 100);
    auto first = add(*screen, 0, 300);
    auto right = add(*screen, 100, 200);
    auto left = add(*screen, 0, 200);
    // The hidden field at 250 and the popup's field at 150 would each come next at some point if
    // only the position counted, so the loop below fails unless both are passed over.
    add(*screen, 0, 250)->setVisible(false);
    add(*popup, 0, 150);
    left->text = "12";
    input.openNext();
    EXPECT_FALSE(input.isKeyboardOpen());
    first->attachWithIME();
    // Higher fields come first, and at the same height the left one. The last field is listed
    // twice because it keeps the keyboard when none follows.
    for (const auto& next : { left, right, last, last }) {
        input.openNext();
        EXPECT_TRUE(input.isAttached(next.get()) && input.isKeyboardOpen());
        input.type("3");
    }
    // The field's own place was still 0, so the 3 lands behind "12" only because the input has
    // moved the cursor first.
    EXPECT_EQ(left->text, "123"); // typing goes on at the end of the field's text
}

TEST_F(TextInputTest, TellsOnlyRealChanges)
{
    auto other = make<Field>();
    field->attachWithIME();
    field->attachWithIME();
    EXPECT_EQ(field->calls, "");
    director.step(0);
    EXPECT_EQ(field->calls, "open ");
    input.closeKeyboard(field.get());
    // Closing and opening again before the next step cancel each other out, so the field hears
    // neither.
    input.openKeyboard(field.get());
    director.step(0);
    EXPECT_EQ(field->calls, "open ");
    other->attachWithIME();
    director.step(0);
    EXPECT_EQ(field->calls, "open close ");
    EXPECT_EQ(other->calls, "open ");
}

TEST_F(TextInputTest, TheKeyboardHasRules)
{
    // A maximum of 0 sets no limit, and mode 2 lets only digits through. When a leading zero is
    // refused, "0" is dropped, "007" leaves 7, and the last "0" is allowed behind it. The limit
    // counts characters, not bytes: two and two pass 3, and then the x is refused.
    struct Case {
        int mode;
        int maxLength;
        int refusesZero;
        std::vector<std::string> typed;
        std::string expected;
    };
    // If a text is too long, one character more than allowed gets through.
    const Case cases[] = {
        { 1, 0, 0, { "a", "0b" }, "a0b" },
        { 2, 0, 0, { "a", "-12", "0 3" }, "1203" },
        { 2, 0, 1, { "0", "007", "0" }, "70" },
        { 1, 3, 0, { "海军", "上将", "x" }, "海军上将" },
    };
    for (const Case& item : cases) {
        // Typed text adds up in a field, so each case needs an empty one.
        auto fresh = make<Field>();
        markInputModeJNI(item.mode);
        setMaxLengthJNI(item.maxLength);
        setTheFirstNameCanNotBeZero(item.refusesZero);
        fresh->attachWithIME();
        for (const std::string& text : item.typed)
            input.type(text);
        EXPECT_EQ(fresh->text, item.expected);
    }
}

TEST_F(TextInputTest, EditingKeysBelongToTheInputMethodWhileItIsComposing)
{
    field->attachWithIME();
    input.compose("hai");
    EXPECT_GT(colorAt({ 10, 12 }).red, 200); // a bubble shows the text that is being composed
    // This key belongs to the composition and must not reach the field; only the one after the
    // finished character leaves a mark.
    input.deleteBackward();
    input.type("海");
    input.deleteBackward();
    EXPECT_EQ(field->text, "海<");
    EXPECT_EQ(colorAt({ 10, 12 }).red, 0);
}

TEST_F(TextInputTest, ShowsStarsForAPasswordThatIsBeingComposed)
{
    auto shown = [this](const std::string& text, bool isSecret) {
        field->isSecret = isSecret;
        field->attachWithIME();
        input.compose(text);
        return currentPicture().pixels;
    };
    // The two syllables must look just like two typed stars, so the number of characters still
    // shows.
    EXPECT_EQ(shown("암호", true), shown("**", false));
    // Without this the check above would also pass if no bubble were drawn at all.
    EXPECT_NE(shown("암호", true), shown("암호", false));
}

/*
 * Drives an edit box through taps and the shared text input, then compares its text and the calls
 * it made. The fixture is the delegate itself and writes its calls into one string, so a single
 * comparison covers both their number and their order.
 */
#include "engine/text/EditBox.h"
#include "engine/touch/TextInput.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

class EditBoxTest : public Stage, public EditBoxDelegate {
protected:
    void editBoxEditingDidBegin(EditBox*) override { calls += "begin "; }
    void editBoxEditingDidEnd(EditBox*) override { calls += "end "; }
    void editBoxTextChanged(EditBox*, const std::string& text) override { calls += text + " "; }
    void editBoxReturn(EditBox*) override { calls += "return "; }

    Ref<EditBox> add(Point place)
    {
        auto box = EditBox::create({ 200, 60 }, nullptr);
        box->setDelegate(this);
        box->setPosition(place);
        scene->addChild(box);
        return box;
    }
    void open(const Ref<EditBox>& box)
    {
        tap(box->getPosition());
        pass(0.05f);
    }

    TextInput& keyboard = TextInput::instance();
    std::string calls;
};

} // namespace

TEST_F(EditBoxTest, TellsItsDelegateWhatHappens)
{
    auto box = add({ 300, 500 });
    open(box);
    // The box is still empty, so this key changes nothing and must not be reported. The line break
    // typed next is dropped, which leaves "ab".
    keyboard.deleteBackward();
    keyboard.type("a\nb");
    keyboard.deleteBackward();
    keyboard.enter();
    pass(0.05f);
    EXPECT_EQ(calls, "begin ab a return end ");
    calls.clear();
    open(box);
    // A tap beside the box ends the editing without a "return", and what is typed afterwards
    // reaches nobody.
    tap({ 10, 10 });
    pass(0.05f);
    keyboard.type("lost");
    EXPECT_EQ(calls, "begin end ");
    box->setEnabled(false);
    open(box);
    EXPECT_EQ(calls, "begin end ");
}

TEST_F(EditBoxTest, LimitsWhatIsTypedAndLeavesWithTheStage)
{
    auto box = add({ 300, 500 });
    box->setInputMode(EditBox::InputMode::Decimal);
    box->setMaxLength(4);
    open(box);
    // "a" is refused, "-1" gets in, "x.5" loses its x and fills the four characters, and "7" finds
    // no room.
    for (const char* typed : { "a", "-1", "x.5", "7" })
        keyboard.type(typed);
    EXPECT_EQ(box->getText(), "-1.5");
    // The test still holds the box, so it is leaving the stage, not being destroyed, that closes
    // the keyboard.
    scene->removeAllChildren();
    keyboard.type("7");
    EXPECT_FALSE(keyboard.isKeyboardOpen());
    EXPECT_EQ(box->getText(), "-1.5");
}

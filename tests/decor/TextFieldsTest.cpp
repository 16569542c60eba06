#include "decor/PasswordBar.h"
#include "decor/TextFieldEditBox.h"
#include "engine/touch/TextInput.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

class TextFieldsTest : public Stage {
protected:
    ~TextFieldsTest() override { keyboard.dismiss(); }

    template <class Bar> Ref<Bar> add()
    {
        auto bar = Bar::textFieldWithPlaceHolder("name", "Helvetica", 30, 100, 40);
        bar->setAnchorPoint(0, 0);
        bar->setPosition(200, 500);
        scene->addChild(bar);
        return bar;
    }
    TextInput& keyboard = TextInput::instance();
};

} // namespace

TEST_F(TextFieldsTest, ABarShowsTheEndOfItsText)
{
    auto bar = add<TextInputBar>();
    drag({ 250, 510 }, { 252, 510 });
    EXPECT_FALSE(keyboard.isKeyboardOpen());
    tap({ 250, 510 });
    keyboard.type("Wide Wide Wide");
    EXPECT_EQ(bar->getText(), "Wide Wide Wide");
    EXPECT_EQ(bar->getContentSize().width, 100);
    Size text = bar->getTexture()->getSize();
    EXPECT_EQ(bar->getTextureRect(), (Rect { { text.width - 100, 0 }, { 100, text.height } }));
    for (int i = 0; i < 14; ++i)
        keyboard.deleteBackward();
    EXPECT_EQ(bar->getText(), "");
    EXPECT_EQ(bar->Label::getString(), "name");
    tap({ 10, 10 });
    EXPECT_FALSE(keyboard.isKeyboardOpen());
}

TEST_F(TextFieldsTest, APasswordBarShowsAStarForEachCharacter)
{
    auto bar = add<PasswordBar>();
    tap({ 250, 510 });
    for (const char* typed : { "a", "é", "b" })
        keyboard.type(typed);
    EXPECT_EQ(bar->Label::getString(), "***");
    keyboard.deleteBackward();
    keyboard.deleteBackward();
    EXPECT_EQ(bar->Label::getString(), "*");
    EXPECT_EQ(bar->getText(), "a");
}

TEST_F(TextFieldsTest, AnEditBoxMakesRoomForTheKeyboardAndShowsItsText)
{
    auto box = TextFieldEditBox::create({ 100, 100 }, { 200, 60 });
    scene->addChild(box);
    tap({ 150, 130 });
    keyboard.type("███");
    EXPECT_EQ(colorAt({ 115, 130 }), (Color4 { 255, 255, 255, 255 }));
    keyboard.announceKeyboard({ {}, { {}, { 640, 300 } }, 0.2f }, true);
    EXPECT_EQ(colorAt({ 115, 330 }), (Color4 { 255, 255, 255, 255 }));
    tap({ 500, 500 });
    EXPECT_FALSE(keyboard.isKeyboardOpen());
}

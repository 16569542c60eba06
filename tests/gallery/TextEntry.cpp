/*
 * Lays out five text boxes on one page: plain, password, number, several lines and read-only.
 * addBox makes the box with its caption, adds both to the stage and returns the box, so that the
 * page can set what is special about it. The sheet must be added before the first box, because the
 * box's frame is looked up by name.
 */
#include "gallery/GamePage.h"
#include "gallery/Page.h"

#include "decor/TextInputBox.h"
#include "engine/draw/SpriteFrameCache.h"

using namespace engine;

namespace {

Ref<TextInputBox> addBox(Layer& stage, const std::string& caption, float y, float height, int layoutMode)
{
    // The caption's height follows the box: y = 800 and height 60 put it at 878.
    addCaption(stage, caption, { 320, y + height + 18 });
    auto frame = NineSlice::createWithSpriteFrameName("orange_edit.png");
    auto box = TextInputBox::create(480, static_cast<int>(height), layoutMode, frame, "Helvetica", 30, true, 12);
    box->setPosition(80, y);
    stage.addChild(box);
    return box;
}

Page textEntry("Text entry", [](Layer& stage) {
    prepareGame(stage);
    SpriteFrameCache::instance().addSheet("scale9_pic.plist");
    addBox(stage, "One line. Tap it and type, also with an input method.", 800, 60, TextInputBox::singleLine);
    addBox(stage, "A password", 690, 60, TextInputBox::singleLine)->setPasswordFlag(true);
    auto amount = addBox(stage, "A number of at most 6 digits", 580, 60, TextInputBox::singleLine);
    amount->setInputMode(TextInputBox::InputMode::Number);
    amount->setMaxNum(6);
    // The text holds a backslash and the letter n as two characters, not a line break character.
    addBox(stage, "Several lines", 330, 190, TextInputBox::multiLine)
        ->setInputText("Captain,\\nwe hold the strait. 海峡在我们手中。 Send word when the convoy has passed the lighthouse.");
    auto letter = addBox(stage, "To read only: drag it", 80, 190, TextInputBox::multiLine);
    letter->setIsEdit(false);
    letter->setFontColor({ 255, 214, 140 });
    for (int i = 1; i <= 12; ++i)
        letter->addInputText("Order " + std::to_string(i) + ": hold the line.\\n");
    // The offset is read after all twelve lines are in, since it depends on how tall the text has
    // become.
    letter->setContentOffset(letter->getMinContainerOffset());
});

} // namespace

/*
 * Shows the edit boxes and text field bars of the decor headers, one below the other. The boxes
 * are made directly on the page, while the two bars share addBar, which differs only in the class
 * it is given.
 */
#include "gallery/GamePage.h"
#include "gallery/Page.h"

#include "decor/IntegerEditBox.h"
#include "decor/PasswordBar.h"
#include "decor/TextFieldEditBox.h"

using namespace engine;

namespace {

// Bar must offer a static textFieldWithPlaceHolder that takes these five arguments.
template <class Bar> void addBar(Layer& stage, const std::string& caption, float y)
{
    addCaption(stage, caption, { 320, y + 50 });
    auto bar = Bar::textFieldWithPlaceHolder("Tap here", "Helvetica", 30, 400, 40);
    // With the anchor in the lower left corner, a bar 400 wide at x = 120 reaches to 520, centred
    // under its caption at 320.
    bar->setAnchorPoint(0, 0);
    bar->setPosition(120, y);
    stage.addChild(bar);
}

Page textFields("Text fields", [](Layer& stage) {
    addCaption(stage, "An edit box", { 320, 850 });
    auto box = EditBox::create({ 440, 70 }, NineSlice::create("green_edit.png"));
    box->setMaxLength(30);
    box->setPosition(320, 790);
    stage.addChild(box);

    addCaption(stage, "One for numbers", { 320, 710 });
    stage.addChild(IntegerEditBox::create({ 320, 650 }, { 440, 70 }, nullptr));

    addBar<TextInputBar>(stage, "A bar of 400 points", 510);
    addBar<PasswordBar>(stage, "A bar for passwords", 410);

    addCaption(stage, "An area with a text field", { 320, 350 });
    stage.addChild(TextFieldEditBox::create({ 120, 240 }, { 400, 80 }));
});

} // namespace

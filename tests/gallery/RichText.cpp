/*
 * Shows what MultipTextbox can do, next to an outlined label, without setting up a player or a
 * game. The text box works like a pen: font and colour are set first and hold for the text added
 * afterwards, so a line in several styles is built by alternating setters and addText.
 */
#include "gallery/Page.h"

#include "decor/MultipTextbox.h"
#include "decor/slt.h"

using namespace engine;

namespace {

constexpr Color3 sand { 255, 214, 140 };
constexpr Color3 foam { 150, 215, 255 };

Page richText("Rich text", [](Layer& stage) {
    auto told = Label::create("Tap a link", "Helvetica", 24);
    told->setPosition(320, 440);
    stage.addChild(told);

    auto letter = MultipTextbox::create();
    // The anchor is the top left corner, so the position stays put at the top while the text grows
    // downwards.
    letter->setAnchorPoint(0, 1);
    letter->setPosition(40, 860);
    letter->setWidthLimit(560);
    letter->setFontSize(28);
    letter->addText("Admiral, the convoy reached ", {}, false);
    letter->setCurrentFontColor(foam);
    // One handler serves both links, since it reads the link from the user object of the tapped
    // item. It holds a plain pointer to the label, which the stage keeps alive as its child.
    MenuItem::Handler tell(
        [told = told.get()](Object* item) { told->setString("Link: " + textOf(static_cast<Node*>(item)->getUserObject())); });
    letter->addText("Port Halcyon", "port:17", false, tell);
    letter->setCurrentFontColor({});
    letter->addText(" before dawn. ", {}, false);
    letter->setFontName("Helvetica-Bold");
    letter->setCurrentFontColor(sand);
    // The escaped backslash passes two characters, a backslash and an n, to the text box and not a
    // newline character.
    letter->addText("Two frigates are missing.\\n", {}, false);
    letter->setFontName("Helvetica");
    letter->setCurrentFontColor({});
    letter->addText("请派出侦察舰。 Send scouts to ", {}, false);
    letter->setCurrentFontColor(foam);
    letter->addText("the northern strait", "map:120,44", false, tell);
    letter->setCurrentFontColor({});
    letter->addText(" and hold the supplies back ⚓");
    stage.addChild(letter);

    auto cut = MultipTextbox::create();
    cut->setAnchorPoint(0, 1);
    cut->setPosition(40, 580);
    cut->setFontSize(28);
    // The room for this line, 360, is an argument of the call, so no width limit is set
    // beforehand.
    cut->addSingleText("A line that is too long for the room it has", 360);
    stage.addChild(cut);

    auto password = MultipTextbox::create();
    password->setAnchorPoint(0, 1);
    password->setPosition(460, 580);
    password->setFontSize(28);
    // The flag is set before the text is added, in the same order as the font settings.
    password->setPasswordFlag(true);
    password->addText("secret");
    stage.addChild(password);

    auto code = MultipTextbox::create();
    code->setAnchorPoint(0, 1);
    code->setPosition(60, 380);
    code->setFontSize(48);
    code->addText("k7 Qx 3", {}, true, {}, true);
    stage.addChild(code);

    auto name = Label::create("Outlined", "Helvetica-Bold", 48);
    name->setPosition(440, 350);
    stage.addChild(slt::createStrokeLabelTTF(name, 3, { 20, 90, 160 }));
});

} // namespace

/*
 * Puts an outlined name below the given middle of a button, shrunk if it is too wide.
 */
#include "ui/IconName.h"

#include "decor/slt.h"
#include "engine/text/Label.h"

#include <algorithm>

using namespace engine;

void nameIcon(Node& button, Point middle, const std::string& name, float room)
{
    constexpr int fontSize = 15;
    constexpr float belowMiddle = 28;
    constexpr float outline = 1.5f;
    constexpr Color3 night { 8, 22, 36 };
    constexpr int zOrder = 99; // in front of the button's picture, but behind its marks
    auto label = Label::create(name, defaultFontBold, fontSize);
    auto sign = slt::createStrokeLabelTTF(label, outline, night);
    // The width is measured without the outline. With a room of 92, a label 115 wide gets the
    // scale 0.8, and one 60 wide keeps 1.
    sign->setScale(std::min(1.f, room / label->getContentSize().width));
    sign->setPosition(middle - Point { 0, belowMiddle });
    button.addChild(sign, zOrder);
}

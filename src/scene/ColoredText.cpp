/*
 * Replaces what a place holds with one text box, to which the parts are added in order, each after
 * its colour is set.
 */
#include "scene/ColoredText.h"

#include "decor/MultipTextbox.h"

using namespace engine;

void setColoredText(Node& place, int fontSize, const std::vector<std::pair<std::string, Color3>>& parts)
{
    const Size room = place.getContentSize();
    const Point anchor = place.getAnchorPoint();
    place.removeAllChildren();
    auto box = MultipTextbox::create();
    box->setFontSize(fontSize);
    box->setWidthLimit(static_cast<int>(room.width));
    for (const auto& [text, color] : parts) {
        box->setCurrentFontColor(color);
        box->addText(text, {}, false);
    }
    box->flush();
    // The box takes the place's anchor as its own: in a place 200 wide with anchor 0.5, its middle
    // lies at x = 100.
    box->setAnchorPoint(anchor);
    box->setPosition(room.width * anchor.x, room.height * anchor.y);
    place.addChild(box);
}

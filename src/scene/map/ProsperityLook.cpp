/*
 * Fills a panel's prosperity labels and adds a progress bar over its track, with colour and
 * picture chosen by the percentage.
 */
#include "scene/map/ProsperityLook.h"

#include "engine/draw/ProgressBar.h"
#include "engine/text/Label.h"

#include <algorithm>

using namespace engine;

void ProsperityLook::show(Node& panel, int prosperity, int most)
{
    constexpr float width = 100;
    // A limit of 0 counts as 1, which avoids a division by zero. 45 of 60 gives 75, the yellow
    // look.
    float share = static_cast<float>(prosperity) * 100 / static_cast<float>(std::max(most, 1));
    ProsperityLook look = of(share);
    auto* value = panel.getChildByTag<Label>(Value);
    auto* limit = panel.getChildByTag<Label>(Limit);
    value->setString(std::to_string(prosperity));
    limit->setString("/" + std::to_string(most));
    // Must follow the new text of the value, whose width decides where the limit begins.
    limit->setPositionX(value->getPositionX() + value->getContentSize().width);
    value->setColor(look.color);
    limit->setColor(look.color);
    Node* track = panel.getChildByTag(Track);
    track->setScaleX(width / track->getContentSize().width);
    auto bar = ProgressBar::createWithSpriteFrameName(look.bar);
    bar->setScaleX(width / bar->getContentSize().width);
    bar->setAnchorPoint(0, 0.5f);
    // The bar is anchored at its left end, so it starts half a width left of the track's position.
    bar->setPosition(track->getPositionX() - width / 2, track->getPositionY());
    bar->setPercentage(share);
    panel.addChild(bar);
}

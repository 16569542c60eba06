/*
 * Builds the picture of the ships at one berth as a menu item, and a badge with their count that
 * goes into the water node instead. Only the picture bobs; the badge and number keep their place.
 */
#include "scene/port/MooredShip.h"

#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "kit/random_kit.h"
#include "scene/ShowTips.h"

#include <algorithm>

using namespace engine;

std::vector<Ref<Node>> MooredShip::moor(Node& menu, Node& water) const
{
    auto sprite = Sprite::createWithSpriteFrameName(picture);
    auto item = MenuItemSprite::create(sprite, sprite);
    ShowTips::attach(*item, "ship_tip.ccbi", make<Integer>(sid));
    item->setPosition(berth);
    bob(*item);
    menu.addChild(item);

    auto label = Label::create(std::to_string(count), "Helvetica", 18);
    label->setColor({ 255, 192, 0 });
    auto badge = NineSlice::createWithSpriteFrameName("ty_89.png");
    badge->setContentSize(std::max(50.f, label->getContentSize().width + 10), 24);
    constexpr float foam = 16; // how far above the lower edge of the ship's picture the number of ships stands
    for (const Ref<Node>& node : { Ref<Node>(badge), Ref<Node>(label) }) {
        node->setPosition(berth.x, berth.y - item->getContentSize().height / 2 + foam);
        water.addChild(node, 11);
    }
    return { item, badge, label };
}

void MooredShip::bob(Node& node)
{
    // The phase, 0 to 0.9, is the share of the rise that comes before the fall. At 0.3 the node
    // rises 1.2 points, falls 4 and rises 2.8, so each round takes 6 seconds and ends where it
    // began.
    float phase = static_cast<float>(randomBelow(10)) / 10;
    node.runAction(repeatForever(
        sequence(moveBy(3 * phase, { 0, 4 * phase }), moveBy(3, { 0, -4 }), moveBy(3 * (1 - phase), { 0, 4 * (1 - phase) }))));
}

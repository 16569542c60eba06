/*
 * Puts an island's name plate together from a stretched middle, two end pieces and, for the
 * player's own alliance, a mark on the left. The text decides the width, and the other pieces are
 * placed by it.
 */
#include "scene/alliancebattle/IslandSign.h"

#include "decor/BalancedLines.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/island/AllianceIsland.h"

using namespace engine;

namespace {

constexpr int ofAlliances = 14; // type of the islands that alliances fight for

Ref<Node> createEnd(const char* side, int islandType, Point at, float anchor)
{
    auto end = Sprite::createWithSpriteFrameName(
        formatText("alliance_island_name_%s%d.png", std::string(side), islandType == ofAlliances ? 2 : 1));
    end->setAnchorPoint(anchor, 0.5f);
    end->setPosition(at);
    return end;
}

} // namespace

Ref<Node> createIslandSign(const AllianceIsland& island, const std::string& holder)
{
    constexpr float mostWidth = 190, margin = 10;
    bool isOwn = Alliance::isOwn(holder);
    auto name = Label::create(holder.empty() ? Global::translate(island.getName()) : holder, Global::globalDefaultFontBold, 20);
    fit(*name, mostWidth);
    name->setColor(isOwn ? Color3 { 123, 230, 138 } : holder.empty() ? Color3 { 214, 230, 240 } : Color3 { 255, 224, 138 });
    auto plate = NineSlice::createWithSpriteFrameName("alliance_island_name_center.png");
    // Uses the scaled width, as fit() may have shrunk the name: a text 200 wide at a scale of 0.95
    // takes 190, and the plate gets 210.
    float width = name->getContentSize().width * name->getScaleX() + 2 * margin;
    float height = plate->getContentSize().height;
    plate->setContentSize(width, height);
    plate->setAnchorPoint(0.5f, 1);
    name->setPosition(width / 2, height / 2);
    plate->addChild(name, 1);
    // The anchors make the ends point outwards, and each overlaps the plate by 1 so that no gap
    // shows at the seam.
    plate->addChild(createEnd("left", island.getType(), { 1, height / 2 }, 1));
    plate->addChild(createEnd("right", island.getType(), { width - 1, height / 2 }, 0));
    if (!isOwn)
        return plate;
    auto mark = Sprite::createWithSpriteFrameName("alliance_mark.png");
    mark->setPosition(-mark->getContentSize().width, height / 2);
    plate->addChild(mark, 2);
    return plate;
}

/*
 * Lays out awards side by side, each in a slot with icon, name and amount.
 */
#include "scene/task/AwardRow.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {
enum Part { Icon = 306, Name, Amount }; // nodes of awardSlot.ccbi
constexpr float slotWidth = 128;
constexpr float iconSize = 74;
} // namespace

bool AwardRow::init(const std::vector<TaskAward>& awards)
{
    if (!Node::init())
        return false;
    // Awards beyond the limit are left out without notice.
    std::size_t count = std::min(awards.size(), most);
    // The row is as wide as its filled slots, so the centred anchor keeps it in the middle: three
    // awards take 3 * 128 = 384, none take 0.
    setContentSize(slotWidth * static_cast<float>(count), height);
    setAnchorPoint(0.5f, 0.5f);
    for (std::size_t i = 0; i < count; ++i) {
        Ref<Node> slot = LayoutReader::read("awardSlot.ccbi").root;
        auto* icon = slot->getChildByTag<Sprite>(Icon);
        icon->setSpriteFrame(awards[i].icon);
        Size size = icon->getContentSize();
        // An icon of 148 by 100 is scaled by 0.5, and the 1 guards against an empty picture.
        icon->setScale(iconSize / std::max({ size.width, size.height, 1.f }));
        setLabel(*slot, Name, awards[i].name);
        setLabel(*slot, Amount, "x" + awards[i].amount);
        slot->setPosition(slotWidth * static_cast<float>(i), 0);
        addChild(slot);
    }
    return true;
}

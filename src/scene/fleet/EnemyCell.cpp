/*
 * Fills one cell of an enemy panel by looking up its child nodes by tag. The functions keep no
 * state, so what a cell shows depends on the calls made on it before. clear() puts an empty frame
 * in place of the picture and hides tags 2 to 7, and the two show() functions turn on what they
 * can fill in.
 */
#include "scene/fleet/EnemyCell.h"

#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/fleet/ShipPicture.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int picture = 1;
constexpr int firstDetail = 2;
constexpr int lastDetail = 7;
constexpr int nameLabel = 4;
constexpr int attackLabel = 5;
constexpr int lifeLabel = 6;
constexpr int numLabel = 7;
constexpr float pictureWidth = 100;

void setText(const Node& cell, int tag, const std::string& text)
{
    cell.getChildByTag(tag)->setVisible(true);
    setLabel(cell, tag, text);
}

} // namespace

void EnemyCell::clear(const Node& cell)
{
    cell.getChildByTag<Sprite>(picture)->setSpriteFrame("ty_di_kuang.png");
    for (int detail = firstDetail; detail <= lastDetail; ++detail)
        cell.getChildByTag(detail)->setVisible(false);
}

void EnemyCell::show(const Node& cell, const CheckPointTroopInfo& troop, int number)
{
    // An unknown ship ends the call before any detail is turned on, so a cleared cell stays empty.
    if (!showShip(*cell.getChildByTag<Sprite>(picture), cell.getChildByTag<Label>(nameLabel), troop.getSid(), pictureWidth))
        return;
    for (int detail = firstDetail; detail <= lastDetail; ++detail)
        cell.getChildByTag(detail)->setVisible(true);
    setText(cell, attackLabel, std::to_string(troop.getAttackPower()));
    setText(cell, lifeLabel, std::to_string(troop.getLife()));
    setText(cell, numLabel, "(" + std::to_string(number) + ")");
}

// Turns on the name label alone. A cell that showed a troop before needs clear() first, or the old
// attack and life stay visible.
void EnemyCell::show(const Node& cell, int ship, int number)
{
    auto* name = cell.getChildByTag<Label>(nameLabel);
    if (showShip(*cell.getChildByTag<Sprite>(picture), name, ship, pictureWidth))
        setText(cell, nameLabel, name->getString() + " (" + std::to_string(number) + ")");
}

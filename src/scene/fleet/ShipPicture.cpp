/*
 * Looks up the sample of a ship kind and puts its icon and translated name on nodes that the
 * caller owns.
 */
#include "scene/fleet/ShipPicture.h"

#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"

bool showShip(engine::Sprite& picture, engine::Label* name, int sid, float width)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    if (!ship)
        return false;
    picture.setSpriteFrame(ship->getIcon());
    // Measures after the new frame is set: an icon 260 wide shown at 130 gets the scale 0.5. The
    // lower bound of 1 prevents a division by zero.
    picture.setScale(width / std::max(picture.getContentSize().width, 1.f));
    if (name)
        name->setString(Global::translate(ship->getName()));
    return true;
}

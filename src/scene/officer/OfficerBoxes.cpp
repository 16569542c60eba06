/*
 * Sends the order to open a box, at once for a free box and after a confirmation for a priced one;
 * other types do nothing.
 */
#include "scene/officer/OfficerBoxes.h"

#include "game/core/Global.h"
#include "game/officer/OfficerHandler.h"
#include "sample/officer/OfficerBox.h"
#include "scene/building/SpeedUp.h"

void buyOfficerBox(const OfficerBox& box)
{
    const int price = box.getPrice();
    // Copies the sid, because the order may run after the box reference has ended.
    auto order = [sid = box.getSid()] { engine::make<OfficerHandler>()->sendGetOfficerBox(sid); };
    if (box.getType() == OfficerBox::Free)
        return order();
    if (box.getType() == OfficerBox::Priced)
        SpeedUp::askWith(Global::translate("generalsBox_tip2", price, Global::translate(box.getBoxName())), price, "confirm",
            SpeedUp::OfficerBoxes, order);
}

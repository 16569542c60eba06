/*
 * Turns pieces of equipment and materials into the pictures that slots and lists show. The icon
 * and name lookups try Equipment first, then EquipmentMaterial, and give empty text for any other
 * object. Empty text is also the sign for setIcon to hide its picture, so a failed lookup can be
 * passed straight on.
 */
#include "scene/ship/EquipmentCell.h"

#include "decor/CCScrollMenu.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "scene/ShowTips.h"

using namespace engine;

std::string EquipmentCell::iconOf(const Object& item)
{
    if (const auto* piece = dynamic_cast<const Equipment*>(&item))
        return piece->getIcon();
    const auto* material = dynamic_cast<const EquipmentMaterial*>(&item);
    return material ? material->getIcon() : "";
}

std::string EquipmentCell::nameOf(const Object& item)
{
    if (const auto* piece = dynamic_cast<const Equipment*>(&item))
        return Global::translate(piece->getName());
    const auto* material = dynamic_cast<const EquipmentMaterial*>(&item);
    return material ? Global::translate(material->getName()) : "";
}

void EquipmentCell::setIcon(Sprite& picture, const std::string& icon, float width)
{
    picture.setVisible(!icon.empty());
    if (icon.empty())
        return;
    picture.setSpriteFrame(icon);
    // At least 1 is used as the width, so a frame without width can't cause a division by zero. A
    // frame 184 wide shown at 92 gets scale 0.5.
    picture.setScale(width / std::max(1.f, picture.getContentSize().width));
}

void EquipmentCell::explain(Sprite& picture, const Ref<Object>& item)
{
    constexpr int menuTag = 77;
    // Removing the earlier menu by its tag lets a slot be explained again for another item without
    // piling up tap areas.
    picture.removeChildByTag(menuTag);
    auto area = MenuItem::create([](Object* sender) { ShowTips::createTips(sender, true); });
    // The size is read once, so set the picture's icon before calling this.
    area->setContentSize(picture.getContentSize());
    area->setAnchorPoint(0, 0);
    area->setUserObject(TipItem::create("equipment_tips.ccbi", item));
    auto menu = CCScrollMenu::createWithItem(area);
    picture.addChild(menu, 0, menuTag);
}

Ref<Node> EquipmentCell::create(const std::string& icon, float width, const std::string& corner, bool isLacking)
{
    auto cell = Node::create();
    cell->setContentSize(width, width);
    auto picture = Sprite::create();
    setIcon(*picture, icon, width);
    picture->setPosition(width / 2, width / 2);
    picture->setOpacity(isLacking ? 110 : 255);
    cell->addChild(picture);
    if (corner.empty())
        return cell;
    auto text = Label::create(corner, "Helvetica-Bold", 18);
    text->setColor(isLacking ? Global::globalRed : Color3 { 255, 255, 255 });
    auto plate = NineSlice::createWithSpriteFrameName("ty_89.png");
    plate->setContentSize(text->getContentSize().width + 12, 24);
    plate->setAnchorPoint(1, 0);
    plate->setPosition(width - 2, 2);
    cell->addChild(plate);
    // The plate is anchored at its right edge, so half its width leads to its middle. In a cell 92
    // wide, a plate 40 wide ends at 90 and the text goes to 70.
    text->setPosition(plate->getPositionX() - plate->getContentSize().width / 2, 14);
    cell->addChild(text);
    return cell;
}

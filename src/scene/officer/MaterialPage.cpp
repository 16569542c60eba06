/*
 * Shows the player's materials in a list, above a foot that tells how full the bag is. init()
 * builds the nodes once, and flush() puts the current materials, the sign for an empty bag and the
 * count into them. Nothing here watches the materials, so whoever changes them has to call
 * flush().
 */
#include "scene/officer/MaterialPage.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "scene/EmptySign.h"
#include "scene/ShowTips.h"
#include "ui/SetLabel.h"

using namespace engine;

bool MaterialPage::init(Size size)
{
    constexpr float footHeight = 44;
    if (!Node::init())
        return false;
    setContentSize(size);
    // The list starts without items; flush() at the end of init() fills it, and needs the sign and
    // the label to exist by then.
    m_list = BuildScrollView::create(true, 4, { size.width, size.height - footHeight }, {}, this, 8);
    m_list->setPosition(0, footHeight);
    addChild(m_list);
    m_emptySign = addEmptySign(*this, "there_no_officer_equipment", { size.width / 2, size.height * 0.6f });
    m_count = Label::create("", "Helvetica-Bold", 22);
    m_count->setPosition(size.width / 2, footHeight / 2);
    addChild(m_count);
    flush();
    return true;
}

void MaterialPage::flush()
{
    const auto& materials = OfficerSystem::instance().getTheOfficerEquipMaterialArray();
    const int most = OfficerSystem::officerMaterialBagMaxNum;
    // Counts entries, not pieces: a material with a count of 5 takes one place in the bag.
    const auto held = static_cast<int>(materials.size());
    m_list->reset(materials, this);
    m_emptySign->setVisible(materials.empty());
    m_count->setString(Global::translate("bag_room", held, most));
    // A bag that is exactly full is already red.
    m_count->setColor(held < most ? Color3 { 255, 255, 255 } : Global::globalRed);
}

Ref<Node> MaterialPage::createInfoNode(Object* item)
{
    enum Part { Picture = 1, Name, Count }; // nodes of officer_equipment_warehouse_node.ccbi
    const auto& material = *as<OfficerEquipMaterial>(item);
    Ref<Node> cell = LayoutReader::read("officer_equipment_warehouse_node.ccbi").root;
    cell->getChildByTag<Sprite>(Picture)->setSpriteFrame(material.getIcon());
    setLabel(*cell, Name, Global::translate(material.getName()));
    setLabel(*cell, Count, "x" + std::to_string(material.getCount()));
    ShowTips::attach(*cell, AwardObj(AwardObj::OfficerMaterial, material.getCount(), material.getSid()));
    return cell;
}

/*
 * Fills the cells of a fixed layout with another player's ships and officers and puts the layout
 * into a view that scrolls vertically. init goes through the places and looks up the ships and the
 * officer that belong to each, so the order of the two lists doesn't matter. showShips and
 * showOfficer then fill the cell and lay a tap area over it. The tap handlers keep what they need
 * themselves, so the lists may go once init has returned.
 */
#include "scene/social/playerFleetShowNode.h"

#include "decor/BalancedLines.h"
#include "decor/ScrollView.h"
#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "scene/ShowTips.h"
#include "scene/officer/OfficerCard.h"
#include "scene/officer/OfficerInfoScene.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int places = 6;
enum Part { FleetCaption = 1, Ships, OfficersCaption = 11, Officers }; // nodes of common_fleet_node.ccbi
// The cell of place 0 has tag 4, that of place 5 has tag 9, for ships and officers alike.
constexpr int firstCell = 4;
enum CellPart { Picture = 1, Name, Number, CellMenu = 9, Frame };

void setName(const Node& cell, const std::string& name)
{
    constexpr float margin = 12;
    auto* label = cell.getChildByTag<Label>(Name);
    label->setString(name);
    fit(*label, cell.getContentSize().width - margin);
}

// Lays an item over the whole cell, so that a tap anywhere on it counts. Each call adds another
// item, so it should run once for a cell.
void setTapped(const Node& cell, MenuItem::Handler tapped)
{
    auto item = MenuItem::create(std::move(tapped));
    item->setContentSize(cell.getContentSize());
    item->setAnchorPoint(0, 0);
    cell.getChildByTag(CellMenu)->addChild(item);
}

void showShipInfo(const std::string& info)
{
    // createTips takes what it shows from a menu item's user object. This item exists only to
    // carry the text and is never added to a menu.
    auto item = MenuItem::create();
    item->setUserObject(TipItem::create("share_ship_info.ccbi", make<String>(info)));
    ShowTips::createTips(item.get(), true);
}

void showShips(const Node& cell, const KingsFleet& ships)
{
    constexpr float width = 100;
    // Ships that the static data doesn't know keep the picture and name of the layout, but still
    // show their number and react to a tap.
    if (const auto* ship = PropFactory::instance()->getSample<Prop>(ships.fleet->getSid())) {
        auto* picture = cell.getChildByTag<Sprite>(Picture);
        picture->setSpriteFrame(ship->getIcon());
        // Must follow setSpriteFrame, because it measures the new picture. One that is 200 wide
        // gets the scale 0.5; the lower limit of 1 prevents a division by zero.
        picture->setScale(width / std::max(picture->getContentSize().width, 1.f));
        setName(cell, Global::translate(ship->getName()));
    }
    setLabel(cell, Number, std::to_string(ships.fleet->getNum()));
    // Copies the text, since the handler can run long after the list of ships is gone.
    setTapped(cell, [info = ships.fleetInfo](Object*) {
        if (info.empty())
            toast("castView_tips_fleetNoLook");
        else
            showShipInfo(info);
    });
}

void showOfficer(const Node& cell, const Ref<OfficerInfo>& officer)
{
    constexpr float width = 92;
    OfficerCard::setOfficerHead(*officer, *cell.getChildByTag<Sprite>(Picture), *cell.getChildByTag<Sprite>(Frame), width);
    setName(cell, Global::translate(officer->getName()));
    setLabel(cell, Number, "Lv." + std::to_string(officer->getLevel()));
    // The captured Ref keeps the officer alive for as long as the cell can be tapped.
    setTapped(cell, [officer](Object*) { OfficerInfoScene::create(*officer)->show(zOnTop()); });
}

} // namespace

bool playerFleetShowNode::init(const Fleets& fleets, const Officers& officers, Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    Ref<Node> root = LayoutReader::read("common_fleet_node.ccbi").root;
    setLabel(*root, FleetCaption, Global::translate("castView_info_fleet"));
    setLabel(*root, OfficersCaption, Global::translate("castView_info_officer"));
    for (int place = 0; place < places; ++place) {
        // If two entries claim the same place, the first one is shown. A place without an entry
        // keeps its cell as the layout has it.
        auto ships = std::ranges::find(fleets, place, [](const KingsFleet& one) { return one.fleet->getIndex(); });
        if (ships != fleets.end())
            showShips(*root->getChildByPath({ Part::Ships, firstCell + place }), *ships);
        auto officer = std::ranges::find(officers, place, [](const Ref<OfficerInfo>& one) { return one->getTheLocation(); });
        if (officer != officers.end())
            showOfficer(*root->getChildByPath({ Part::Officers, firstCell + place }), *officer);
    }
    auto view = ScrollView::create(size, root);
    view->setDirection(ScrollDirection::Vertical);
    // Begins at the top of the content. Since y grows upwards, an offset of 0 would begin at the
    // bottom.
    view->setContentOffset(view->getMinContainerOffset());
    view->registerMenuRecursively(root.get());
    addChild(view);
    return true;
}

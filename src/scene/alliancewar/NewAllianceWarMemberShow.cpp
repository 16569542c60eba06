/*
 * Shows an alliance's fighters in a grid of four columns. `init` sets the title and the count and
 * gives the fighters to the scroll view, which gets a cell for each from `createInfoNode`. A tap
 * on a cell leads to `showFighter`, which copies the fighter's data into a Commander for the popup
 * about an enemy.
 */
#include "scene/alliancewar/NewAllianceWarMemberShow.h"

#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/crossserver/ServerWarEnemy.h"

using namespace engine;

namespace {

enum Part { List = 3, Title = 20, Count = 21 }; // nodes of NewAllianceWarMemberShow.ccbi
enum CellPart { Head = 1, Name, Power, Beaten, Tap = 8 }; // nodes of alliance_war_fighter.ccbi

void showFighter(const Player_AllianceWar& fighter)
{
    Commander commander { .name = fighter.getName(),
        .level = fighter.getLevel(),
        .power = str_kit::getNumString(fighter.getPower()),
        .headSid = fighter.getHeadSid(),
        .frameSid = fighter.getHeadFrameSid(),
        .officers = fighter.getTheOfficerAarray() };
    // The place of a fleet isn't passed on; the fleets just follow in the dictionary's order, each
    // with an empty second text.
    for (const auto& [place, fleet] : fighter.getTheFleetDic())
        commander.fleets.push_back({ fleet, "" });
    ServerWarEnemy::create(Global::translate("new2AllianceWarText_26"), commander)->show(zOnTop());
}

} // namespace

bool NewAllianceWarMemberShow::init(const std::string& alliance, const Fighters& fighters)
{
    constexpr float roomForName = 480;
    constexpr int columns = 4;
    if (!PopupScreen::init("NewAllianceWarMemberShow.ccbi"))
        return false;
    setText(Title, alliance);
    // Fitting measures the text, so it must come after the name has been set.
    fit(*part<Label>({ Title }), roomForName);
    // An empty list has a wording of its own, though the number is passed in both cases.
    setText(Count,
        Global::translate(fighters.empty() ? "new2AllianceWarText_27" : "new2AllianceWarText_15", static_cast<int>(fighters.size())));
    Node* place = part({ List });
    place->addChild(BuildScrollView::create(true, columns, place->getContentSize(), fighters, this, 8, {}, 4));
    return true;
}

Ref<Node> NewAllianceWarMemberShow::createInfoNode(Object* item)
{
    constexpr float roomForName = 126;
    // The tap handler below holds this reference, so the fighter outlives the call and even the
    // list from which he came.
    Ref<Player_AllianceWar> fighter(as<Player_AllianceWar>(item));
    Ref<Node> cell = LayoutReader::read("alliance_war_fighter.ccbi").root;
    // Sets a label and then narrows it to the width of a cell. Both the name and the power go
    // through here.
    auto set = [&cell](CellPart part, const std::string& text) {
        auto* label = cell->getChildByTag<Label>(part);
        label->setString(text);
        fit(*label, roomForName);
    };
    set(Name, fighter->getName());
    set(Power, Global::translate("new2AllianceWarText_10") + str_kit::getNumString(fighter->getPower()));
    auto head = Player::createRoleHeadNode(fighter->getHeadSid(), fighter->getHeadFrameSid(), { 100, 100 });
    // The layout's Head node only marks the position; the picture is made here and laid on the
    // cell.
    head->setPosition(cell->getChildByTag(Head)->getPosition());
    cell->addChild(head);
    cell->getChildByTag(Beaten)->setVisible(fighter->getIsDead());
    // A beaten fighter's cell is finished here, without a tap area, so his ships can't be opened.
    if (fighter->getIsDead())
        return cell;
    auto area = BuildScrollView::createMenuItem(cell.get());
    area->setHandler([fighter](Object*) { showFighter(*fighter); });
    cell->getChildByTag(Tap)->addChild(area);
    return cell;
}

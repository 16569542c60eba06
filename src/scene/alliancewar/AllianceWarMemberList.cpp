/*
 * Shows two columns of fighters, one for each of two alliances at an island. init creates the
 * lists once, and flushIslandBattleFighterInfo fills them then and whenever island data change.
 * The lists get their rows from createInfoNode, which serves both sides alike.
 */
#include "scene/alliancewar/AllianceWarMemberList.h"

#include "decor/BalancedLines.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/BiddingWar.h"

using namespace engine;

namespace {

// Tag of the first alliance's name in the layout; the second has the next one, so side 1 writes to
// tag 4.
constexpr int firstName = 3;
constexpr Size listSize { 268, 500 };

} // namespace

bool AllianceWarMemberList::init(int islandId)
{
    constexpr float left[] { 21, 317 }, bottom = 36;
    if (!PopupScreen::init("allianceWarMemberList.ccbi"))
        return false;
    m_islandId = islandId;
    for (std::size_t side = 0; side < m_lists.size(); ++side) {
        m_lists[side] = BuildScrollView::create(listSize, {}, this, 4);
        m_lists[side]->setPosition(left[side], bottom);
        m_root->addChild(m_lists[side]);
    }
    // Comes after the loop, since it resets lists that must exist by then.
    flushIslandBattleFighterInfo();
    return true;
}

void AllianceWarMemberList::flushIslandBattleFighterInfo()
{
    const AllianceWarIslandInfo* island = BiddingWar::instance().getOneIslandInfoWithId(m_islandId);
    if (!island)
        return;
    const auto& alliances = island->getTheAllianceInBattleInfoArray();
    // Bounded by both sizes: one alliance fills side 0 alone, and a third would be ignored, as
    // there is no list for it.
    for (std::size_t side = 0; side < std::min(m_lists.size(), alliances.size()); ++side) {
        int name = firstName + static_cast<int>(side);
        setText(name, alliances[side]->getName());
        // Must follow setText, because the width to fit is that of the new name.
        fit(*part<Label>({ name }), listSize.width);
        m_lists[side]->reset(alliances[side]->getTheFightersInfoArray(), this);
    }
}

Ref<Node> AllianceWarMemberList::createInfoNode(Object* item)
{
    constexpr float height = 40;
    auto* fighter = as<AllianceWarFightersInfo>(item);
    auto cell = Node::create();
    cell->setContentSize(listSize.width, height);
    auto name = Label::create(fighter->getName(), "Helvetica", 23);
    fit(*name, listSize.width);
    // White marks a fighter who is still fighting; any other status is red.
    name->setColor(fighter->getStatus() == AllianceWarFightersInfo::Fighting ? Color3 { 255, 255, 255 } : Global::globalRed);
    name->setPosition(listSize.width / 2, height / 2);
    cell->addChild(name);
    return cell;
}

MenuItem::Handler AllianceWarMemberList::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "listClosed", [this](Object*) { close(); } } });
}

void AllianceWarMemberList::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        close();
    else if (code == BiddingWar::eventIslands)
        flushIslandBattleFighterInfo();
}

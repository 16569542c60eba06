/*
 * Turns the fleet events of the player's island into a popup list and keeps it current. flush
 * picks and sorts the events and replaces the whole list, whose rows come from createInfoNode.
 * That method also notes each row in m_rows, so that the tick once a second can renew the times
 * without a rebuild. Added or removed events and a new login lead back to flush, while a change of
 * troops renews only the advice.
 */
#include "scene/map/AttackedBorder.h"

#include "common/MapGrid.h"
#include "common/PlayerOption.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/Troop.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr Size listSize { 500, 330 };
constexpr Point listPlace { 40, 74 };
constexpr int spacing = 10;
constexpr int titleLabel = 1;
constexpr int listTag = 2;
constexpr int adviceLabel = 3;

// Nodes of AttackedEvent.ccbi
constexpr int fleetPicture = 1;
constexpr int senderLabel = 150;
constexpr int placeLabel = 151;
constexpr int timeLabel = 152;

// Leaves out fleets that stay somewhere and those that set out from the player's own island.
bool isIncoming(const AttackEvent& event)
{
    return event.getType() != PlayerEvent::Stay && event.getSourceIndex() != Global::player->getIsLandIndex();
}

// Fleets on their way to a target come first, then those that return; both by their arrival.
auto rankOf(const Ref<AttackEvent>& event) { return std::pair(event->getType() != PlayerEvent::Travel, event->getEventTime()); }

std::string senderOf(const AttackEvent& event)
{
    // Without an island sid, or if no sample is found for it, the owner's name is shown.
    auto* island = event.getIslandSid() ? IslandFactory::instance()->getSample<PreviewIsland>(event.getIslandSid()) : nullptr;
    return island ? formatText("%s Lv.%d", Global::translate(island->getName()), island->getLevel()) : event.getOwnerName();
}

std::string advice()
{
    Island& island = *Global::player->getIsland();
    // With a defence fleet in place there is nothing to advise, and the label becomes empty.
    if (!island.getDefenceFleet().empty())
        return {};
    // A troop entry can have a count of 0, so a filled array alone doesn't prove that there are
    // ships.
    const bool hasShips = std::ranges::any_of(island.getTroopsArray(), [](const Ref<Troop>& troop) { return troop->getNum() > 0; });
    if (!hasShips)
        return Global::translate("noShipsInPort");
    return Global::translate(island.optCheck(PlayerOption::RefillDefence) ? "bestShipsDefend" : "noDefence");
}

} // namespace

bool AttackedBorder::init()
{
    if (!PopupScreen::init("attackedBorder.ccbi"))
        return false;
    setText(titleLabel, Global::translate("attackedTitle"));
    flush();
    schedule(&AttackedBorder::tick, 1);
    return true;
}

void AttackedBorder::flush()
{
    std::vector<Ref<AttackEvent>> events = Global::player->getIsland()->getActionFleet();
    std::erase_if(events, [](const Ref<AttackEvent>& event) { return !isIncoming(*event); });
    // The pair compares the type first, and false sorts before true: a travelling fleet due at 900
    // comes before a returning one due at 100.
    std::ranges::stable_sort(events, {}, rankOf);
    // The old pairs must go before the new rows are made, or tick would go on writing to rows that
    // are no longer shown.
    m_rows.clear();
    m_root->removeChildByTag(listTag);
    m_list = BuildScrollView::create(listSize, events, this, spacing);
    m_list->setPosition(listPlace);
    m_root->addChild(m_list, 0, listTag);
    if (events.empty()) {
        addEmptySign(*m_list, "noAttackers", { listSize.width / 2, listSize.height / 2 + 40 });
    }
    showAdvice();
}

void AttackedBorder::showAdvice() const
{
    constexpr float room = 540;
    auto* label = part<Label>({ adviceLabel });
    label->setString(advice());
    fit(*label, room);
}

Ref<Node> AttackedBorder::createInfoNode(Object* item)
{
    auto& event = *as<AttackEvent>(item);
    Ref<Node> row = LayoutReader::read("AttackedEvent.ccbi").root;
    setLabel(*row, senderLabel, senderOf(event));
    // The row tells the place of the sender's home if he is a player.
    int cell = event.getIslandSid() ? event.getTargetIndex() : event.getSourceIndex();
    // Shown coordinates are one higher than the grid's: column 0, row 4 reads (1,5).
    setLabel(*row, placeLabel, formatText("(%d,%d)", MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1));
    if (event.isCoverEvent()) {
        constexpr Color3 calm { 124, 227, 122 };
        row->getChildByTag<Sprite>(fleetPicture)->setSpriteFrame("fleet_cover.png");
        row->getChildByTag<Label>(timeLabel)->setColor(calm);
    }
    showTime(*row, event);
    // The id is kept instead of the event, so tick reads the time from whichever event object the
    // island holds by then.
    m_rows.emplace_back(row, event.getId());
    return row;
}

void AttackedBorder::showTime(const Node& row, const AttackEvent& event)
{
    setLabel(row, timeLabel, Global::translate("attackedTime", str_kit::getTimeString(event.getEventTime())));
}

void AttackedBorder::tick()
{
    // Events without a row, such as those that isIncoming turns down, match no id and are passed
    // over.
    for (const Ref<AttackEvent>& event : Global::player->getIsland()->getActionFleet())
        for (const auto& [row, id] : m_rows)
            if (id == event->getId())
                showTime(*row, *event);
}

void AttackedBorder::change(Object*, int code)
{
    if (code == PlayerEvent::eventAdded || code == LoginHandle::eventPlayerReplaced)
        flush();
    if (code == Island::eventTroops)
        showAdvice();
}

void AttackedBorder::changeO(Object*, int code, Object*)
{
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved)
        flush();
}

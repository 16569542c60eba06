/*
 * Lists the player's own fleets that sail or stay somewhere, with buttons to speed one up, call it
 * back or look at it. flush() builds the cells from the island's events through createInfoNode(),
 * and tick() renews them every second while the page is shown. Cells and handlers keep just the id
 * of an event and look it up with find() when they need it, so they cope with an event that has
 * been replaced or removed. back() and speedUp() send requests and don't touch the cells
 * themselves.
 */
#include "scene/fleet/DispatchPage.h"

#include "animatePacker/AnimatePacker.h"
#include "client/ClientHelpers.h"
#include "common/MapGrid.h"
#include "decor/BalancedLines.h"
#include "decor/CCScrollMenu.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/fleet/FleetHandler.h"
#include "game/fleet/GemBonus.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/EmptySign.h"
#include "scene/building/SpeedUp.h"
#include "scene/fleet/FleetMissionInfoBorder.h"
#include "ui/ListPlace.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int countCaption = 50;
constexpr int countLabel = 51;
constexpr int emptyHolder = 52;
constexpr int targetLabel = 150;
constexpr int stateLabel = 152;
constexpr int cellMenu = 9;
constexpr int barTag = 159;
constexpr int speedUpItem = 156;
constexpr int recallItem = 157;
constexpr int infoItem = 158;
constexpr int homewardMark = 2000;
constexpr float stateRoom = 226;
constexpr float headHeight = 176;
constexpr float listBottom = 12;
// Tags of the pictures that tell what a fleet does.
enum Mark { Sailing = 153, Gathering = 154, Returning = 155, Covering = 160, SailingToCover = 161 };

Island& island() { return *Global::player->getIsland(); }

// Gives null once the event is gone, so callers must check. The returned Ref keeps the event alive
// even if the island drops it meanwhile.
Ref<AttackEvent> find(int eventId)
{
    std::vector<Ref<AttackEvent>>& events = island().getActionFleet();
    auto found = std::ranges::find(events, eventId, [](const Ref<AttackEvent>& event) { return event->getId(); });
    return found == events.end() ? nullptr : *found;
}

// The island's events also include other players' fleets. A staying fleet is foreign if it covers
// a target with the player's name, that is, his own home; a moving fleet is his if it set out from
// his island.
bool isOwn(const AttackEvent& event)
{
    if (event.getType() == PlayerEvent::Stay)
        return !event.isCoverEvent() || event.getTargetName() != Global::player->getName();
    return event.getSourceIndex() == Global::player->getIsLandIndex();
}

// The return is checked before the cover flag, so a guard on its way home counts as Returning and
// not as SailingToCover. A staying fleet without a positive island sid is a guard.
Mark markOf(const AttackEvent& event)
{
    if (event.getType() == PlayerEvent::Stay)
        return event.getIslandSid() > 0 ? Gathering : Covering;
    if (event.getType() == PlayerEvent::Return)
        return Returning;
    return event.isCoverEvent() ? SailingToCover : Sailing;
}

std::string stateOf(const AttackEvent& event)
{
    const auto* stay = dynamic_cast<const StayEvent*>(&event);
    if (!stay) {
        std::string time = SpeedUp::describe(event.getEventTime(), SpeedUp::Fleets);
        return Global::translate(event.getType() == PlayerEvent::Return ? "returnarrivade" : "attckarrivade", time);
    }
    if (event.getIslandSid() <= 0)
        return Global::translate("covering");
    // The float divisor lets parts of 60 count: a time of 90, an increase of 20 and a base of 100
    // give 1.5 * 20 + 100 = 130. The cast cuts off any fraction.
    auto gathered = static_cast<int>(event.getEventTime() / 60.f * stay->getResIncr() + stay->getBaseAmount());
    if (stay->isAtGems()) {
        const Service* bonus = gemBonus(*stay);
        // A bonus of 10 turns 130 into 130 + 130 * 10 / 100 = 143. Unlike other resources, gems
        // aren't capped here by what the fleet can carry.
        return Global::translate("stayForGems", gathered + (bonus ? gathered * bonus->getValue() / 100 : 0));
    }
    return Global::translate("stayForResource", str_kit::getNumString(std::min(gathered, stay->getCarrayLimit())),
        str_kit::getNumString(stay->getCarrayLimit()));
}

// Shows a moving frame around a fleet's info button if the fleet comes home by itself.
void showHomeward(Node& cell, bool comesHome)
{
    if (!comesHome)
        cell.removeChildByTag(homewardMark);
    // tick() comes here every second, so a mark that already exists is kept; a new one each time
    // would begin the animation again.
    if (!comesHome || cell.getChildByTag(homewardMark))
        return;
    auto mark = Sprite::createWithSpriteFrameName("Activity_Go_01.png");
    mark->setPosition(cell.getChildByPath({ cellMenu, infoItem })->getPosition() + Point { 0, 1 });
    mark->setScale(0.5f, 1); // the picture is drawn for wider buttons
    if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate("Activity_Go"))
        mark->runAction(repeatForever(frames));
    cell.addChild(mark, 1, homewardMark);
}

std::string targetOf(const AttackEvent& event)
{
    std::string text = event.getTargetName();
    // A sid without a PreviewIsland sample leaves the name without a level.
    if (const auto* place = IslandFactory::instance()->getSample<PreviewIsland>(event.getIslandSid()))
        text += " Lv." + std::to_string(place->getLevel());
    int cell = event.getTargetIndex();
    // Adds 1 for display, so column 4 and row 9 read as (5,10).
    return text + formatText(" (%d,%d)", MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1);
}

} // namespace

Ref<DispatchPage> DispatchPage::create(Node* page) { return createNode<DispatchPage>(page); }

bool DispatchPage::init(Node* page)
{
    if (!Node::init())
        return false;
    // The list and the empty sign become children of `page`, not of this node, which supplies the
    // timer and the cells.
    m_page = page;
    setLabel(*page, countCaption, Global::translate("fleetInMission"));
    page->getChildByTag(emptyHolder)->addChild(createEmptySign("haveNoActionFleet"));
    // A page 800 high leaves 800 - 12 - 176 = 612 for the list.
    m_list = BuildScrollView::create({ listWidth, page->getContentSize().height - listBottom - headHeight }, {}, this, 6);
    m_list->setPosition(listLeft, listBottom);
    page->addChild(m_list);
    flush();
    return true;
}

void DispatchPage::setShown(bool shown)
{
    m_page->setVisible(shown);
    // The first tick comes at once, because the cells may have grown stale while the page was
    // hidden and the timer would wait a second. A hidden page needs no timer.
    if (shown) {
        tick();
        schedule(&DispatchPage::tick, 1);
    } else
        unschedule(&DispatchPage::tick);
}

void DispatchPage::flush()
{
    m_list->reset(island().getActionFleet(), this);
    int away = island().getCurrentActionFleetNum(Global::player.get());
    // createInfoNode() refuses foreign fleets, so the sign depends on the size of the list and not
    // on the number of events.
    m_page->getChildByTag(emptyHolder)->setVisible(m_list->size() == 0);
    const Node* caption = m_page->getChildByTag(countCaption);
    auto* count = m_page->getChildByTag<Label>(countLabel);
    count->setString(std::to_string(away) + "/" + std::to_string(Global::player->getActionFleetNum()));
    placeBehind(*count, *caption);
}

void DispatchPage::tick()
{
    // A cell whose event is gone is skipped and keeps its last text until flush() builds the list
    // again.
    for (const Ref<Node>& cell : m_list->getContainer()->getChildren())
        if (auto* id = cell->getUserObject<Integer>())
            if (Ref<AttackEvent> event = find(id->value))
                flushCell(*cell, *event);
}

Ref<Node> DispatchPage::createInfoNode(Object* item)
{
    auto* event = as<AttackEvent>(item);
    if (!event || !isOwn(*event))
        return nullptr;
    Ref<Node> cell = LayoutReader::read("fleetMission.ccbi").root;
    int id = event->getId();
    cell->setUserObject(make<Integer>(id));
    auto bar = ProgressBar::createWithSpriteFrameName("ty_80.png");
    bar->setPosition(cell->getChildByTag(stateLabel)->getPosition());
    cell->addChild(bar, 0, barTag);
    // Lifts the text above the progress bar, which was added at the same position with order 0.
    cell->getChildByTag(stateLabel)->setZOrder(1);
    auto* target = cell->getChildByTag<Label>(targetLabel);
    target->setString(targetOf(*event));
    fit(*target, 320);
    auto bind = [&](int tag, MenuItem::Handler handler) {
        cell->getChildByPath<MenuItem>({ cellMenu, tag })->setHandler(std::move(handler));
    };
    bind(speedUpItem, [this, id](Object*) { speedUp(id); });
    bind(recallItem, [this, id](Object*) { back(id); });
    bind(infoItem, [id](Object*) {
        if (Ref<AttackEvent> event = find(id))
            FleetMissionInfoBorder::create(event)->show();
    });
    // Fills the cell now, so that it doesn't show the bare layout until the next tick.
    flushCell(*cell, *event);
    return cell;
}

void DispatchPage::flushCell(Node& cell, const AttackEvent& event)
{
    bool isStay = event.getType() == PlayerEvent::Stay;
    // A moving fleet can be hurried and a staying one recalled, so exactly one of the two buttons
    // is visible. back() and speedUp() check the same condition again.
    cell.getChildByPath({ cellMenu, speedUpItem })->setVisible(!isStay);
    cell.getChildByPath({ cellMenu, recallItem })->setVisible(isStay);
    for (int mark : { Sailing, Gathering, Returning, Covering, SailingToCover })
        cell.getChildByTag(mark)->setVisible(mark == markOf(event));
    // The cast of a reference throws on a wrong type, so each event of type Stay that gets here
    // must be a StayEvent. The check of isStay has to come first.
    showHomeward(cell, isStay && dynamic_cast<const StayEvent&>(event).isAutoReturn());
    auto* state = cell.getChildByTag<Label>(stateLabel);
    state->setString(stateOf(event));
    fit(*state, stateRoom);
    cell.getChildByTag<ProgressBar>(barTag)->setPercentage(static_cast<float>(event.schedule(client::currentTimeSeconds())));
}

void DispatchPage::back(int eventId)
{
    Ref<AttackEvent> event = find(eventId);
    // The fleet may have left since the button was drawn; then there is nothing to recall.
    if (!event || event->getType() != PlayerEvent::Stay)
        return;
    auto recall = [eventId](Object*) { make<FleetHandler>()->recall(eventId); };
    const bool isGuard = event->isCoverEvent();
    // A gathering fleet with a progress above 99 goes home without a question. For a guard the
    // player is always asked. The handler ignores its argument, so null will do.
    if (!isGuard && event->schedule(0) > 99)
        return recall(nullptr);
    const char* question = isGuard                          ? "cover_home_prompt"
        : dynamic_cast<const StayEvent&>(*event).isAtGems() ? "fleetStayingForGems"
                                                            : "fleetStaying";
    PromptDialogLayer::ask(Global::translate(question), "confirm", recall);
}

void DispatchPage::speedUp(int eventId)
{
    Ref<AttackEvent> event = find(eventId);
    if (!event || event->getType() == PlayerEvent::Stay)
        return;
    // Works out the time anew at each call. The type is remembered as well as the id: if the fleet
    // was sailing out and is now returning, 0 is left, although an event with this id still
    // exists.
    auto left = [eventId, type = event->getType()] {
        Ref<AttackEvent> sailing = find(eventId);
        return sailing && sailing->getType() == type ? sailing->getEndTime() - client::currentTimeSeconds() : 0;
    };
    SpeedUp::ask(left, SpeedUp::Fleets, [eventId] {
        // Time passes while the player decides, so the fleet is looked up once more before the
        // request goes out.
        if (find(eventId))
            make<FleetHandler>()->hurry(eventId);
    });
}

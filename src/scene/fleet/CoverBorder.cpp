/*
 * Shows the fleets that guard the player's home and lets him pick the one that fights or send one
 * back. guests() filters and sorts the island's fleet events, flush() builds the list from them,
 * and tick() renews just the state texts once a second. A tap on a cell opens a
 * CoverFleetMissionInfoBorder, whose buttons send their requests through CoverHandle; the news
 * about changes then reaches both windows through their change methods. When no guest is left, the
 * list closes after a short delay.
 */
#include "scene/fleet/CoverBorder.h"

#include "decor/CCBlockMenu.h"
#include "decor/GraySprite.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/fleet/CoverHandle.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/fleet/FleetMissionInfoBorder.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

enum Part { Title = 1, CountLabel }; // nodes of coverBorder.ccbi
constexpr int ownerLabel = 150;
constexpr int stateLabel = 152;

// A guest is a cover fleet that isn't on its way home and isn't the player's own. A match of
// either the source island or the owner's name is enough to rule a fleet out.
bool isGuest(const AttackEvent& event)
{
    const Player& player = *Global::player;
    return event.isCoverEvent() && event.getType() != PlayerEvent::Return && event.getSourceIndex() != player.getIsLandIndex()
        && event.getOwnerName() != player.getName();
}

// Other players' fleets that protect the player's home: first those that have arrived, then the others by arrival time.
std::vector<Ref<AttackEvent>> guests()
{
    std::vector<Ref<AttackEvent>> found;
    std::ranges::copy_if(Global::player->getIsland()->getActionFleet(), std::back_inserter(found),
        [](const Ref<AttackEvent>& event) { return isGuest(*event); });
    // False sorts before true, so !isHere puts the arrived fleets first. They share the second key
    // 0 and keep the island's order, because the sort is stable. Two sailing fleets with times 90
    // and 30 and one that stays come out as the staying one, 30, 90.
    std::ranges::stable_sort(found, {}, [](const Ref<AttackEvent>& event) {
        bool isHere = event->getType() == PlayerEvent::Stay;
        return std::pair(!isHere, isHere ? 0 : event->getEventTime());
    });
    return found;
}

// The text of a sailing fleet contains its time and is soon out of date, which is why tick() asks
// for it again. An arrived fleet either is the player's chosen cover fleet or waits.
std::string stateOf(const AttackEvent& event)
{
    if (event.getType() != PlayerEvent::Stay)
        return Global::translate("coverArriving", str_kit::getTimeString(event.getEventTime()));
    return Global::translate(event.getId() == Global::player->getCoverFleet() ? "InCovering" : "coverWaitting");
}

// Shows one fleet that protects the home, with buttons to let it fight and to send it back.
class CoverFleetMissionInfoBorder : public FleetMissionInfoBorder {
public:
    static Ref<CoverFleetMissionInfoBorder> create(const Ref<AttackEvent>& event) { return createNode<CoverFleetMissionInfoBorder>(event); }
    using FleetMissionInfoBorder::init;
    bool init(const Ref<AttackEvent>& event)
    {
        if (!FleetMissionInfoBorder::init(event))
            return false;
        for (auto [label, key] :
            { std::pair(coverCaption, "doCover"), std::pair(cancelCaption, "cancelCover"), std::pair(backCaption, "coverFleetBack") })
            setLabel(*main(), label, Global::translate(key));
        // These two buttons need a grey picture because flushButtons() disables them until the
        // fleet has arrived. The cancel button shows only for an arrived fleet and is not disabled
        // there.
        for (auto [button, picture] : { std::pair(backItem, "ty_70.png"), { coverItem, "ty_46.png" } })
            main()->getChildByPath<MenuItemSprite>({ menuTag, button })->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
        return true;
    }
    MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
    {
        // The handlers keep the plain id and neither `this` nor the event, so an answer to the
        // question still works after the window has closed.
        int id = event().getId();
        return handlerNamed(name,
            { { "back", [id](Object*) { askToSendBack(id); } }, { "doCover", [id](Object*) { make<CoverHandle>()->doCover(id); } },
                { "cancelCover", [id](Object*) { make<CoverHandle>()->cancelCover(id); } } },
            FleetMissionInfoBorder::onResolveCCBCCMenuItemSelector(name));
    }
    void change(Object*, int code) override
    {
        if (code == CoverHandle::eventCoverChanged)
            flushButtons();
    }
    void changeI(Object*, int code, int id) override
    {
        // The news may be about another fleet, so the window closes only if the id is its own.
        if (code == CoverHandle::eventSentBack && id == event().getId())
            close();
    }

protected:
    const char* layout() const override { return "coverFleetInfo.ccbi"; }
    void showState() override
    {
        FleetMissionInfoBorder::showState();
        flushButtons();
    }

private:
    static constexpr int menuTag = 31;
    static constexpr int backItem = 26;
    static constexpr int coverItem = 27;
    static constexpr int cancelItem = 28;
    static constexpr int coverCaption = 29;
    static constexpr int cancelCaption = 30;
    static constexpr int backCaption = 32;

    static void askToSendBack(int id)
    {
        PromptDialogLayer::ask(Global::translate("cover_home_prompt"), "confirm", [id](Object*) { make<CoverHandle>()->back(id); });
    }

    // Shows either the fight button or the cancel button, each with its caption. A sailing fleet
    // has fight and back, both disabled; an arrived one has both enabled; for the chosen one
    // cancel takes the place of fight, and back stays enabled.
    void flushButtons()
    {
        bool isHere = event().getType() == PlayerEvent::Stay;
        bool fights = isHere && event().getId() == Global::player->getCoverFleet();
        for (auto [button, label, shown] :
            { std::tuple(coverItem, coverCaption, !fights), std::tuple(cancelItem, cancelCaption, fights) }) {
            main()->getChildByPath({ menuTag, button })->setVisible(shown);
            main()->getChildByTag(label)->setVisible(shown);
        }
        for (int button : { backItem, coverItem })
            main()->getChildByPath<MenuItem>({ menuTag, button })->setEnabled(isHere);
    }
};

// Climbs two levels from the tapped item to the cell, where createInfoNode() has stored the event.
// A change to the nesting of the cell's menu must be followed here.
void showFleet(Object* item)
{
    if (auto* event = as<Node>(item)->getParent()->getParent()->getUserObject<AttackEvent>())
        CoverFleetMissionInfoBorder::create(event)->show();
}

} // namespace

bool CoverBorder::init()
{
    if (!GameScreen::init())
        return false;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("coverBorder.ccbi", this).root;
    m_root->setPosition(
        (getContentSize().width - m_root->getContentSize().width) / 2, (getContentSize().height - m_root->getContentSize().height) / 2);
    addChild(m_root);
    setLabel(*m_root, Title, Global::translate("coverTitle"));
    m_list = BuildScrollView::create({ 580, 400 }, {}, this, 8);
    m_list->setPosition(20, 30);
    m_root->addChild(m_list);
    return true;
}

void CoverBorder::onEnter()
{
    GameScreen::onEnter();
    schedule(&CoverBorder::tick, 1);
    flush();
}

MenuItem::Handler CoverBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &CoverBorder::close } } });
}

void CoverBorder::close()
{
    // The button, the back key and closeIfEmpty() can all ask to close, so beginClosing() decides
    // whether the animation starts. The node is removed only when the zoom has ended.
    if (beginClosing())
        NodeTranslator::transZoomOut(this, [this](Node*) { removeFromParent(); });
}

void CoverBorder::flush()
{
    std::vector<Ref<AttackEvent>> all = guests();
    m_list->reset(all, this, showFleet);
    setLabel(*m_root, CountLabel, Global::translate("coverCount", static_cast<int>(all.size())));
    if (all.empty())
        scheduleOnce(&CoverBorder::closeIfEmpty, 0.5f);
}

// Called half a second after the last fleet has gone, since a fleet of which the server sends news is missing for a
// moment.
void CoverBorder::closeIfEmpty()
{
    if (guests().empty())
        close();
}

Ref<Node> CoverBorder::createInfoNode(Object* item)
{
    Ref<AttackEvent> event(as<AttackEvent>(item));
    Ref<Node> cell = LayoutReader::read("CoverBorderNode.ccbi").root;
    // showFleet() and tick() both find the fleet through this user object.
    cell->setUserObject(event);
    setLabel(*cell, ownerLabel, event->getOwnerName());
    setLabel(*cell, stateLabel, stateOf(*event));
    BuildScrollView::createMenuItem(cell.get());
    return cell;
}

void CoverBorder::tick()
{
    // Changes texts in the existing cells and leaves their order alone; a new order comes with the
    // next flush().
    for (const Ref<Node>& cell : m_list->getContainer()->getChildren())
        if (auto* event = cell->getUserObject<AttackEvent>())
            setLabel(*cell, stateLabel, stateOf(*event));
}

void CoverBorder::change(Object*, int code)
{
    // After the player has been replaced, the cells still hold events taken from the former one,
    // so the list has to be built again.
    if (code == CoverHandle::eventCoverChanged || code == LoginHandle::eventPlayerReplaced)
        flush();
}

void CoverBorder::changeO(Object*, int code, Object*)
{
    // The event isn't examined here, because guests() sorts out the fleets that don't belong in
    // the list.
    if (code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved)
        flush();
}

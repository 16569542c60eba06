/*
 * Shows friends' untreated requests for help on the first page and changes in friendships on the
 * second. init picks the page to begin with, makePage builds a page with a list that is still
 * empty, and flush fills the lists that exist and sets the empty signs, the foot's button and the
 * marks. flush runs when a page is built, on the events that change accepts, and when a repeated
 * check finds another number of requests. createInfoNode makes the rows, whose buttons send the
 * player's answer.
 */
#include "scene/social/FriendEventScene.h"

#include "classLoad/ClassLoader.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/social/FriendNews.h"
#include "game/social/SocialHandler.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRow.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<FriendEventScene> friendEventScene("FriendEventScene");

constexpr int footMenu = 2; // node of friend_event_foot.ccbi
constexpr const char* emptyTexts[] = { "friend_no_help_event", "friend_no_event" };

// The help type decides in which factory the sid is looked up, so it must be tested before the sid
// is used. An unknown sid gives an empty name, and the request still gets its text.
std::string nameOfThing(const FriendEvent& request)
{
    if (request.getHelpType() == FriendEvent::helpWithBuilding) {
        const auto* building = BuildingFactory::instance()->getSample<Building>(request.getSid());
        return building ? Global::translate(building->getName()) : std::string();
    }
    const auto* prop = PropFactory::instance()->getSample<Prop>(request.getSid());
    return prop ? Global::translate(prop->getName()) : std::string();
}

std::string textOfEvent(const FriendEvent& event)
{
    if (event.getType() != FriendEvent::HelpRequest) {
        const std::string key = "friend_event_tip_" + std::to_string(event.getType());
        return Global::translate(Global::checkTranslate(key) ? key : "friend_event_tip_5"); // a text that fits any other event
    }
    if (event.getHelpType() == FriendEvent::helpWithBoss)
        return Global::translate("help_for_personalBoss", event.getBossLv());
    return Global::translate("ask_for_help", nameOfThing(event));
}

// Types other than Invitation and HelpRequest get no buttons. Handlers that need the whole event
// hold a Ref, which keeps it alive even after the player's lists drop it; those about a boss copy
// just its id.
void addButtons(PlayerRow& row, const Ref<FriendEvent>& event)
{
    constexpr const char *yes = "ty_91.png", *no = "ty_92.png";
    if (event->getType() == FriendEvent::Invitation) {
        row.addButton(yes, Global::translate("friend_event_agree"), [event] { make<SocialHandler>()->agreeFriendInvatetion(*event); });
        row.addButton(no, Global::translate("friend_event_disagree"), [event] { make<SocialHandler>()->disAgreeFriendInvatetion(*event); });
    } else if (event->getType() == FriendEvent::HelpRequest && event->getHelpType() == FriendEvent::helpWithBoss) {
        row.addButton(
            yes, Global::translate("RankScene_attack"), [id = event->getBossId()] { make<PersonalBossHandler>(id)->getTheBossInfo(); });
        row.addButton(
            no, Global::translate("friend_event_disagree"), [id = event->getBossId()] { make<PersonalBossHandler>(id)->dissagreeHelp(); });
    } else if (event->getType() == FriendEvent::HelpRequest) {
        row.addButton(yes, Global::translate("friend_event_help"), [event] { make<SocialHandler>()->helpFriend(event); });
    }
}

} // namespace

// With any parameter, the screen opens on the requests for help, even if there are none.
void FriendEventScene::open(Object* page)
{
    if (!init())
        return;
    if (page)
        choiceHelp();
    slideIn();
}

bool FriendEventScene::init()
{
    if (!PagedScreen::init("friend_event_title", { "friend_help_event_title", "friend_event_apply_title" }))
        return false;
    std::vector<Ref<FriendEvent>> changes = Global::player->getFriendChange();
    // Untreated changes in friendships go before requests for help: with three requests and one
    // untreated invitation, the second page opens. The projection dereferences each Ref, so that
    // isUntreated can serve as the test.
    if (requests().empty() || std::ranges::any_of(changes, &FriendEvent::isUntreated, &Ref<FriendEvent>::operator*))
        choiceFriend();
    else
        choiceHelp();
    // Requests for help end after a while, so the screen looks for changes in their number.
    keepFresh(Ref<Node>(this), [this](Node&) {
        // flush stores the new number in m_shown, so one change leads to one refill and not to a
        // refill at each check.
        if (requests().size() != m_shown)
            flush();
    });
    return true;
}

void FriendEventScene::onExit()
{
    PagedScreen::onExit();
    if (!Global::player || !m_lists[SecondPage]) // news of friendships stay new until their page is opened
        return;
    // This must come before the event, or a listener that asks FriendNews would still find unseen
    // news.
    FriendNews::noteSeen();
    fire(FriendEvent::eventChanged); // takes the mark off the main screen's button
}

std::vector<Ref<FriendEvent>> FriendEventScene::requests()
{
    std::vector<Ref<FriendEvent>> open = Global::player->getFriendEventList(FriendEvent::HelpRequest);
    std::erase_if(open, [](const Ref<FriendEvent>& request) { return !request->isUntreated(); });
    return open;
}

Ref<Node> FriendEventScene::makePage(Page page)
{
    auto node = Node::create();
    Size size = pageSize();
    float foot = 0;
    if (page == FirstPage) {
        m_foot = LayoutReader::read("friend_event_foot.ccbi").root;
        m_foot->setPosition(listLeft, 10);
        m_foot->getChildByPath<MenuItem>({ footMenu, 1 })->setHandler([](Object*) { make<SocialHandler>()->replyAllRequest(); });
        node->addChild(m_foot);
        // With a foot 60 high, foot becomes 66: the list loses 66 in height and starts at 76.
        foot = m_foot->getContentSize().height + 6;
    }
    m_lists[page] = BuildScrollView::create({ size.width, size.height - foot }, {}, this, 6);
    m_lists[page]->setPosition(listLeft, 10 + foot);
    node->addChild(m_lists[page]);
    m_emptySigns[page] = addEmptySign(*node, emptyTexts[page], { getContentSize().width / 2, size.height / 2 });
    // The list and its sign must both be set by now, because flush uses the sign of each page
    // whose list is not null.
    flush();
    return node;
}

void FriendEventScene::flush()
{
    std::vector<Ref<FriendEvent>> changes = Global::player->getFriendChange();
    // Groups the changes by type and keeps their given order within a type. The vector is a copy,
    // so the player's own list is not reordered.
    std::ranges::stable_sort(changes, {}, [](const Ref<FriendEvent>& event) { return event->getType(); });
    const std::vector<Ref<FriendEvent>> shown[] = { requests(), std::move(changes) };
    m_shown = shown[0].size();
    for (std::size_t page = 0; page < std::size(shown); ++page)
        if (m_lists[page]) {
            m_lists[page]->reset(shown[page], this);
            m_emptySigns[page]->setVisible(shown[page].empty());
        }
    if (m_foot) // the foot's button helps with all requests but those against a boss
        m_foot->getChildByPath<MenuItem>({ footMenu, 1 })->setEnabled(std::ranges::any_of(shown[0], [](const Ref<FriendEvent>& request) {
            return request->getHelpType() != FriendEvent::helpWithBoss;
        }));
    showMark(FirstPage, m_shown > 0);
    // The list exists as soon as the page is built; from then on only untreated events keep the
    // mark on the second page.
    const bool hasLooked = m_lists[SecondPage] != nullptr;
    showMark(SecondPage, (!hasLooked && FriendNews::isUnseen()) || std::ranges::any_of(shown[1], [](const Ref<FriendEvent>& event) {
        return event->isUntreated();
    }));
}

Ref<Node> FriendEventScene::createInfoNode(Object* item)
{
    Ref<FriendEvent> event(as<FriendEvent>(item));
    auto row = PlayerRow::create(event->getHeadSid(), event->getFrameSid(), event->getName(), textOfEvent(*event));
    // The mask holds the flags in everything except Mail, so Mail is the one not left out.
    row->leaveOut(PlayerMessageInfoScene::everything & ~PlayerMessageInfoScene::Mail);
    addButtons(*row, event);
    return row;
}

void FriendEventScene::change(Object*, int code)
{
    if (code == FriendEvent::eventChanged || code == FriendEvent::eventAdded || code == LoginHandle::eventPlayerReplaced)
        flush();
}

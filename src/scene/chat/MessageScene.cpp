/*
 * Runs the chat screen: one list per channel, and a foot with input boxes that the three pages
 * share. The table of looks ties a page to its channel, its messages, its unread counter and its
 * texts, so most methods work on the page number alone. Changes reach the screen through change(),
 * which refills lists by flush() and then updates the badges by showUnread(). A sent text stays in
 * its box until an event confirms it. The screen is kept in the weak pointer shown, through which
 * a later open() finds it again.
 */
#include "scene/chat/MessageScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/IsPressed.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/chat/MessageHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/shop/ScreenPropHandles.h"
#include "kit/OneLine.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/Tabs.h"
#include "scene/chat/AllianceOffer.h"
#include "scene/chat/BlackListPane.h"
#include "scene/chat/MessageNodeCreater.h"
#include "scene/main/MainScene.h"
#include "ui/ListPlace.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<MessageScene> messageScene("MessageScene");

constexpr float gap = 6;
constexpr int longestText = 50;
constexpr int longestName = 100;

// Nodes of messageBorder.ccbi
enum Part { Ground = 1, Sign, Hint, TextPlace, TargetGround, TargetCaption, TargetPlace, FirstCount = 11 };
enum OfCount { CountGround = 1, Number }; // nodes of each of the three counts
constexpr float footHeight = 84;
constexpr float targetHeight = 62;

// A count of 0 or less hides the badge; 99 is shown as it is, 100 as "99+". The number is set
// before its width is measured, and the ground is never narrower than it is high: at height 30, a
// text 10 wide gives 30, a text 24 wide gives 40.
void showBadge(Node& badge, int count)
{
    constexpr int most = 99;
    badge.setVisible(count > 0);
    auto* number = badge.getChildByTag<Label>(Number);
    number->setString(count > most ? "99+" : std::to_string(count));
    Node* ground = badge.getChildByTag(CountGround);
    float height = ground->getContentSize().height;
    ground->setContentSize(std::max(height, number->getContentSize().width + 16), height);
}

} // namespace

// What differs between the three chats. The unread counter is reached through pointers to the
// player's getter and setter, so that one function can serve all pages.
struct MessageScene::Look {
    MessageKind::Channel channel;
    const MessagePort::Messages& (*messages)();
    int (Player::*unread)() const;
    void (Player::*setUnread)(int);
    int eventRead; // fired when the player has read the chat's lines; 0: no event
    const char* sign;
    Color3 color; // colour of the text that the player writes
    const char* hint;
    const char* emptyText;
};

// The order has to be that of the pages, since a page number is the index here, and that of the
// badges in the foot, which showUnread() counts through.
const MessageScene::Look MessageScene::looks[] = {
    { MessageKind::World, MessagePort::getWorldMessageArray, &Player::getWorldChatNum, &Player::setWorldChatNum, 0, "chat_scene_world.png",
        Global::globalGreen, "chat_write_world", "chat_no_world" },
    { MessageKind::Alliance, MessagePort::getAllianceMessageArray, &Player::getAllianceChatNum, &Player::setAllianceChatNum,
        MessagePort::eventAllianceRead, "chat_scene_alliance.png", Global::globalBlue, "chat_write_alliance", "chat_no_alliance" },
    { MessageKind::Whisper, MessagePort::getWhisperMessageArray, &Player::getChatSelfNum, &Player::setChatSelfNum,
        MessagePort::eventWhispersRead, "chat_scene_whisper.png", Global::globalPink, "chat_write_whisper", "chat_no_whisper" },
};

const MessageScene::Look& MessageScene::look() const { return looks[getPage()]; }

// Brings a running chat to the front instead of building a second one, and builds this object only
// if there is none or it is closing. A name that isn't empty then starts a whisper in whichever
// chat is shown.
void MessageScene::open(Object* name)
{
    Ref<MessageScene> chat = shown.lock();
    if (chat && chat->isRunning() && !chat->isClosing()) {
        // A chat that already lies at this height or above keeps its place.
        if (chat->getZOrder() < zOnTop())
            chat->setZOrder(zOnTop() + 1);
    } else if (init()) {
        chat = Ref<MessageScene>(this);
        shown = this;
        // close() and onExit() undo this hiding.
        slideIn(zOnTop(), [](Node*) { MainScene::hideMainScene(); });
    }
    if (std::string target = textOf(name); chat && !target.empty())
        chat->whisper(target);
}

// The boxes have to exist before the first show(), because showFoot() colours the text box and
// reads its text.
bool MessageScene::init()
{
    if (!PagedScreen::init("chat", { "chat_world", "chat_alliance", "chat_private" }))
        return false;
    m_foot = LayoutReader::read("messageBorder.ccbi", this).root;
    addChild(m_foot, 1);
    // A box fills its marker node and becomes its child, so hiding the marker in showFoot() hides
    // the box as well.
    auto addBox = [this](Part place, int characters) {
        Node* marker = m_foot->getChildByTag(place);
        Size size = marker->getContentSize();
        auto box = TextInputBox::create(
            static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::singleLine, nullptr, "Helvetica", 28, true, 4);
        box->setMaxNum(characters);
        box->setInputDelegate(this);
        marker->addChild(box);
        return box;
    };
    m_text = addBox(TextPlace, longestText);
    m_target = addBox(TargetPlace, longestName);
    m_target->setFontColor(Global::globalPink);
    show(FirstPage);
    return true;
}

// The main scene is shown again just once, before the screen begins to close; a second call finds
// isClosing() true.
void MessageScene::close()
{
    if (!isClosing())
        MainScene::showMainScene();
    PagedScreen::close();
}

void MessageScene::onExit()
{
    // Covers a screen that is removed without close(), which would otherwise leave the main scene
    // hidden.
    MainScene::showMainScene();
    PagedScreen::onExit();
}

// The three "choice" names belong to the tabs. The alliance's tab has a method of its own, as it
// may refuse to open the page.
MenuItem::Handler MessageScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "choiceBuilding", [this](Object*) { show(FirstPage); } }, { "choiceProduce", { this, &MessageScene::tapAlliance } },
            { "choiceProcess", [this](Object*) { show(ThirdPage); } }, { "sendMessage", { this, &MessageScene::sendMessage } },
            { "useBigHorn", { this, &MessageScene::useBigHorn } }, { "showBlackList", { this, &MessageScene::showBlackList } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void MessageScene::show(Page page)
{
    // Has to be read before choose(), since makePage() fills m_lists[page]. On the first visit the
    // list is new and goes to its end.
    const bool isNew = !m_lists[page]; // a list that the player comes back to stays where he has scrolled it
    choose(page);
    flush(page, isNew);
    showFoot();
    showUnread();
}

// A player without an alliance gets an offer instead of the page. The open page stays, so the
// tapped tab must not look chosen.
void MessageScene::tapAlliance()
{
    if (Alliance::own())
        return show(SecondPage);
    markTab(*as<MenuItem>(getTab(SecondPage)), false);
    AllianceOffer::create()->show(zOnTop());
}

// Closes the black list first, as it may cover the chat. The player's own name changes nothing
// further, since nobody can whisper to himself.
void MessageScene::whisper(const std::string& name)
{
    if (Ref<BlackListPane> pane = m_blackList.lock())
        pane->close();
    if (name == Global::player->getName())
        return;
    show(ThirdPage);
    m_target->fillIn(name);
}

// Fits the shared foot to the open page. The nodes for the receiver show up for whispers only,
// while the typed text is kept across pages.
void MessageScene::showFoot()
{
    bool isWhisper = getPage() == ThirdPage;
    for (Part part : { TargetGround, TargetCaption, TargetPlace })
        m_foot->getChildByTag(part)->setVisible(isWhisper);
    m_foot->getChildByTag<Sprite>(Sign)->setSpriteFrame(look().sign);
    m_text->setFontColor(look().color);
    m_text->setInputText(m_text->getInputText()); // draws the typed text in the new colour
    showHint();
}

// The hint lies where the player writes, so it is visible only while the text box is empty. It
// runs again at each change of the text.
void MessageScene::showHint()
{
    auto* hint = m_foot->getChildByTag<Label>(Hint);
    hint->setString(Global::translate(look().hint));
    hint->setVisible(m_text->getInputText().empty());
}

// Marks the lines of the open page as read, and shows on each tab how many aren't.
void MessageScene::showUnread()
{
    Player& player = *Global::player;
    // The open page's counter goes to 0 before the badges are drawn, so its own badge disappears
    // while the others keep their numbers.
    const Look& seen = look();
    (player.*seen.setUnread)(0);
    MessagePort::noteRead(seen.channel);
    if (seen.eventRead)
        fire(seen.eventRead);
    // The badges have the tags 11, 12 and 13, in the order of the looks.
    int badge = FirstCount;
    for (const Look& one : looks)
        showBadge(*m_foot->getChildByTag(badge++), (player.*one.unread)());
}

void MessageScene::clearText()
{
    m_text->clearInput();
    showHint();
}

// Builds an empty list; flush() fills it. The foot takes 84, or 84 + 62 = 146 for whispers. The
// added 12 and the two gaps of 6 cancel out, so a page 800 high leaves 716 or 654 for the list.
Ref<Node> MessageScene::makePage(Page page)
{
    float foot = footHeight + (page == ThirdPage ? targetHeight : 0);
    Size size { listWidth, pageSize().height + 12 - foot - 2 * gap };
    auto list = BuildScrollView::create(size, {}, this, static_cast<int>(gap));
    list->setPosition(listLeft, foot + gap);
    m_lists[page] = list;
    m_quiet[page] = addEmptySign(*list, looks[page].emptyText, { size.width / 2, size.height / 2 });
    return list;
}

Ref<Node> MessageScene::createInfoNode(Object* message)
{
    return MessageNodeCreater::createMessageNode(Ref<Message>(as<Message>(message)));
}

// Returns the key of the cell that shows the same line, or newCell if there is none.
int MessageScene::hasNode(Object* message, const Cells& cells)
{
    const auto& line = *as<Message>(message); // after a new login, another object stands for the same chat line
    auto found = std::ranges::find_if(cells, [&line](const auto& cell) { return as<Message>(cell.second)->isSame(line); });
    return found == cells.end() ? newCell : found->first;
}

// Shows the page's lines. A list that stood at its end stays there. While a finger presses a name in the list, nothing
// moves.
void MessageScene::flush(Page page, bool goesToEnd)
{
    // A page that hasn't been opened has no list yet; it gets its lines at its first show().
    if (!m_lists[page])
        return;
    ScrollView& view = *m_lists[page]->getScrollView();
    if (isPressed(view)) {
        // The "or" keeps an earlier wish: if the player's own line asked for the end and somebody
        // else's line follows, the list still goes there.
        m_waiting[page] |= goesToEnd;
        return scheduleOnce(&MessageScene::flushWaiting, 0);
    }
    // Has to be measured before reset() changes the length of the list. One point of tolerance:
    // with a greatest offset of 500, 499.2 counts as the end, 498 doesn't.
    goesToEnd |= view.getContentOffset().y >= view.getMaxContainerOffset().y - 1;
    m_lists[page]->reset(looks[page].messages(), this);
    // Remembered so that change() can tell, after a new login, whether the list belongs to another
    // alliance.
    if (page == SecondPage)
        m_allianceId = Alliance::ownId();
    if (goesToEnd)
        view.setContentOffset(view.getMaxContainerOffset());
    m_quiet[page]->setVisible(looks[page].messages().empty());
}

void MessageScene::flushWaiting()
{
    // The map is emptied before the loop, because flush() writes into m_waiting and schedules
    // another try if the finger is still down.
    for (auto [page, goesToEnd] : std::exchange(m_waiting, {}))
        flush(page, goesToEnd);
}

void MessageScene::flushAll()
{
    for (Page page : { FirstPage, SecondPage, ThirdPage })
        flush(page);
    showUnread();
}

// Looks through the open page's chat only, for a line of the player's own with exactly this text.
bool MessageScene::isSaid(const std::string& text) const
{
    return std::ranges::any_of(look().messages(), [&text](const Ref<Message>& line) { return line->isOwn() && line->content == text; });
}

// The player's own line takes its list to the end; a line of somebody else does so only if the
// list stood there already.
void MessageScene::take(const Message& message)
{
    for (Page page : { FirstPage, SecondPage, ThirdPage })
        if (looks[page].channel == message.kind().channel)
            flush(page, message.isOwn());
    showUnread();
}

// Drops what the player was writing for the alliance, or his next tap on "Send" would tell it to others.
void MessageScene::leaveAlliance()
{
    if (getPage() != SecondPage)
        return;
    m_text->closeKeyboard();
    clearText();
    // If the player belongs to another alliance by now, the page stays open for that one.
    if (!Alliance::own())
        show(FirstPage);
}

void MessageScene::change(Object* source, int code)
{
    switch (code) {
    case MessagePort::eventMessage:
        if (const auto* message = as<Message>(source))
            take(*message);
        return;
    case Alliance::eventLeft:
        leaveAlliance();
        return flushAll();
    case LoginHandle::eventPlayerReplaced:
        // With the same alliance as before, say 7 and 7, the text that is being written survives
        // the new login.
        if (m_allianceId != Alliance::ownId()) {
            leaveAlliance();
            flush(SecondPage);
        }
        return showUnread(); // the chat's lines come later, with eventLatest
    case Alliance::eventJoined:
        return flushAll();
    case MessagePort::eventLatest:
        // the server has posted the player's line, though the connection was lost before the answer
        if (isSaid(onOneLine(m_text->getInputText())))
            clearText();
        return flushAll();
    case MessageHandler::eventSaid:
        return clearText();
    case MessageHandler::eventMailInstead:
        return close();
    }
}

// Checks the waiting time, the receiver and the text in this order. A check that fails shows its
// message and leaves both boxes untouched.
void MessageScene::sendMessage()
{
    if (int left = MessageHandler::secondsLeft(); left > 0)
        return toast("time_limit_prompt", left);
    bool isWhisper = getPage() == ThirdPage;
    std::string target = isWhisper ? typedName(*m_target) : "";
    if (isWhisper && target.empty())
        return toast("whisper_message_prompt");
    if (target == Global::player->getName())
        return toast("message_scene_whiper_prompt");
    std::string text = m_text->getInputText();
    if (!hasTyped(*m_text))
        return toast("null_message_prompt");
    make<MessageHandler>()->sendMessage(look().channel, text, target); // the text stays in its box until the server has taken it
}

void MessageScene::useBigHorn()
{
    if (!HornUseHandle::isAllowed())
        return createDescribeInfo("player_limit_lv5_vip3");
    constexpr int bigHorn = 1;
    openScreen("UseHornLayer", make<Integer>(bigHorn).get());
}

void MessageScene::showBlackList()
{
    auto pane = BlackListPane::create();
    pane->show(zOnTop());
    // Held weakly, so that whisper() can close the pane if it is still there.
    m_blackList = pane.get();
}

/*
 * Shows one of four player lists below a row of tabs, with counts above the list and a
 * tab-specific foot below it. The table looks holds what differs by tab: the text for an empty
 * list, the buttons of a row and the foot. choose builds the foot and the list, and flush fills
 * the list from Global::player and updates the counts. Taps send requests through SocialHandler,
 * and its events reach change and changeO, which call flush again.
 */
#include "scene/social/SocialPage.h"

#include "client/ClientHelpers.h"
#include "common/FriendLimits.h"
#include "common/Prices.h"
#include "decor/GraySprite.h"
#include "decor/TypedName.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/social/SocialHandler.h"
#include "kit/Folded.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/social/GiveGiftScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRow.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float gap = 6;
constexpr int secondsToRefresh = 3;

// Nodes of social_head.ccbi
constexpr int headMenu = 2, allButton = 5, allCaption = 6, countLabel = 7;
enum OfNameEntry { NamePlace = 1, AddMenu }; // nodes of social_name.ccbi
enum OfRefresh { RefreshCaption = 1, RefreshMenu }; // nodes of social_commend.ccbi
enum OfDraws { DrawMenu = 2, PowerLeft = 6, DrawCaption = 11, TenDrawsCaption }; // nodes of PlayerInfoLucyDraw.ccbi
constexpr int chest = 1; // button in DrawMenu

// The limit itself is already too many: with a limit of 20, a count of 19 still allows one more
// and 20 doesn't.
bool canSend() { return Global::player->getInterActionCount() < Global::player->getInterActionLimitCount(); }
bool canTake() { return Global::player->getRecieveCount() < Global::player->getRecieveLimitCount(); }

void send(const FriendInfo& one)
{
    // The icon in a friend's row doesn't take the limit into account, so it is checked here and
    // the player is told why nothing is sent.
    if (canSend())
        make<SocialHandler>()->sendIntimacy(one);
    else
        queueToast("Intimate_5");
}

void addFriendButtons(PlayerRow& row, const Ref<FriendInfo>& one)
{
    // The last argument decides whether the icon can be used. sendToAll reads the same flag to see
    // whether there is still a friend to greet.
    row.addIcon(
        "friend_new_power.png", Global::translate("social_greet"), [one] { send(*one); }, one->getIsInteraction());
    row.addIcon("friend_gift.png", Global::translate("social_gift"), [one] { GiveGiftScene::ask(one->getName()); });
}

void addPowerButtons(PlayerRow& row, const Ref<FriendInfo>& one)
{
    row.addIcon(
        "friend_new_power.png", Global::translate("social_take"), [one] { make<SocialHandler>()->getIntimacy(*one); }, canTake());
}

void addCommendedButtons(PlayerRow& row, const Ref<FriendInfo>& one)
{
    // Players who have already been asked stay in the list, but their button is off.
    bool isAsked = AskedCommended::instance().FriCommendPlayerSids.contains(one->getPlayerId());
    row.addIcon(
        "ty_017.png", Global::translate("social_add"), [one] { make<SocialHandler>()->addToFriendList(one->getName()); }, !isAsked);
}

void addBlockedButtons(PlayerRow& row, const Ref<FriendInfo>& one)
{
    row.addButton("ty_54.png", Global::translate("social_unblock"), [name = one->getName()] { PlayerMessageInfoScene::unblock(name); });
}

} // namespace

// What differs from tab to tab. The entries of looks are picked by the value of Tab, so their
// order must be Friends, Blocked, Power, Commended, and a new tab needs an entry at its own place.
struct SocialPage::Look {
    const char* emptyText;
    void (*addButtons)(PlayerRow& row, const Ref<FriendInfo>& one);
    void (SocialPage::*showFoot)();
};

const SocialPage::Look SocialPage::looks[] = {
    { "social_friend_list_null", addFriendButtons, &SocialPage::showNameEntry },
    { "social_black_list_null", addBlockedButtons, &SocialPage::showNameEntry },
    { "social_power_list_null", addPowerButtons, &SocialPage::showDraws },
    { "social_frd_recommend_null", addCommendedButtons, &SocialPage::showRefresh },
};

const SocialPage::Look& SocialPage::look() const { return looks[m_tab]; }

bool SocialPage::isPowerWaiting() { return canTake() && !Global::player->getIntimacyArray().empty(); }

bool SocialPage::init(Size size, Tab tab)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_tabs = FourTabs::create({ "social_tab_friends", "social_tab_black", "social_tab_power", "social_tab_commend" },
        [this](int button) { choose(static_cast<Tab>(button)); });
    m_tabs->setPosition(0, size.height - m_tabs->getContentSize().height);
    addChild(m_tabs);
    m_head = LayoutReader::read("social_head.ccbi").root;
    m_head->setPosition(0, m_tabs->getPositionY() - m_head->getContentSize().height);
    addChild(m_head);
    // Comes last, because choose marks the tabs and measures the space for the list from the
    // position of m_head.
    choose(tab);
    return true;
}

void SocialPage::onEnter()
{
    GameScreen::onEnter();
    // The exchange clears the flag as it reads it, so coming back to the page doesn't ask for
    // recommended players again.
    if (std::exchange(m_isFirstVisit, false))
        make<SocialHandler>()->getFriendCommend();
}

void SocialPage::choose(Tab tab)
{
    m_tab = tab;
    m_tabs->mark(tab);
    // The foot comes before the list, because its height decides where the list starts. With a
    // foot 80 high and m_head at y 700, the list starts at 80 + 6 = 86 and is 700 - 86 = 614 high.
    showFoot();
    Size size = getContentSize();
    float bottom = m_foot->getContentSize().height + gap;
    float height = m_head->getPositionY() - bottom;
    if (m_list)
        m_list->removeFromParent();
    m_list = BuildScrollView::create({ size.width, height }, {}, this, 3);
    m_list->setPosition(0, bottom);
    addChild(m_list);
    flush();
}

std::vector<Ref<FriendInfo>> SocialPage::players() const
{
    Player& player = *Global::player;
    switch (m_tab) {
    case Friends:
        return player.getFriendList();
    case Power:
        // Once today's limit is reached, the list is empty even if greetings are waiting, and
        // flush then shows the text for the limit instead of the one for an empty list.
        return canTake() ? player.getIntimacyArray() : std::vector<Ref<FriendInfo>>();
    case Commended:
        return player.getFrdCommendList();
    case Blocked:
        break;
    }
    // Blocked leaves the switch to end here, so the function also returns a list for a value that
    // no case names.
    return player.getBlackList();
}

void SocialPage::flush()
{
    std::vector<Ref<FriendInfo>> shown = players();
    m_list->reset(shown, this);
    // The sign is made anew on each flush, because its text depends on the tab and on whether the
    // limit has been reached. It is centred on the list and hidden while there are rows.
    if (m_emptySign)
        m_emptySign->removeFromParent();
    const bool hasEnough = m_tab == Power && !canTake(); // the player can take no more greetings from friends today
    const Size size = m_list->getContentSize();
    m_emptySign = addEmptySign(
        *this, hasEnough ? "Intimate_10" : look().emptyText, m_list->getPosition() + Point { size.width / 2, size.height / 2 });
    m_emptySign->setVisible(shown.empty());
    showCounts();
}

Ref<Node> SocialPage::createInfoNode(Object* item)
{
    Ref<FriendInfo> one(as<FriendInfo>(item));
    auto row = PlayerRow::create(one->getHeadSid(), one->getFrameSid(), one->getName());
    row->setNameColor(m_tab == Blocked ? Global::globalRed : Global::globalGreen);
    look().addButtons(*row, one);
    return row;
}

// Shows what the player has sent and taken today, how full his lists are, and the button that sends to all friends or
// takes from all.
void SocialPage::showCounts()
{
    const Player& player = *Global::player;
    auto* count = m_head->getChildByTag<Label>(countLabel);
    auto* all = m_head->getChildByPath<MenuItem>({ headMenu, allButton });
    auto* caption = m_head->getChildByTag<Label>(allCaption);
    // Made for each tab but shown just for Friends and Blocked. Both are measured against the same
    // limit, mostFriends.
    std::string room
        = Global::translate(m_tab == Friends ? "social_friends_room" : "social_blocked_room", players().size(), FriendLimits::mostFriends);
    // Friends and Power share one button, so its caption, state and handler are set on each call.
    // The other two tabs leave them as they were, which does no harm because the button and its
    // caption are hidden there.
    switch (m_tab) {
    case Friends:
        count->setString(room + "   " + Global::translate("Intimate_1", player.getInterActionCount(), player.getInterActionLimitCount()));
        caption->setString(Global::translate("Intimate_2"));
        all->setEnabled(canSend());
        all->setHandler({ this, &SocialPage::sendToAll });
        break;
    case Power:
        count->setString(canTake() ? Global::translate("Intimate_6", player.getRecieveCount(), player.getRecieveLimitCount())
                                   : Global::translate("Intimate_10"));
        caption->setString(Global::translate("Intimate_7"));
        all->setEnabled(canTake());
        all->setHandler({ this, &SocialPage::takeAll });
        break;
    case Commended:
        count->setString(Global::translate("social_commend_info"));
        break;
    case Blocked:
        count->setString(room);
        break;
    }
    for (Node* node : { static_cast<Node*>(all), static_cast<Node*>(caption) })
        node->setVisible(m_tab == Friends || m_tab == Power);
    // The badge is updated whichever tab is open, so that waiting greetings show from the other
    // tabs too.
    m_tabs->showBadge(Power, isPowerWaiting());
    // Tags are numbered per layout, so a node with this number in another foot could be something
    // else. The check of the tab keeps the points out of it.
    if (auto* points = m_foot->getChildByTag<Label>(PowerLeft); points && m_tab == Power)
        points->setString(std::to_string(player.getIntimacy()));
}

// Puts below the list what the chosen tab needs there.
void SocialPage::showFoot()
{
    if (m_foot)
        m_foot->removeFromParent();
    // The entry field goes away with the old foot. Just showNameEntry sets it again, and changeO
    // relies on null to tell that there is no field.
    m_name = nullptr;
    (this->*look().showFoot)();
    addChild(m_foot);
}

// Serves both Friends and Blocked. The button leads to addPlayer, which decides by the open tab
// what happens with the name.
void SocialPage::showNameEntry()
{
    constexpr int longestName = 30;
    constexpr Color3 cursor { 52, 109, 245 };
    m_foot = LayoutReader::read("social_name.ccbi").root;
    Node* place = m_foot->getChildByTag(NamePlace);
    Size size = place->getContentSize();
    auto ground = NineSlice::createWithSpriteFrameName("orange_edit.png");
    m_name = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::singleLine, ground, "Helvetica", 28, true, 4);
    m_name->setMaxNum(longestName);
    m_name->setCursorColor(cursor);
    m_name->setFontColor(Global::globalGreen);
    place->addChild(m_name);
    m_foot->getChildByPath<MenuItem>({ AddMenu, 1 })->setHandler({ this, &SocialPage::addPlayer });
}

void SocialPage::showRefresh()
{
    m_foot = LayoutReader::read("social_commend.ccbi").root;
    m_foot->getChildByPath<MenuItem>({ RefreshMenu, 1 })->setHandler({ this, &SocialPage::changeCommend });
    keepFresh(m_foot, [this](Node& foot) {
        // After a request at second 100, the wait at 101 is 100 + 3 - 101 = 2, so the caption ends
        // in "(2 s)" and the button is off. At 103 the wait is 0 and the button is on again. While
        // m_commendedAt is 0, the result is far below zero, so there is no wait.
        int wait = m_commendedAt + secondsToRefresh - client::currentTimeSeconds();
        std::string text = Global::translate("changecommend");
        setLabel(foot, RefreshCaption, wait > 0 ? text + " (" + std::to_string(wait) + " s)" : text);
        foot.getChildByPath<MenuItem>({ RefreshMenu, 1 })->setEnabled(wait <= 0);
    });
}

void SocialPage::showDraws()
{
    // Passing this lets the layout find its button handlers by name in
    // onResolveCCBCCMenuItemSelector.
    m_foot = LayoutReader::read("PlayerInfoLucyDraw.ccbi", this).root;
    m_foot->getChildByPath<MenuItemSprite>({ DrawMenu, chest })->getSelectedImage()->setColor({ 120, 120, 120 });
    setLabel(*m_foot, DrawCaption, Global::translate("draw", 1));
    setLabel(*m_foot, TenDrawsCaption, Global::translate("draw", 10));
}

MenuItem::Handler SocialPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "openLucyDraw", [this](Object*) { drawPrizes(1); } }, { "openTenofLucyDraw", [this](Object*) { drawPrizes(10); } } });
}

void SocialPage::addPlayer()
{
    // typedName gives the name to use, and changeO reads the field in the same way when it
    // compares the answer with it.
    std::string name = typedName(*m_name);
    if (name.empty())
        return showDialog("social_input_player_name_prompt");
    if (m_tab == Friends)
        befriend(name);
    else
        block(name);
}

void SocialPage::befriend(const std::string& name)
{
    // What the player's own data can settle is answered here with a dialog, without a request to
    // the server.
    if (name == Global::player->getName())
        return showDialog("can_not_add_myself_friends_list");
    if (Global::player->checkFriendList(name))
        return showDialog("social_exist_friend");
    make<SocialHandler>()->addToFriendList(name);
}

void SocialPage::block(const std::string& name)
{
    if (name == Global::player->getName())
        return showDialog("can_not_add_myself_black_list");
    PlayerMessageInfoScene::block(name);
}

void SocialPage::sendToAll()
{
    // Without this check, a request would go out even when no friend is left to greet. The daily
    // limit isn't checked here, since showCounts turns the button off for that.
    if (std::ranges::none_of(Global::player->getFriendList(), [](const Ref<FriendInfo>& one) { return one->getIsInteraction(); }))
        return queueToast("Intimate_3");
    make<SocialHandler>()->sendAllIntimacy();
}

void SocialPage::takeAll()
{
    if (Global::player->getIntimacyArray().empty())
        return queueToast("Intimate_8");
    make<SocialHandler>()->getAllIntimacy();
}

// The button turns grey only a moment after the tap, so a second tap can still come.
void SocialPage::changeCommend()
{
    const int now = client::currentTimeSeconds();
    // Uses the same sum as the countdown in showRefresh, so a tap is accepted from the second in
    // which the button comes on: after 100, one at 102 is dropped and one at 103 passes.
    if (now < m_commendedAt + secondsToRefresh)
        return;
    // Besides starting the wait, a value other than 0 tells change that the player asked for this
    // himself and should hear the result.
    m_commendedAt = now;
    make<SocialHandler>()->getFriendCommend();
}

void SocialPage::drawPrizes(int count)
{
    // Ten draws cost ten times the price of one, without a discount. At a price of 5, for example,
    // he needs 50 points.
    if (Global::player->getIntimacy() < count * Prices::friendsPrize)
        return showDialog("Intimacy_not_enough");
    auto order = make<SocialHandler>();
    // Each count other than 1 is ordered as ten draws, so callers must pass 1 or 10 for the check
    // above to match the order.
    if (count == 1)
        order->drawAward();
    else
        order->tenofdrawAward();
}

void SocialPage::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced) { // after each login, even of the same player
        // Must be 0 before the request that follows, so that its answer fills the list without a
        // message. It also ends a running countdown.
        m_commendedAt = 0;
        make<SocialHandler>()->getFriendCommend();
    }
    if (code == SocialHandler::eventFriends || code == SocialHandler::eventCommended || code == LoginHandle::eventPlayerReplaced)
        flush();
    // The messages below are for a player who tapped the refresh button and still has that tab
    // open. Requests made by the page itself on the first visit or after a login stay silent.
    if (m_tab != Commended || !m_commendedAt)
        return;
    if (code == SocialHandler::eventCommended)
        toast("charge_dart_man_list_flush_success");
    if (code == SocialHandler::eventNobodyCommended)
        toast("changecommend_fail");
}

void SocialPage::changeO(Object*, int code, Object* object)
{
    // Takes the whole range of codes from eventAsked to eventUnblocked, both included, so the
    // order of these events in SocialHandler matters.
    if (code < SocialHandler::eventAsked || code > SocialHandler::eventUnblocked)
        return;
    // Clears the field just when it still holds the name that the event is about. A different name
    // typed in the meantime stays.
    if (m_name && folded(typedName(*m_name)) == folded(textOf(object)))
        m_name->clearInput();
    flush();
}

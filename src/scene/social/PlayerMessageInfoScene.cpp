/*
 * Shows another player's card with buttons for writing to him, befriending, blocking, reporting,
 * inviting or punishing him. `ask` fetches the card, and only its answer creates the popup; `init`
 * then keeps the card and the line, `arrange` chooses and places the buttons, and
 * `flushSocialButton` fits them to the lists of friends and blocked players. The buttons send
 * orders to handlers under the name in `m_card`. Events that come back through `change` and
 * `changeO` bring the buttons up to date or close the popup.
 */
#include "scene/social/PlayerMessageInfoScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/Asker.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/MemberInfo.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerHandler.h"
#include "game/settings/GMTools.h"
#include "game/social/SocialHandler.h"
#include "sample/role/Player.h"
#include "scene/social/InformScene.h"
#include "scene/social/PlayerCardView.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<PlayerMessageInfoScene> playerMessageInfoScene("PlayerMessageInfoScene");

// Nodes of player_info.ccbi
constexpr int frameTag = 1;
constexpr int menu = 2;
// The same number as `frameTag`, but this one is looked up inside `menu`, so the two don't clash.
constexpr int closeItem = 1;

// Tags of the buttons and of their captions
enum Item { MailItem = 11, WhisperItem, FriendItem, BlackListItem, ReportItem, InvitationItem, MuteItem, BanItem, BanDeviceItem };

// Each `item` is a tag used twice: inside `menu` for the button, and directly in the layout for
// its caption. Both have to be shown, hidden and moved together.
constexpr struct {
    Item item;
    int button; // flag by which callers of `ask` leave this button out; 0 if they can't
    const char* caption;
} buttons[] = {
    { MailItem, PlayerMessageInfoScene::Mail, "player_message_info_mail" },
    { WhisperItem, PlayerMessageInfoScene::Whisper, "player_message_info_whisper" },
    { FriendItem, PlayerMessageInfoScene::Friend, "social_add_friend" },
    { BlackListItem, PlayerMessageInfoScene::BlackList, "social_add_black_list" },
    { ReportItem, PlayerMessageInfoScene::Report, "player_message_info_inform" },
    { InvitationItem, 0, "player_message_info_invite" },
    { MuteItem, 0, "禁言" },
    { BanItem, 0, "封角色" },
    { BanDeviceItem, 0, "封设备" },
};

// The dialog hands its callback an Object that no caller here needs, so this drops it and lets
// `sure` go without parameters.
void confirm(const std::string& question, std::function<void()> sure)
{
    PromptDialogLayer::ask(question, "confirm", [sure = std::move(sure)](Object*) { sure(); });
}

} // namespace

void PlayerMessageInfoScene::ask(const std::string& name, int withoutButtons, const std::string& line)
{
    // The request outlives this call, so the callback holds copies of the flags and the line.
    // `asker` is made with the request and checked at the answer: if it is no longer there, no
    // popup appears.
    make<PlayerHandler>()->getPlayerInfo(name, [withoutButtons, line, asker = Asker()](const PlayerCard& card) {
        if (!asker.isThere())
            return;
        auto popup = make<PlayerMessageInfoScene>();
        if (popup->init(card, withoutButtons, line))
            popup->show(zOnTop());
    });
}

// Passes no line, so a card opened this way doesn't offer the report button.
void PlayerMessageInfoScene::open(Object* name) { ask(textOf(name)); }

bool PlayerMessageInfoScene::init(const PlayerCard& card, int withoutButtons, const std::string& line)
{
    if (!PopupScreen::init("player_info.ccbi"))
        return false;
    // Card and line have to be stored before `arrange`, because `isOffered` reads both.
    m_card = card;
    m_line = line;
    for (const auto& button : buttons)
        setText(button.item, Global::translate(button.caption));
    arrange(withoutButtons);
    // Has to come after the loop above, which gives the friend and black list buttons their
    // captions for adding, even if the player is already in a list.
    flushSocialButton();
    return true;
}

// The buttons stand three in a row, and the panel is as high as their rows need. `withoutButtons` has the flags of
// buttons to leave out.
void PlayerMessageInfoScene::arrange(int withoutButtons)
{
    constexpr int columns = 3;
    constexpr float columnWidth = 180, rowHeight = 74, margin = 20;
    std::vector<int> shown;
    for (const auto& [item, button, caption] : buttons) {
        // With `withoutButtons` 5 (Mail and Friend), 1 & 5 and 4 & 5 aren't zero and leave those
        // two out, while 2 & 5 is 0 and keeps Whisper. A `button` of 0 is never masked, so
        // invitation and the GM buttons depend on `isOffered` alone.
        bool isShown = !(button & withoutButtons) && isOffered(item);
        if (isShown)
            shown.push_back(item);
        part({ menu, item })->setVisible(isShown);
        setShown({ item }, isShown);
    }
    auto view = PlayerCardView::create(m_card, { PlayerCardView::Power, PlayerCardView::Alliance, PlayerCardView::Prosperity });
    // Rounds up: 4 buttons give (4 + 2) / 3 = 2 rows, and none give 2 / 3 = 0, which leaves just
    // the margin below the card.
    auto rows = static_cast<int>(shown.size() + columns - 1) / columns;
    float foot = rows ? margin + rowHeight * static_cast<float>(rows) : margin;
    float height = foot + view->getContentSize().height + margin;
    // Must be taken before the root gets its new height. Afterwards the difference would be 0, and
    // the close button would no longer move along with the top edge.
    float added = height - m_root->getContentSize().height;
    m_root->setContentSize(PlayerCardView::width, height);
    Node* frame = part({ frameTag });
    frame->setContentSize(frame->getContentSize().width, height);
    frame->setPositionY(height / 2);
    Node* closing = part({ menu, closeItem });
    closing->setPositionY(closing->getPositionY() + added);
    view->setPosition(0, foot);
    m_root->addChild(view);
    for (std::size_t i = 0; i < shown.size(); ++i) {
        auto row = static_cast<int>(i) / columns;
        // The last row can hold fewer than three buttons. With 5 shown, row 1 has min(5 - 3, 3) =
        // 2.
        int inRow = std::min(static_cast<int>(shown.size()) - row * columns, columns);
        // Counts columns from the middle of the row, so that a short row is centred too: three
        // buttons get -1, 0 and 1, two get -0.5 and 0.5, which is 90 to either side of the middle.
        float column = static_cast<float>(static_cast<int>(i) % columns) - static_cast<float>(inRow - 1) / 2;
        // Half the margin stays above the rows and half below. With two rows `foot` is 168, and
        // the rows are centred at 168 - 10 - 37 = 121 and at 47.
        Point place { PlayerCardView::width / 2 + column * columnWidth, foot - margin / 2 - rowHeight * (static_cast<float>(row) + 0.5f) };
        part({ menu, shown[i] })->setPosition(place);
        part({ shown[i] })->setPosition(place + Point { 0, 2 });
    }
}

// The player's own card has no buttons.
bool PlayerMessageInfoScene::isOffered(int item) const
{
    if (m_card.name == Global::player->getName())
        return false;
    // Reporting needs a line to report. An invitation needs a player without an alliance, and an
    // own alliance in which the player is more than an ordinary member; `own` can be null and is
    // tested first. The last three buttons are for GMs.
    switch (item) {
    case ReportItem:
        return !m_line.empty();
    case InvitationItem: {
        const Alliance* own = Alliance::own();
        return m_card.alliance.empty() && own && own->getOwnMilitaryRank() != MemberInfo::Ordinary;
    }
    case MuteItem:
    case BanItem:
    case BanDeviceItem:
        return Global::player->getGmState() > 0;
    default:
        return true;
    }
}

void PlayerMessageInfoScene::flushSocialButton()
{
    const Player& player = *Global::player;
    bool isBlocked = player.checkBlackList(m_card.name);
    setText(FriendItem, Global::translate(player.checkFriendList(m_card.name) ? "delete_palyerFriend" : "social_add_friend"));
    setText(BlackListItem, Global::translate(isBlocked ? "social_unblock" : "social_add_black_list"));
    // A blocked player can't be written to or befriended until he is unblocked. The black list
    // button isn't in this list, since it is the way to unblock him. Hidden buttons are set as
    // well, which doesn't show them.
    for (int item : { MailItem, WhisperItem, FriendItem })
        part<MenuItem>({ menu, item })->setEnabled(!isBlocked);
}

// The other player may have accepted an invitation or ended the friendship. A new login tells what has become of an order
// without an answer.
void PlayerMessageInfoScene::change(Object*, int code)
{
    if (code == SocialHandler::eventFriends || code == LoginHandle::eventPlayerReplaced)
        flushSocialButton();
}

void PlayerMessageInfoScene::changeO(Object* source, int code, Object* object)
{
    // Answers about other players' invitations are ignored. Without a Bool that is true, the toast
    // tells of a failure; the popup closes in both cases.
    if (code == AllianceHandler::eventInvited && textOf(source) == m_card.name) {
        const auto* isInvited = as<Bool>(object);
        const char* text = isInvited && isInvited->value ? "alliance_scene_invitation_tip" : "can_not_invitate_alliance";
        toast(text, m_card.name);
        close();
    }
    // Tests a range, so it relies on the order of the codes in SocialHandler: a code placed
    // between these two would refresh the buttons too.
    if (code >= SocialHandler::eventAsked && code <= SocialHandler::eventUnblocked)
        flushSocialButton();
}

MenuItem::Handler PlayerMessageInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    using Scene = PlayerMessageInfoScene;
    // The strings are the selector names that the layout asks for. The GM actions copy the name
    // into their callbacks, so that an answer to the question doesn't depend on this popup still
    // being there.
    return handlerNamed(name,
        { { "close", { this, &Scene::close } }, { "openEmail", { this, &Scene::openEmail } }, { "whisper", { this, &Scene::whisper } },
            { "addFriendList", { this, &Scene::addFriendList } }, { "addBlackList", { this, &Scene::changeBlackList } },
            { "inform", { this, &Scene::inform } }, { "invitationAlliance", { this, &Scene::invitationAlliance } },
            { "shutUp",
                [this](Object*) { confirm(Global::translate("confirm to shutup?"), [name = m_card.name] { GMTools::shutUp(name); }); } },
            { "ban", [this](Object*) { confirm(Global::translate("confirm to ban?"), [name = m_card.name] { GMTools::ban(name); }); } },
            { "banDevice", [this](Object*) {
                 confirm(Global::translate("confirm to banDevice?"), [name = m_card.name] { GMTools::banDevice(name); });
             } } });
}

void PlayerMessageInfoScene::openEmail()
{
    // The name is copied because the action belongs to the time after closing and mustn't read
    // `m_card` then.
    closeThen([name = m_card.name] { openScreen("WriteEmailBorder", make<String>(name).get()); });
}

void PlayerMessageInfoScene::whisper()
{
    closeThen([name = m_card.name] { openScreen("MessageScene", make<String>(name).get()); });
}

// One button for both directions: it offers to remove a friend and leaves everybody else to
// `befriend`.
void PlayerMessageInfoScene::addFriendList()
{
    const std::string& name = m_card.name;
    if (!Global::player->checkFriendList(name))
        return befriend(name);
    confirm(Global::translate("social_remove_friend_confirm", name), [name] { make<SocialHandler>()->removeFromFriendList(name); });
}

void PlayerMessageInfoScene::changeBlackList()
{
    if (Global::player->checkBlackList(m_card.name))
        unblock(m_card.name);
    else
        block(m_card.name);
}

void PlayerMessageInfoScene::befriend(const std::string& name)
{
    // `addFriendList` has already checked this, but other callers can come with any name, so a
    // friend gets a notice instead of a second request.
    if (Global::player->checkFriendList(name))
        return showDialog("social_exist_friend");
    confirm(Global::translate("social_add_friend_confirm", name), [name] { make<SocialHandler>()->addToFriendList(name); });
}

void PlayerMessageInfoScene::block(const std::string& name)
{
    if (Global::player->checkBlackList(name))
        return showDialog("social_exist_black");
    confirm(Global::translate("social_add_black_confirm", name), [name] { make<SocialHandler>()->addToBlackList(name); });
}

void PlayerMessageInfoScene::unblock(const std::string& name)
{
    confirm(Global::translate("social_remove_black_confirm", name), [name] { make<SocialHandler>()->removeFromBlackList(name); });
}

// The button is shown only if `m_line` has text, so InformScene gets a line to report.
void PlayerMessageInfoScene::inform() { InformScene::create(m_card.name, m_line)->show(zOnTop()); }

// Leaves the popup open. `changeO` closes it when `eventInvited` arrives for this name.
void PlayerMessageInfoScene::invitationAlliance() { make<AllianceHandler>()->setstates(m_card.name); }

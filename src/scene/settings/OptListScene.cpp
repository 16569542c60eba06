/*
 * Shows the options as a grid of buttons, built from a table that gives each button its caption,
 * picture, action and condition. init() builds the grid, and change() builds it again when the
 * account is bound or unlocked or a recording starts or stops, because the conditions depend on
 * these. Most actions just open another screen or hand over to a handler. Unlocking the account
 * takes a detour through the server: unlockAccount sends a request, and action() goes on from the
 * answer.
 */
#include "scene/settings/OptListScene.h"

#include "client/TcpConnectProducer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/Asker.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "extHelper/KamcordTools.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/AccountHandler.h"
#include "game/login/ChangeServerHandler.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/Shared.h"
#include "game/social/Invitation.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/login/ChangePasswordScene.h"
#include "scene/login/ChoiceBindTypeBorder.h"
#include "scene/login/RetrievePasswordScene.h"
#include "scene/settings/OptNoticeScene.h"
#include "scene/settings/VideoTimeNode.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of optList.ccbi and optButton.ccbi
constexpr int buttonPlace = 2;
constexpr int buttonItem = 1;
constexpr int buttonPicture = 2;
constexpr int buttonCaption = 3;

// The grid's width in buttons, used below both for the column (remainder) and for the row
// (quotient).
constexpr std::size_t columns = 2;

bool isGuest() { return LastLogin::get().isGuest(); }
bool isSocial() { return ::Shared::isSocial(LastLogin::get().account); }
// Neither a guest nor a social account has a password of its own here, so the buttons for changing
// the password and for unlocking or modifying the account stay hidden for both.
bool hasPassword() { return !isGuest() && !isSocial(); }
bool isUnlocked() { return Global::player->getIsUnlockAccount(); }
bool mayUnlock() { return hasPassword() && Global::player->getShowUnBind() && !isUnlocked(); }
// Differs from mayUnlock only in the last condition, so the two buttons never show together:
// unlocking makes way for modifying.
bool mayModify() { return hasPassword() && Global::player->getShowUnBind() && isUnlocked(); }
bool always() { return true; }
bool mayRecord() { return KamcordTools::canRecord() && !KamcordTools::isRecording(); }
// The counterpart of mayRecord. Where recording is impossible both are false and neither video
// button shows.
bool isRecording() { return KamcordTools::canRecord() && KamcordTools::isRecording(); }

} // namespace

// The order here is the order on the screen, row by row. The captions are keys for
// Global::translate. An action may serve several entries under different conditions, as
// bindAccount and video do.
const OptListScene::Button OptListScene::buttons[] {
    { "bindAccount", "opt_bind.png", &OptListScene::bindAccount, isGuest },
    { "changePassword", "opt_password.png", &OptListScene::changePassword, hasPassword },
    { "bind_role_cancel", "opt_leave.png", &OptListScene::fbLogout, isSocial },
    { "unlock_account", "opt_password.png", &OptListScene::unlockAccount, mayUnlock },
    { "modifyAccount", "opt_bind.png", &OptListScene::bindAccount, mayModify },
    { "changeAccount", "opt_account.png", &OptListScene::changeAccount, always },
    { "serverListOpt", "opt_servers.png", &OptListScene::serverList, always },
    { "gameSetting", "opt_game.png", &OptListScene::gameSetting, always },
    { "bind_role_notice_setting", "opt_notices.png", &OptListScene::noticeSetting, always },
    { "bind_role_purchase_setting", "opt_purchases.png", &OptListScene::purchaseSetting, always },
    { "choiceLanguage", "opt_language.png", &OptListScene::choiceLanguage, always },
    { "record_video", "opt_video.png", &OptListScene::video, mayRecord },
    { "recording", "opt_recording.png", &OptListScene::video, isRecording },
    { "optContactUs", "opt_help.png", &OptListScene::contactUs, always },
    { "clearAccount", "opt_clear.png", &OptListScene::clearAccount, always },
};

bool OptListScene::init()
{
    if (!FormScreen::init("optList.ccbi"))
        return false;
    // Needs the nodes that FormScreen::init has read, so it must come after it.
    changeItemState();
    Invitation::fetchLink();
    return true;
}

MenuItem::Handler OptListScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &OptListScene::close } }, { "smsInvit", [](Object*) { Invitation::sendSms(); } },
            { "mailInvit", [](Object*) { Invitation::sendMail(); } }, { "openShareMenu", [](Object*) { Invitation::openShareMenu(); } } });
}

// Shows the buttons that the player can use now.
void OptListScene::changeItemState()
{
    Node* place = root().getChildByTag(buttonPlace);
    // Clearing first lets this method run any number of times without doubling buttons.
    place->removeAllChildren();
    // Counts only the buttons that show, so a hidden one leaves no gap in the grid.
    std::size_t count = 0;
    for (const Button& button : buttons) {
        if (!button.isShown())
            continue;
        Ref<Node> node = LayoutReader::read("optButton.ccbi").root;
        // With buttons of 200 by 60 in a place 300 high, the fourth button (count 3) gets column 1
        // and row 1, thus x = 200 and y = 300 - 60 * 2 = 180. The + 1 is there because y grows
        // upwards and the first row must lie one button's height below the top.
        Size size = node->getContentSize();
        node->setPosition(size.width * static_cast<float>(count % columns),
            place->getContentSize().height - size.height * static_cast<float>(count / columns + 1));
        node->getChildByPath<MenuItem>({ buttonItem, 1 })->setHandler({ this, button.open });
        node->getChildByTag<Sprite>(buttonPicture)->setSpriteFrame(button.picture);
        setLabel(*node, buttonCaption, Global::translate(button.caption));
        place->addChild(node);
        ++count;
    }
}

void OptListScene::change(Object*, int code)
{
    if (code == AccountHandler::eventBound || code == AccountHandler::eventUnlocked || code == VideoTimeNode::eventStarted
        || code == VideoTimeNode::eventStopped)
        changeItemState();
    else if (code == ChoiceBindTypeBorder::eventByEmail)
        openScreen("OptBindAccountScene");
    else if (code == LoginHandle::eventPlayerReplaced)
        Invitation::fetchLink();
}

// With auth login the player first chooses how to bind, in a layer on top of the running scene.
// Without it the binding screen opens at once.
void OptListScene::bindAccount()
{
    if (Global::isAuthLogin)
        Director::instance().getRunningScene()->addChild(ChoiceBindTypeBorder::create(), ZOrder::dialogs);
    else
        openScreen("OptBindAccountScene");
}

void OptListScene::changePassword() { ChangePasswordScene::create()->show(ZOrder::pages); }

void OptListScene::fbLogout()
{
    ::Shared::clearAllAuth();
    // The stored account goes back to the default before the login scene returns, so that the
    // scene does not find the social account there.
    LastLogin::setAccount(client::Certify::DEFAULT_ID, {});
    LoginRoad::returnLoginScene();
}

// Only asks how long the player still has to wait. The answer arrives in action().
void OptListScene::unlockAccount() { access(ServerPort::player, command(PlayerRequest::GetUnlockWait)); }

void OptListScene::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // Any wait other than 0 ends here with a message that tells the time left. Only 0 leads on to
    // the next screen.
    if (int wait = event.reply()->readInt())
        return toast("Limit_unlock", str_kit::getTimeString(wait));
    // The answer comes some time after the request, and the player may have left this screen by
    // then.
    if (!isLeft(*this))
        createNode<RetrievePasswordScene>(true)->show(ZOrder::dialogs);
}

void OptListScene::changeAccount() { LoginRoad::returnLoginScene(); }

// Clears nothing by itself: sureClearAccount is handed to the prompt and runs from there.
void OptListScene::clearAccount()
{
    PromptDialogLayer::ask(Global::translate("clear_accout_prompt"), "confirm", { this, &OptListScene::sureClearAccount });
}

void OptListScene::sureClearAccount() { make<AccountHandler>()->clearAccount(); }

void OptListScene::serverList() { openScreen("ServerList", &ChangeServerHandler::instance()); }

void OptListScene::gameSetting() { OptSettingScene::create()->show(ZOrder::pages); }

void OptListScene::noticeSetting() { OptNoticeScene::create()->show(ZOrder::pages); }

void OptListScene::purchaseSetting() { OptPurchaseScene::create()->show(ZOrder::pages); }

void OptListScene::choiceLanguage() { openScreen("ChoiceLanguageBorder"); }

// Serves both video buttons and goes by the recorder's state at the time of the press, not by
// which button was pressed. The buttons change places once VideoTimeNode's event reaches change().
void OptListScene::video()
{
    if (KamcordTools::isRecording())
        VideoTimeNode::stopRecord();
    else
        VideoTimeNode::startRecord();
}

void OptListScene::contactUs() { Global::sendBugReport(); }

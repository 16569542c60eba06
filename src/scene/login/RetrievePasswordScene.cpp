/*
 * Runs a form of two pages that sets a forgotten password anew or unlocks an account, depending on
 * the flag given to init(). For a password, send() asks for a mailed code, the answer Mailed turns
 * to the second page, and sure() sends the account still held by the first page along with the new
 * password and the code. Unlocking stays on the first page, where one button mails the code and
 * send() hands in the typed one. Answers come back through change() and changeI(). lastSendTime is
 * static, so the pause between two codes outlasts the screen.
 */
#include "scene/login/RetrievePasswordScene.h"

#include "client/ClientHelpers.h"
#include "common/AccountRules.h"
#include "decor/TypedName.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/AccountHandler.h"
#include "game/login/LastLogin.h"

using namespace engine;

namespace {

// Nodes of retrievePasswordScene.ccbi
constexpr int title = 1;
constexpr int firstPage = 2; // node of the page that asks for the account
constexpr int secondPage = 3; // node of the page that asks for the new password
enum OfFirstPage { BoxCaption = 1, Instructions, FirstBox = 4, Account = 11, Server, LeftCaption = 101, RightCaption };
enum OfSecondPage { PasswordBox = 4, RepeatedBox, CodeBox };
constexpr int buttons = 100;
constexpr int sendButton = 2;
constexpr int countdown = 1000;

constexpr std::size_t codeLength = 6;
constexpr int mostTriesLeft = 4; // after the first wrong code

void tell(const char* title, const std::string& text) { PromptDialogLayer::create(Global::translate(title), text)->show(); }

} // namespace

bool RetrievePasswordScene::init(bool isUnlocking)
{
    if (!FormScreen::init("retrievePasswordScene.ccbi"))
        return false;
    m_isUnlocking = isUnlocking;
    LoginTarget last = LastLogin::get();
    setText({ title }, Global::translate(isUnlocking ? "unlock_account" : "retrieveTTF"));
    setText({ firstPage, BoxCaption }, Global::translate(isUnlocking ? "input_security_code" : "input_email"));
    setText({ firstPage, Instructions }, Global::translate(isUnlocking ? "unlock_instructions" : "retrieve_instructions"));
    setText({ firstPage, Account }, isUnlocking ? Global::translate("account_name", last.account) : "");
    setText({ firstPage, Server }, isUnlocking ? Global::translate("server_name", last.server.name) : "");
    setText({ firstPage, LeftCaption }, Global::translate(isUnlocking ? "write_email_send" : "cancel"));
    setText({ firstPage, RightCaption }, Global::translate(isUnlocking ? "next_step" : "write_email_send"));
    m_first = addBox({ firstPage, FirstBox }, 50, false);
    m_password = addBox({ secondPage, PasswordBox }, 50, true);
    m_repeated = addBox({ secondPage, RepeatedBox }, 50, true);
    m_code = addBox({ secondPage, CodeBox }, static_cast<int>(codeLength), false);
    for (const Ref<TextInputBox>& box : { m_first, m_password, m_repeated, m_code })
        box->setIsSwallowTouch(true); // otherwise the boxes of the login's panel, which lies below, would hear the tap, too
    showPage(firstPage);
    // Picks up a pause that still runs from an earlier visit, as lastSendTime outlives the screen.
    startWait();
    return true;
}

MenuItem::Handler RetrievePasswordScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "closed", { this, &RetrievePasswordScene::close } }, { "send", { this, &RetrievePasswordScene::send } },
            { "sure", { this, &RetrievePasswordScene::sure } }, { "cancel", [this](Object*) { showPage(firstPage); } },
            { "close", { this, &RetrievePasswordScene::keyBackSingleClicked } } });
}

// The back key does the same as the left button of the first page.
void RetrievePasswordScene::keyBackSingleClicked()
{
    if (m_isUnlocking)
        mailUnlockCode();
    else
        close();
}

void RetrievePasswordScene::showPage(int page)
{
    setShown({ firstPage }, page == firstPage);
    setShown({ secondPage }, page == secondPage);
    // Only the way back to the first page clears the boxes. Clearing on the way to the second
    // would lose the address, which sure() reads from m_first.
    if (page == firstPage)
        clearInputBox();
}

void RetrievePasswordScene::clearInputBox()
{
    m_first->clearInput();
    m_code->clearInput();
}

void RetrievePasswordScene::startWait()
{
    // Called directly as well, so that the button and the text are right before the timer first
    // fires.
    showWait();
    schedule(&RetrievePasswordScene::showWait, 1);
}

// No code was mailed, so the player may try again at once.
void RetrievePasswordScene::endWait()
{
    // Without this the next tick would work out the same pause from lastSendTime, which stays as
    // it is, and disable the button again.
    unschedule(&RetrievePasswordScene::showWait);
    setShown({ firstPage, countdown }, false);
    root().getChildByPath<MenuItem>({ firstPage, buttons, sendButton })->setEnabled(true);
}

void RetrievePasswordScene::showWait()
{
    // If the pause were 60 seconds and the code was asked for 20 seconds ago, 40 would be left.
    // The initial lastSendTime of 0 lies so far back that nothing is left.
    int left = lastSendTime + AccountRules::secondsBetweenCodes - client::currentTimeSeconds();
    // While unlocking, the send button hands in a code instead of asking for one, so it isn't held
    // back; mailUnlockCode() keeps the pause there.
    bool waits = left > 0 && !m_isUnlocking;
    setShown({ firstPage, countdown }, waits);
    if (waits)
        setText({ firstPage, countdown }, Global::translate("next_send_time", left));
    root().getChildByPath<MenuItem>({ firstPage, buttons, sendButton })->setEnabled(!waits);
}

void RetrievePasswordScene::send()
{
    std::string text = typedName(*m_first);
    if (m_isUnlocking) {
        // A code of the wrong length is turned down here, without a request.
        if (text.size() == codeLength)
            make<AccountHandler>()->unlock(text);
        else
            tell("wrong", Global::translate("wrong_captcha"));
        return;
    }
    if (!checkAddress(text, "acount_not_exist", "wrong"))
        return;
    // Must be set before startWait(), which works out the countdown from it. The pause thus starts
    // with the request, not with the answer; endWait() lifts it if the request fails.
    lastSendTime = client::currentTimeSeconds();
    startWait();
    make<AccountHandler>()->mailCode(text);
}

void RetrievePasswordScene::sure()
{
    std::string password = m_password->getInputText();
    // The account comes from the box on the hidden first page, so the player needn't type it
    // again.
    if (checkPassword(password, m_repeated->getInputText(), "wrongPasswordLength"))
        make<AccountHandler>()->setPassword(typedName(*m_first), password, typedName(*m_code));
}

void RetrievePasswordScene::mailUnlockCode()
{
    // Here the time is noted only when eventUnlockCodeMailed arrives, so a request that fails
    // costs the player no pause.
    int left = lastSendTime + AccountRules::secondsBetweenCodes - client::currentTimeSeconds();
    if (left > 0)
        toast("time_limit_energy", left);
    else
        make<AccountHandler>()->mailUnlockCode();
}

void RetrievePasswordScene::change(Object*, int code)
{
    if (code == AccountHandler::eventUnlockCodeMailed) {
        lastSendTime = client::currentTimeSeconds();
        toast("have_security_code");
    } else if (code == AccountHandler::eventUnlocked) {
        toast("have_unlocked");
        // The second page appears only after a code was mailed, so a failure there leaves the
        // countdown alone.
        close();
    } else if (code == AccountHandler::eventFailed && root().getChildByTag(firstPage)->isVisible()) {
        endWait();
    }
}

void RetrievePasswordScene::changeI(Object*, int code, int answer)
{
    if (code == AccountHandler::eventCodeMailed)
        tellMailAnswer(answer);
    else if (code == AccountHandler::eventPasswordSet)
        tellPasswordAnswer(answer);
}

void RetrievePasswordScene::tellMailAnswer(int answer)
{
    switch (answer) {
    case AccountHandler::Mailed:
        showPage(secondPage);
        return tell("dialog_title_prompt", Global::translate("send_email_ok"));
    case AccountHandler::UnknownAccount:
        clearInputBox();
        return tell("wrong", Global::translate("acount_not_exist"));
    case AccountHandler::NotToday:
        clearInputBox();
        return tell("dialog_title_prompt", Global::translate("retrieve_next_day"));
    }
}

void RetrievePasswordScene::tellPasswordAnswer(int answer)
{
    if (answer == AccountHandler::Set) {
        tell("dialog_title_prompt", Global::translate("changePasswordSuccess"));
        return close();
    }
    // Going back to the first page also empties the address and the code, so the player starts
    // over with a new mail.
    if (answer == AccountHandler::AskAgain) {
        tell("wrong", Global::translate("input_captcha_again"));
        return showPage(firstPage);
    }
    // Here the answer itself is the number of tries left: 3 puts a 3 into the second line of the
    // dialog. Numbers outside 1 to 4 show nothing.
    if (answer > 0 && answer <= mostTriesLeft)
        tell("wrong", Global::translate("wrong_captcha") + "#n" + Global::translate("input_count", answer));
}

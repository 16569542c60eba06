/*
 * Builds one text and hands it to text messages, mail or the share menu. The link in it is kept in
 * INVIT_URL for all later texts, so it is asked for only while that is empty. Until the reply
 * comes, the texts are built with an empty link.
 */
#include "game/social/Invitation.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "extHelper/exthelper.h"
#include "game/core/Command.h"
#include "game/core/DataAccessCallBack_.h"
#include "game/core/Global.h"
#include "game/core/MailSender.h"
#include "game/core/ShareKit.h"
#include "game/core/SmsSender.h"
#include "game/login/LastLogin.h"
#include "game/login/Shared.h"
#include "sample/role/Player.h"

using namespace engine;

// Without a reply the link stays empty, so the next fetchLink() asks again.
class Invitation::LinkRequest : public Object, public DataAccessCallBack_ {
public:
    void send() { askQuietly(ServerPort::player, command(PlayerRequest::GetInvitationLink)); }
    void action(client::ActionEvent& event) override
    {
        if (event.reply())
            INVIT_URL = event.reply()->readUtf();
    }
};

std::string Invitation::text()
{
    return Global::translate(
        "sharedText", exthelper::getAppName(), LastLogin::get().server.name, INVIT_URL, std::to_string(Global::player->getId()));
}

void Invitation::fetchLink()
{
    if (INVIT_URL.empty() && Global::isConnected()) // else the screens ask after the next login
        make<LinkRequest>()->send();
}

void Invitation::sendSms()
{
    if (!SmsSender::sendSms(text()))
        ShareKit::copyForPlayer(text());
}

void Invitation::sendMail()
{
    if (!MailSender::sendMail("", Global::translate("mailInvitSubject"), text(), "2dcode.png"))
        ShareKit::copyForPlayer(text());
}

void Invitation::openShareMenu()
{
    // The callback captures nothing, so it doesn't matter whether the content still exists when it
    // runs.
    ShareKit::showShareMenu(*createShareContent(),
        [](int state, int, Dictionary*, Dictionary* error) { ::Shared::instance()->shareResultHandler(state, error); });
}

Ref<Dictionary> Invitation::createShareContent()
{
    constexpr int textShare = 2;
    auto content = make<Dictionary>();
    content->set("content", text());
    content->set("type", make<Integer>(textShare));
    return content;
}

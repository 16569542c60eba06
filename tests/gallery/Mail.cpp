#include "gallery/GamePage.h"

#include "game/core/Openable.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "scene/mail/EmailScene.h"

using namespace engine;

namespace {

Page mailbox("Mail box", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(EmailScene::create()); }); });

Page board("Mail on the board", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("BulletinScene"); }); });

Page compose("Mail to write", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto name = make<String>("Barnaby");
        openScreen("WriteEmailBorder", name.get());
    });
});

Page rewards("Mail with rewards", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        make<EmailHandler>()->getEmail(EmailHandler::System, 0);
        addButton(page, "Open", { 320, 480 }, [] { openScreen("ReadEmailBorder", EmailPort::systemEmailArray.front().get()); });
    });
});

} // namespace

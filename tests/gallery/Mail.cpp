/*
 * Registers pages that show the mail box, the board, the form for writing and single mails. Two of
 * the mails are built as bytes in a Block and parsed by Email::bytesReadEmail, so the pages
 * exercise the same reader as mail in the server's format. The finished mail is then handed to the
 * reading screen.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/core/Openable.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "scene/mail/EmailScene.h"
#include "stage/Block.h"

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
        // Must come before the button is of use: the click takes the last mail of
        // systemEmailArray, and back() needs an array that isn't empty.
        make<EmailHandler>()->getEmail(EmailHandler::System, 0);
        addButton(page, "Open", { 320, 480 }, [] { openScreen("ReadEmailBorder", EmailPort::systemEmailArray.back().get()); });
    });
});

Page manyRewards("Mail with many rewards", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        Block block;
        // The writes have no field names, so their order and widths alone must fit what
        // bytesReadEmail expects; a field added or left out shifts all that follow.
        block.b(Email::SystemMail2).i(7, client::currentTimeSeconds()).t("What the Leviathan left behind").t("Headquarters").t("Anna").b(1);
        // The closing 6 matches the six pairs of kind and amount appended by the loop, so change
        // both together. Kind 7, for example, gets an amount of 7000.
        block.t("It is gone, and these were still waiting for you.").i(0).b(0, 6);
        for (int kind : { 1, 2, 3, 4, 5, 7 })
            block.b(kind).l(1000 * kind);
        Ref<Email> mail = Email::bytesReadEmail(&block.buffer, false);
        openScreen("ReadEmailBorder", mail.get());
    });
});

Page war("Mail that declares war", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        Block block; // the mail as the server sends it
        block.b(Email::WarDeclaration).i(7, client::currentTimeSeconds()).t("A declaration of war").t("The Lanterns").t("Anna").b(1);
        block.t("The Lanterns want to meet your alliance at sea. You have an hour to answer.").i(0, 3000).b(0);
        Ref<Email> mail = Email::bytesReadEmail(&block.buffer, false);
        openScreen("ReadEmailBorder", mail.get());
    });
});

} // namespace

/*
 * Registers pages for the chat, its horns and the banner. Messages go into MessagePort and blocked
 * players into the player's list, in both cases before the chat screen opens. The banner page
 * works the other way round: its node is there first, and buttons then change the global
 * hornMsgData.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/chat/HornData.h"
#include "game/chat/MessagePort.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/fleet/ShipBonuses.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"
#include "scene/chat/HornShowNode.h"

using namespace engine;

namespace {

// Target and level have defaults, so that most rows can leave them out. The pointers are not
// owned: the texts must outlive the row.
struct Line {
    int type;
    const char* source;
    std::string content;
    const char* target = "";
    int level = 0;
};

// Adds fifteen messages of different types, including some from the player himself, and then one
// with a ship.
void addLines()
{
    constexpr int battleship = 10001;
    // A named copy, because rows below keep pointers into it through c_str().
    const std::string own = Global::player->getName();
    const Line lines[]
        = { { 8, "", "The harbour master wishes all commanders a quiet watch." }, { 1, "Commodore Reed", "Ahoy! Who sails north today?" },
              { 1, own.c_str(), "I do. Bring biscuits, and somebody who can read a chart without turning it." }, { 9, "Hugo Ashdown", "7" },
              { 13, "TidyOtter", "40111", "", 12 }, { 64, "Commodore Reed", "Battle report: attack on Silver Cay" },
              { 17, "", std::string("[@#$]TidyOtter[@#$] has sunk the sea serpent. [@#$]Hugo Ashdown[@#$] held the lamp.") },
              { 27, "Hugo Ashdown", "Thanks to all who came to my rescue last night!" }, { 31, "Ada42", "To the lighthouse keeper: yes!" },
              { 32, "Ada42", "Fireworks at midnight." }, { 33, "Ada42", "Happy birthday, Bosun!" },
              { 2, "Ada42", "Donations, please. The parrot is hungry." }, { 2, own.c_str(), "On my way." },
              { 4, "Ada42", "Psst. Their fleet is out.", "" }, { 4, own.c_str(), "Then let's go fishing.", "Ada42" } };
    int time = client::currentRectifiedTimeSeconds();
    for (const Line& line : lines) {
        auto message = make<Message>();
        message->type = line.type;
        // Each message is a second later than the one before, which keeps their order clear. The
        // first is at now + 1, the ship's at now + 16.
        message->time = ++time;
        message->source = line.source;
        message->target = line.target;
        message->content = line.content;
        message->level = line.level;
        MessagePort::addMessage(message, true);
    }
    // Built by hand because Line has no field for shipText.
    auto ship = make<Message>();
    ship->type = 18;
    ship->time = ++time;
    ship->source = "Ada42";
    ship->shipText = getStringOfShipAttr(battleship);
    ship->content = "My ships";
    MessagePort::addMessage(ship, true);
}

// Passes a String even if no name is given, so the screen doesn't get a null argument.
void openChat(const char* name = "")
{
    auto target = make<String>(name);
    openScreen("MessageScene", target.get());
}

Page chat("Chat", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        addLines();
        openChat();
    });
});

Page whispers("Chat of two", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        addLines();
        openChat("Commodore Reed");
    });
});

Page blocked("Chat with blocked players", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        // Only the black list is filled here; addLines is not called, so this page adds no
        // messages.
        Global::player->getBlackList().push_back(make<FriendInfo>(0, "Loud Larry", 50003, 51001, false, false));
        openChat();
    });
});

Page composer("Chat through a horn", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto kind = make<Integer>(3);
        openScreen("UseHornLayer", kind.get());
    });
});

Page banner("Chat on a banner", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        addSea(page);
        page.addChild(HornShowNode::create());
        const char* texts[] = { "Thanks to all who came to my rescue last night!", "To the lighthouse keeper: yes!", "Fireworks!",
            "Happy birthday, Bosun!" };
        // The buttons stand at heights 280 to 520. Each captures its text as its own pointer,
        // since the array is gone by the time a button is pressed, while the literals remain.
        for (int kind = 1; kind <= 4; ++kind)
            addButton(page, "Horn " + std::to_string(kind), { 320, 200.f + 80 * static_cast<float>(kind) }, [kind, text = texts[kind - 1]] {
                // Only replaces the global; nothing here tells the banner, so it must notice the
                // change by itself.
                hornMsgData = HornData { "Hugo Ashdown", text, kind };
            });
    });
});

} // namespace

/*
 * Builds a popup with a commander's name, level, power, head and ships, and a challenge button if
 * the caller gives a callback. init stores the callback, and a tap on the button reaches it
 * through go, where its answer decides whether the popup closes.
 */
#include "scene/crossserver/ServerWarEnemy.h"

#include "decor/BalancedLines.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {
enum Part { Buttons = 1, Ships, Head, Name, Level, Power, Title = 20 }; // nodes of ServerWarEnrmy_bord.ccbi
constexpr int challengeButton = 2;
} // namespace

bool ServerWarEnemy::init(const std::string& title, const Commander& commander, const Challenge& challenge)
{
    constexpr float roomForName = 400, margin = 20;
    if (!PopupScreen::init("ServerWarEnrmy_bord.ccbi"))
        return false;
    m_challenge = challenge;
    setText(Title, title);
    setText(Name, commander.name);
    fit(*part<Label>({ Name }), roomForName);
    setText(Level, Global::translate("alliance_info_level", commander.level));
    setText(Power, Global::translate("alliance_Vertify_tip6") + commander.power);
    auto head = Player::createRoleHeadNode(commander.headSid, commander.frameSid, { 100, 100 });
    // The Head node of the layout just lends its position to the new head.
    head->setPosition(part({ Head })->getPosition());
    m_root->addChild(head);

    Node* ships = part({ Ships });
    Size size = ships->getContentSize();
    if (!challenge) { // the ships also take the room of the missing button
        // The height must be changed before the position it is derived from. With the ships at
        // 100, they gain 100 - 20 = 80 in height and move down by as much.
        size.height += ships->getPositionY() - margin;
        ships->setPositionY(margin);
    }
    ships->addChild(playerFleetShowNode::create(commander.fleets, commander.officers, size));
    // Hiding the button also keeps go from calling an empty std::function, which would throw.
    part({ Buttons, challengeButton })->setVisible(static_cast<bool>(challenge));
    return true;
}

void ServerWarEnemy::go()
{
    // A further tap while the popup is closing must not start the challenge again.
    if (!isClosing() && m_challenge())
        close();
}

MenuItem::Handler ServerWarEnemy::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", [this](Object*) { close(); } }, { "go", [this](Object*) { go(); } } });
}

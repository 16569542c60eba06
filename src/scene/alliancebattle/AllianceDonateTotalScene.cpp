/*
 * Asks the server what one member has given and shows the answer as cells in three columns. init
 * only sets the title and sends the request; the list is built later, when action gets the reply,
 * and createInfoNode then turns each Troop into a cell.
 */
#include "scene/alliancebattle/AllianceDonateTotalScene.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/core/Command.h"
#include "scene/Unanswered.h"
#include "scene/fleet/ShipChooser.h"

using namespace engine;

namespace {

enum Part { Member = 2, Ships, NoShips }; // nodes of allianceFight_donateTotal.ccbi
constexpr int columns = 3;

} // namespace

bool AllianceDonateTotalScene::init(const std::string& member)
{
    if (!PopupScreen::init("allianceFight_donateTotal.ccbi"))
        return false;
    setText(Member, Global::translate("alliance_donate_total_xx", member, member));
    sendDonateTotalSigal(member);
    return true;
}

void AllianceDonateTotalScene::sendDonateTotalSigal(const std::string& member)
{
    access(ServerPort::allianceBattle, command(AllianceBattleRequest::GetGiven).text(member));
}

void AllianceDonateTotalScene::action(client::ActionEvent& event)
{
    // Without a reply there is nothing to read, so the list below is never built.
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return closeUnanswered(*this, event);
    ListItems ships;
    for (int i = reply->limitCount(reply->readUnsignedByte()); i > 0; --i) {
        // Each entry is an unsigned short followed by an int. The sid is read in a statement of
        // its own because C++ doesn't fix the order in which arguments of one call are evaluated.
        int sid = reply->readUnsignedShort();
        ships.push_back(make<Troop>(sid, reply->readInt()));
    }
    setShown({ NoShips }, ships.empty());
    Node* place = part({ Ships });
    place->addChild(BuildScrollView::create(true, columns, place->getContentSize(), ships, this, 10));
}

void AllianceDonateTotalScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        close();
}

Ref<Node> AllianceDonateTotalScene::createInfoNode(Object* ships) { return ShipChooser::makeCell(*as<Troop>(ships)); }

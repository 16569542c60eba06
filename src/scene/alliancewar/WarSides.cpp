/*
 * Shows the two alliances of a war next to each other and opens the team of either one. show reads
 * the war manager and hands fill one Side for each alliance, and it runs again when the manager
 * reports a change. The two buttons send a request through askForTeam; the reply arrives in
 * action, which reads the fighters and shows them in a panel of their own.
 */
#include "scene/alliancewar/WarSides.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "dialogs/Asker.h"
#include "dialogs/OnTop.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/alliancewar/Player_AllianceWar.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "scene/alliancewar/NewAllianceWarMemberShow.h"

using namespace engine;

namespace {

enum Part { Own = 1, Enemy }; // nodes of alliance_war_sides.ccbi
enum SidePart { Name = 1, Enrolled, Remaining, Power, Server };
constexpr int banner = 9999;

NewAllianceWarManager& war() { return NewAllianceWarManager::getInstance(); }

} // namespace

struct WarSides::Side {
    std::string name;
    std::string server;
    std::string enrolled;
    std::string remaining;
    std::string power;
};

bool WarSides::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("alliance_war_sides.ccbi", this).root;
    addChild(m_root);
    show();
    return true;
}

// Looks each label up under the side's tag, so both halves of the layout need the same five parts.
// Name and server may take 280, while the other three have only 172 because the banner stands
// beside them.
void WarSides::fill(int tag, const Side& side)
{
    constexpr float roomForName = 280, roomBesideBanner = 172;
    auto set = [this, tag](SidePart part, const std::string& text, float room) {
        auto* label = m_root->getChildByPath<Label>({ tag, part });
        label->setString(text);
        fit(*label, room);
    };
    set(Name, side.name, roomForName);
    set(Server, Global::translate("new2AllianceWarText_21") + side.server, roomForName);
    set(Enrolled, Global::translate("new2AllianceWarText_5") + side.enrolled, roomBesideBanner);
    set(Remaining, Global::translate("new2AllianceWarText_9") + side.remaining, roomBesideBanner);
    set(Power, Global::translate("new2AllianceWarText_10") + side.power, roomBesideBanner);
}

void WarSides::show()
{
    const Alliance* alliance = Alliance::own();
    if (!alliance) // the player has just lost his alliance, and the screen is closing
        return;
    const NewAllianceWarManager& war = ::war();
    fill(Own,
        { alliance->getName(), war.getMyServerName(), std::to_string(war.getEnrollPlayerNum()), std::to_string(war.getRemainingPlayerNum()),
            str_kit::getNumString(war.getAlliancePower()) });
    const enemyAlliance& enemy = war.theEnemyAlliance;
    // There is no opponent to describe during the matching, so the enemy's side gets fixed texts.
    // The values follow the order of Side's fields: name, server, enrolled, remaining and power.
    if (war.getNewAllianceWarStage() == NewAllianceWarManager::Matching) {
        std::string who = Global::translate("newAllianceWarRobotText_1"), unknown = Global::translate("newAllianceWarRobotText_3");
        fill(Enemy, { who, unknown, unknown, Global::translate("newAllianceWarRobotText_2"), unknown });
    } else
        fill(Enemy,
            { enemy.getName(), enemy.getEnemyServerName(), std::to_string(enemy.getMenberNum()),
                std::to_string(enemy.getRemainingPlayerNum()), str_kit::getNumString(enemy.getPower()) });
    // show runs many times, so the old banner goes first; otherwise a new one would be laid over
    // it on each call. It also goes when the war is no longer decided.
    removeChildByTag(banner);
    if (war.isDecided())
        addChild(war.createWinNode(), 1, banner);
}

void WarSides::askForTeam(int alliance) { access(ServerPort::newAllianceWar, command(NewAllianceWarRequest::GetTeam).number(alliance)); }

void WarSides::action(client::ActionEvent& event)
{
    constexpr int smallest = 20; // least number of bytes for a fighter
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    // The reply begins with the alliance's id. Reading it from there, and not remembering which
    // button was pressed, keeps the name right even if both teams have been asked for in quick
    // succession.
    bool isOwn = reply->readInt() == war().getMyAllianceId();
    std::vector<Ref<Player_AllianceWar>> fighters;
    // The count comes as one unsigned byte, so a reply names at most 255 fighters.
    for (int i = reply->limitCount(reply->readUnsignedByte(), smallest); i > 0; --i) {
        fighters.push_back(make<Player_AllianceWar>());
        // Both calls read on from where the buffer stands, so they have to keep this order, and
        // each fighter has to be read to his end before the next one begins.
        fighters.back()->bytesRead(reply);
        fighters.back()->bytesReadFleetAndOfficer(reply);
    }
    // The reply can come after the player has lost his alliance or left this screen. The test
    // keeps own() from being used when it is null and a panel from opening over another screen.
    if (Alliance::own() && !isLeft(*this))
        NewAllianceWarMemberShow::create(isOwn ? Alliance::own()->getName() : war().theEnemyAlliance.getName(), fighters)->show(zOnTop());
}

MenuItem::Handler WarSides::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    auto openEnemyTeam = [this](Object*) {
        // No enemy has been assigned yet, so the player gets a message instead of a request.
        if (war().getNewAllianceWarStage() == NewAllianceWarManager::Matching)
            queueToast("new2AllianceWarText_25");
        else
            askForTeam(war().getEnemyAllianceId());
    };
    return handlerNamed(
        name, { { "openMyTeamInfo", [this](Object*) { askForTeam(war().getMyAllianceId()); } }, { "openEnemyTeamInfo", openEnemyTeam } });
}

void WarSides::change(Object*, int code)
{
    // Both events redraw both sides in full, since show has no way to update one number alone.
    if (code == NewAllianceWarManager::eventChanged || code == NewAllianceWarManager::eventRemaining)
        show();
}

/*
 * Fills a popup with a captain's details straight from a server reply. init loads the layout and
 * passes the buffer to inifInfo, which reads field after field and puts each into its node.
 * Reading moves through the buffer, so the order of the calls is the format of the message and
 * must not be changed by itself.
 */
#include "scene/crossserver/PopularityRankInfoScene.h"

#include "client/IoBuffer.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/role/HeadIcon.h"
#include "sample/role/Player.h"
#include "sample/role/RoleFactory.h"
#include "scene/crossserver/CrossServerWarPopularityRankScene.h"
#include "scene/crossserver/Flag.h"

using namespace engine;

namespace {
// Nodes of popularity_rank_player_info.ccbi
enum Part { Name = 2, Popularity = 7, Power, Server, Alliance, HeadGroup, Head, Placing, ServerFlag = 15 };

// The picture of a captain's head. The server sends the sid of a head, or that of a role.
std::string headOf(int sid)
{
    // Roles are tried first, so a sid known to both factories shows the role. If neither knows it,
    // the empty name makes showHead hide the head.
    if (const auto* role = RoleFactory::instance()->getSample<Player>(sid))
        return role->getStyle();
    const auto* head = HeadIconFactory::instance()->getSample<HeadIcon>(sid);
    return head ? head->getIcon() : "";
}

} // namespace

bool PopularityRankInfoScene::init(client::IoBuffer* reply)
{
    if (!PopupScreen::init("popularity_rank_player_info.ccbi"))
        return false;
    inifInfo(*reply);
    return true;
}

void PopularityRankInfoScene::inifInfo(client::IoBuffer& reply)
{
    constexpr float gap = 10, flagWidth = 36, roomForName = 330, roomForServer = 230;
    showHead(reply.readUnsignedShort());
    setText(Name, reply.readUtf());
    fit(*part<Label>({ Name }), roomForName);
    setText(Popularity, std::to_string(reply.readInt()));
    setText(Power, std::to_string(reply.readInt()));
    setText(Server, reply.readUtf());
    fit(*part<Label>({ Server }), roomForServer);
    std::string country = reply.readUtf();
    showFlag(*part<Sprite>({ ServerFlag }), country, flagWidth);
    // Makes room for the flag: the server's name moves right by 36 + 10 = 46. Without a country it
    // stays where the layout has it.
    if (!country.empty())
        part({ Server })->setPositionX(part({ Server })->getPositionX() + flagWidth + gap);
    std::string alliance = reply.readUtf();
    setText(Alliance, alliance.empty() ? Global::translate("notAddAlliance") : alliance);
    // Read in a statement of its own, because C++ doesn't fix the order in which arguments of a
    // call are evaluated; two reads in one call could swap progress and placing.
    int progress = reply.readUnsignedByte();
    setText(Placing, CrossServerWarPopularityRankScene::progressText(progress, reply.readUnsignedShort()));
}

void PopularityRankInfoScene::showHead(int sid) const
{
    constexpr float width = 96;
    std::string picture = headOf(sid);
    part({ HeadGroup })->setVisible(!picture.empty());
    if (picture.empty())
        return;
    auto* head = part<Sprite>({ HeadGroup, Head });
    head->setSpriteFrame(picture);
    // Scales the picture to a width of 96, so one 192 wide gets 0.5. The lower bound of 1 prevents
    // a division by zero.
    head->setScale(width / std::max(head->getContentSize().width, 1.f));
}

MenuItem::Handler PopularityRankInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "closetip", [this](Object*) { close(); } } });
}

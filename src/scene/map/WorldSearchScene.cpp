/*
 * Lists islands around the player's home and lets the player jump to one. init asks the server
 * once; action splits the answer into players and other islands and shuffles both groups.
 * changeGroupData then takes the next few of each, sorts them and gives them to the list, whose
 * rows createInfoNode builds. Asking for another group sends no new request, because the islands
 * just taken move to the end of their group and the next ones come forward. A tap on a row sends
 * the cell to the global listeners and closes the screen.
 */
#include "scene/map/WorldSearchScene.h"

#include "common/IslandKind.h"
#include "common/MapGrid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/map/IslandBlock.h"
#include "kit/random_kit.h"
#include "sample/role/Player.h"
#include "scene/Unanswered.h"
#include "scene/map/ProsperityLook.h"
#include "scene/map/WorldScene.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

constexpr int listPlace = 3;
constexpr int titleLabel = 2;
constexpr int tabLabel = 12;
constexpr int groupLabel = 13;
// Counts for players and for other islands separately, so the list holds at most ten rows.
constexpr std::size_t shownOfEach = 5;
constexpr int rowSpacing = 5;

// Nodes of worldsearch_node.ccbi
constexpr int goMenu = 1;
constexpr int picture = 2;
constexpr int boomTrack = 3;
constexpr int nameLabel = 4;
constexpr int levelLabel = 5;
constexpr int placeLabel = 6;
constexpr int distanceLabel = 7;

// Whether the search lists islands of this type. Bosses and monsters have screens of their own.
bool isListed(int type)
{
    return type != IslandKind::openWater && type != IslandKind::seaBoss && type != IslandKind::nian && type != IslandKind::eliteMonster;
}

// The place in the array is the rank, so type 5 with rank 3 comes before type 4 with rank 4. A
// type that isn't in the array gets 6, one past the last place, and is sorted behind the rest.
int rankOfType(int type)
{
    constexpr int order[] = { 1, 2, 3, 5, 4, 11 };
    return static_cast<int>(std::ranges::find(order, type) - std::begin(order));
}

// Takes the next islands of a group, and puts them at its end, so that all others are shown before they come again.
void addNext(std::vector<Ref<IslandInfo>>& shown, std::vector<Ref<IslandInfo>>& group)
{
    // Of seven islands, 0 to 4 are taken first and the group becomes 5, 6, 0, 1, 2, 3, 4, so the
    // next call takes 5, 6, 0, 1, 2. A group of five or fewer is taken whole, and the rotation
    // leaves its order alone.
    const auto end = group.begin() + static_cast<std::ptrdiff_t>(std::min(group.size(), shownOfEach));
    shown.insert(shown.end(), group.begin(), end);
    std::ranges::rotate(group, end);
}

void shuffle(std::vector<Ref<IslandInfo>>& group)
{
    // Each round settles the last open place with an island drawn from all places still open, that
    // place included. Groups of none or one skip the loop, so randomBelow is asked for at least
    // two choices.
    for (std::size_t left = group.size(); left > 1; --left)
        std::swap(group[left - 1], group[static_cast<std::size_t>(randomBelow(static_cast<int>(left)))]);
}

} // namespace

bool WorldSearchScene::init()
{
    if (!PopupScreen::init("worldsearch_scene.ccbi"))
        return false;
    setText(titleLabel, Global::translate("world_search"));
    setText(tabLabel, Global::translate("find_nearby"));
    setText(groupLabel, Global::translate("changecommend"));
    Node* place = part({ listPlace });
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, rowSpacing, {}, 10);
    m_list->setPosition(place->getPosition());
    m_root->addChild(m_list);

    // Sent when m_list exists, because the answer ends in changeGroupData, which fills that list.
    access(ServerPort::map, command(MapRequest::GetNeighbours).number(Global::player->getIsLandIndex()), 1);
    return true;
}

MenuItem::Handler WorldSearchScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &WorldSearchScene::close } }, { "changeGroup", { this, &WorldSearchScene::changeGroup } },
            { "goToIsland", { this, &WorldSearchScene::goToIsland } } });
}

void WorldSearchScene::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    if (!answer)
        return closeUnanswered(*this, event);
    for (int i = answer->limitCount(answer->readUnsignedShort(), 8); i > 0; --i) {
        Ref<IslandInfo> island = IslandInfo::bytesReadIslandInfo(answer);
        // An unreadable entry ends the reading, but the islands before it are kept and shown.
        if (!island || answer->hasFailed())
            break;
        // The player's own home is told by its name and lands in neither group: the name fails the
        // first test, and being a player fails the second.
        if (island->getIsPlayer() && island->getName() != Global::player->getName())
            m_players.push_back(island);
        else if (!island->getIsPlayer() && isListed(island->getType()))
            m_others.push_back(island);
    }
    // Shuffled once for each answer. Later groups follow this order by rotation, which is what
    // keeps islands from coming back too early.
    shuffle(m_players);
    shuffle(m_others);
    changeGroupData();
}

void WorldSearchScene::changeGroupData()
{
    m_shown.clear();
    addNext(m_shown, m_players);
    addNext(m_shown, m_others);
    // A stable sort leaves islands that rank alike in the order in which they were drawn.
    std::ranges::stable_sort(m_shown, [](const Ref<IslandInfo>& a, const Ref<IslandInfo>& b) { return isBefore(*a, *b); });
    m_list->reset(m_shown, this);
}

void WorldSearchScene::changeGroup()
{
    // action calls changeGroupData directly, so the message below appears only when the player
    // asks for another group, not on the first filling.
    changeGroupData();
    toast("worldSearchScene_flush_success");
}

// Players come before other islands. Among players the level decides and prosperity only breaks
// ties, so level 20 with 0.3 stands before level 19 with 0.9. Two equal islands give false both
// ways, as the sort requires.
bool WorldSearchScene::isBefore(const IslandInfo& a, const IslandInfo& b)
{
    if (a.getIsPlayer() != b.getIsPlayer())
        return a.getIsPlayer();
    if (!a.getIsPlayer())
        return rankOfType(a.getType()) < rankOfType(b.getType());
    return std::pair(a.getLevel(), a.getProsperity()) > std::pair(b.getLevel(), b.getProsperity());
}

// Straight distance in cells with the fraction cut off: 3 columns and 4 rows away give 5, while 1
// and 1 give 1.
int WorldSearchScene::calculationMile(int cell)
{
    int home = Global::player->getIsLandIndex();
    return static_cast<int>(std::hypot(
        MapGrid::getColByindex(cell) - MapGrid::getColByindex(home), MapGrid::getRowByindex(cell) - MapGrid::getRowByindex(home)));
}

Ref<Node> WorldSearchScene::createInfoNode(Object* item)
{
    auto& island = *as<IslandInfo>(item);
    int cell = island.getIndex();
    Ref<Node> row = LayoutReader::read("worldsearch_node.ccbi", this).root;
    // The button carries its cell with it, and goToIsland reads it from there.
    row->getChildByPath({ goMenu, 1 })->setUserObject(make<Integer>(cell));
    auto* name = row->getChildByTag<Label>(nameLabel);
    // Players' names are shown as they are, while the names of other islands are translation keys.
    name->setString(island.getIsPlayer() ? island.getName() : Global::translate(island.getName()));
    auto* level = row->getChildByTag<Label>(levelLabel);
    level->setString(formatText("(Lv.%d)", island.getLevel()));
    // Comes after both texts are set, since the level's place depends on how wide the name is.
    placeBehind(*level, *name);
    setLabel(*row, placeLabel, formatText("(%d,%d)", MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1));
    setLabel(*row, distanceLabel, Global::translate("location_distance", calculationMile(cell)));
    if (island.getIsPlayer())
        addPlayerParts(*row, island);
    else
        row->getChildByTag<Sprite>(picture)->setSpriteFrame(formatText("world_island_%d.png", island.getType()));
    row->getChildByTag(boomTrack)->setVisible(island.getIsPlayer());
    return row;
}

void WorldSearchScene::addPlayerParts(Node& row, const IslandInfo& island)
{
    auto head = Player::createRoleHeadNode(island.getPlayerHeadSid(), island.getPlayerFrameSid(), { 80, 80 });
    head->setAnchorPoint(0.5f, 0.5f);
    head->setPosition(row.getChildByTag(picture)->getPosition() + Point { 40, 80 });
    row.addChild(head);
    // The portrait replaces the picture, which is only hidden because its position served to place
    // the portrait.
    row.getChildByTag(picture)->setVisible(false);

    // Prosperity is a share of one, while the bar takes percent: 0.45 becomes 45. The same number
    // also chooses the bar's image.
    float share = island.getProsperity() * 100;
    Node* track = row.getChildByTag(boomTrack);
    auto bar = ProgressBar::createWithSpriteFrameName(ProsperityLook::of(share).bar);
    bar->setAnchorPoint(0.5f, 0.5f);
    bar->setPosition(track->getPosition());
    bar->setPercentage(share);
    row.addChild(bar);
}

void WorldSearchScene::goToIsland(Object* button)
{
    auto* cell = as<Node>(button)->getUserObject<Integer>();
    // While the screen is closing, a further tap must not set off another jump. The row knows
    // nothing of the map itself and only sends out the event with the cell.
    if (cell && !isClosing())
        Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, cell->value);
    close();
}

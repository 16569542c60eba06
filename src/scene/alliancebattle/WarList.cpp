/*
 * Shows the wars of the player's alliance as a table below a description and a head. init lays
 * these parts out from the top down and then calls change itself, so the first filling and later
 * refreshes take the same path. The list gets its rows from createInfoNode, and a row then renews
 * its own time text without a rebuild of the list.
 */
#include "scene/alliancebattle/WarList.h"

#include "client/ClientHelpers.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/alliance/BannerNode.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/TableRow.h"

#include <algorithm>

using namespace engine;

namespace {

const TableRow::Columns columns { { "alliance_declarewar_name", 76, 220 }, { "alliance_declarewar_state", 390, 160, true },
    { "alliance_declarewar_time", 530, 110, true } };
// These values index the texts of a row, so their order has to follow that of columns and of the
// texts in createInfoNode.
enum Column { Name, State, Time };

std::string timeLeft(const AllianceInBattle& war)
{
    // A war whose time has passed counts as 0 seconds: 1000 against a clock of 1030 gives -30,
    // which max raises to 0.
    return str_kit::getTimeString(std::max(war.getTime() - client::currentRectifiedTimeSeconds(), 0));
}

} // namespace

bool WarList::init(Size size)
{
    constexpr float gap = 12;
    constexpr Color3 pale { 143, 176, 194 };
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    float left = (size.width - listWidth) / 2;
    auto description = Label::create(
        Global::translate("alliance_declarewarinfo_desc"), Global::globalDefaultFont, 20, { listWidth, 0 }, HorizontalAlignment::Left);
    description->setColor(pale);
    description->setAnchorPoint(0, 1);
    description->setPosition(left, size.height - gap);
    addChild(description);
    Ref<Node> head = TableRow::createHead(columns);
    // Serves twice, as the head's position and as the height of the list, which starts at 0 and so
    // ends where the head begins. A height of 600 with a description of 40 and a head of 30 gives
    // 600 - 40 - 24 - 30 = 506.
    float top = size.height - description->getContentSize().height - 2 * gap - head->getContentSize().height;
    head->setPosition(left, top);
    addChild(head);
    m_list = PagedList::create({ listWidth, top }, this, "not_DeclareWarInfo");
    m_list->setSinglePage();
    m_list->setPosition(left, 0);
    addChild(m_list);
    change(nullptr, Alliance::eventWars);
    return true;
}

Ref<Node> WarList::createInfoNode(Object* item)
{
    Ref<AllianceInBattle> war(as<AllianceInBattle>(item));
    auto row = TableRow::create(columns, { war->getAllianceName(), stateOf(*war), timeLeft(*war) });
    addBannerTo(*row, war->getBanner());
    row->onTap([name = war->getAllianceName()] { make<AllianceHandler>()->getAllianceInfo(name); });
    // The lambda holds a Ref, so the war stays alive as long as the row may ask it for the time,
    // even if the alliance's list has been replaced.
    keepFresh(row, [war](Node& node) { static_cast<TableRow&>(node).getTexts()[Time]->setString(timeLeft(*war)); });
    return row;
}

std::string WarList::stateOf(const AllianceInBattle& war)
{
    constexpr const char* keys[] = { "alliance_declarewar_waitsure", "alliance_declarewar_ready", "alliance_declarewar_fight" };
    // Turns the type into an index that counts from Declared: Declared gives 0 and the first key,
    // Declared + 3 is past the end and gives an empty text, as does a type below Declared.
    int state = war.getType() - AllianceInBattle::Declared;
    return state >= 0 && state < static_cast<int>(std::size(keys)) ? Global::translate(keys[state]) : "";
}

void WarList::change(Object*, int code)
{
    // Without an alliance the list keeps the items it has, since there is nothing to read the wars
    // from.
    if (Alliance::own() && (code == Alliance::eventWars || code == LoginHandle::eventPlayerReplaced))
        m_list->setItems(Alliance::own()->getBattleListForAlliance());
}

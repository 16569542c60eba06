/*
 * Shows a boss on the world map, its state, rewards and rankings, and lets the player attack it.
 * Everything comes from one server message that init reads in a fixed order before it fills the
 * screen; the Nian and a world boss differ both in that message and in what is shown. Two clocks
 * are in use: the rest of the player's fleets ends by the device's clock, the bounty by the
 * server's. A refresh each second updates both countdowns and the attack button.
 */
#include "scene/boss/WorldBossScene.h"

#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "common/IslandKind.h"
#include "decor/GraySprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "sample/role/Player.h"
#include "scene/ShowTips.h"
#include "scene/SubPages.h"
#include "scene/map/CollectBorder.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

// Nodes of world_boss.ccbi
enum Text { Title = 1, Name = 5, Place, State = 8, AwardTitle = 11, Awards, Countdown = 14 };
constexpr int picture = 3, rankingPlace = 15;
constexpr int buttons = 4;
enum Button { ShowFleet = 3, Attack };

const TableRow::Columns columns { { "RankScene_rank", 40, 60, true }, { "RankScene_name", 90, 250 },
    { "World_boss_sunk", 480, 200, true } };

std::string scoreText(int ships, float percent)
{
    return Global::translate("World_boss_alliance_kill_value", ships, static_cast<double>(percent));
}

} // namespace

// The buffer travels as a pointer because init reads it; it is consumed during this call and not
// kept.
void WorldBossScene::open(const Ref<TargetInfo>& target, const Ref<BossIsland>& island, client::IoBuffer& data)
{
    createNode<WorldBossScene>(target, island, &data)->show();
}

bool WorldBossScene::init(const Ref<TargetInfo>& target, const Ref<BossIsland>& island, client::IoBuffer* data)
{
    if (!PopupScreen::init("world_boss.ccbi"))
        return false;
    // The target has to be set before the message is parsed, since isNian decides by its type
    // which fields to read. The island is needed as well, as its troops get their numbers there.
    m_target = target;
    m_island = island;
    parserBossData(*data);
    showTexts();
    showRankings();
    ShowTips::attach(*part<MenuItem>({ buttons, ShowFleet }), "world_boss_fleet_info.ccbi", m_island);
    part<MenuItemSprite>({ buttons, Attack })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    // Sets the button and the countdown right away instead of a second later.
    flushChallengeTime();
    schedule(&WorldBossScene::flushChallengeTime, 1);
    return true;
}

MenuItem::Handler WorldBossScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &WorldBossScene::close } }, { "attack", { this, &WorldBossScene::sendFleet } },
            { "collect", { this, &WorldBossScene::collect } } });
}

bool WorldBossScene::isNian() const { return m_target->getType() == IslandKind::nian; }
// Says nothing about the player's own fleets; flushChallengeTime adds the condition that they have
// rested.
bool WorldBossScene::canBeAttacked() const { return !m_target->isProtected() && m_life > 0; }

// Braces evaluate their elements from left to right, so the ships are read before the percentage.
// Ordinary call arguments wouldn't guarantee this order.
WorldBossScene::Score WorldBossScene::Score::bytesRead(client::IoBuffer& data) { return { data.readInt(), data.readFloat() }; }

WorldBossScene::Ranking WorldBossScene::readRanking(client::IoBuffer& data)
{
    constexpr int smallestLine = 10;
    Ranking ranking;
    // The buffer moves on with each read, so rank, name and score must be read in just this order,
    // and each line in full, for the fields after the ranking to be found.
    for (int i = data.limitCount(data.readUnsignedByte(), smallestLine); i > 0; --i) {
        auto line = make<Line>();
        line->rank = data.readUnsignedByte();
        line->name = data.readUtf();
        line->score = Score::bytesRead(data);
        ranking.push_back(line);
    }
    return ranking;
}

// The order of the reads is the format of the message. The Nian has the player's own score before
// the alliances and a ranking of players after them; a world boss has the bounty there instead.
// The troop numbers end both forms.
void WorldBossScene::parserBossData(client::IoBuffer& data)
{
    constexpr int bounties = 200; // the server may add a multiple of this number to the kind of bounty
    // The message gives a span, which is turned into a moment at once so that it stays right
    // however long the screen is open.
    m_restEndsAt = client::timeIn(data.readInt());
    keepRest();
    m_life = data.readUnsignedByte();
    m_allianceScore = Score::bytesRead(data);
    if (isNian())
        m_ownScore = Score::bytesRead(data);
    m_alliances = readRanking(data);
    if (isNian()) {
        m_players = readRanking(data);
    } else {
        // The remainder drops the added multiple: 3 and 203 both give kind 3.
        m_bounty = data.readUnsignedByte() % bounties;
        m_bountyEndsAt = client::readMomentFromNow(data);
    }
    // The loop variable is a reference, so the copy takes the shared troop's place in the island's
    // own array, where the fleet tip attached in init finds it. One number follows for each troop,
    // in the array's order.
    for (Ref<WorldBossTroopInfo>& troop : m_island->getTroopArray()) {
        troop = make<WorldBossTroopInfo>(*troop); // a copy, since all screens share the static data's troops
        troop->setNumber(data.readUnsignedShort());
    }
}

// The player keeps the seconds left, not the moment. They are worked out from m_restEndsAt each
// time, so a later call gives the shorter rest: with the end at 1000 and the clock at 940 it is
// 60.
void WorldBossScene::keepRest() const { Global::player->setWorldBossChallengeTime(m_restEndsAt - client::currentTimeSeconds()); }

void WorldBossScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced) // a login doesn't tell how long the player's fleets rest
        keepRest();
}

// Also serves showState, so it must bear repeated calls; it only sets texts and the picture. While
// the boss is protected its state replaces the percentage of life.
void WorldBossScene::showTexts()
{
    setText(Title, Global::translate(isNian() ? "Nian_boss_title" : "World_boss_title"));
    setText(Name, formatText("%s (Lv.%d)", Global::translate(m_target->getName()), m_target->getLevel()));
    setText(Place, Global::translate("World_boss_position", m_target->getX(), m_target->getY()));
    std::string state = m_target->isProtected() ? Global::translate("city_info_protected_state") : std::to_string(m_life) + "%";
    setText(State, Global::translate("World_boss_current_state", state));
    setText(AwardTitle, Global::translate("World_boss_award_title"));
    part<Sprite>({ picture })->setSpriteFrame(m_island->getStyle());
    showAwards();
}

void WorldBossScene::showAwards()
{
    if (isNian())
        return setText(Awards,
            Global::translate("nien_struck_reward1") + "\n" + Global::translate("nien_struck_reward2") + "\n"
                + Global::translate("nien_struck_reward3"));
    // With 125 seconds left the text gets 2 minutes and 5 seconds. At 0 or below it says that the
    // bounty has changed, as the new kind isn't known here.
    const int left = m_bountyEndsAt - client::currentRectifiedTimeSeconds();
    const std::string bounty = left > 0 ? Global::translate("World_boss_award_info", Global::translate("award_" + std::to_string(m_bounty)),
                                   left / secondsAMinute, left % secondsAMinute)
                                        : Global::translate("World_boss_award_changed");
    setText(Awards, bounty + "\n" + Global::translate("World_boss_alliance_award_info"));
}

// Adds nodes without removing earlier ones, so it is meant to run once, after the message has been
// parsed.
void WorldBossScene::showRankings()
{
    Node* place = part({ rankingPlace });
    std::string alliance = Alliance::own()
        ? Global::translate("World_boss_my_alliance", m_allianceScore.ships, static_cast<double>(m_allianceScore.percent))
        : Global::translate("World_boss_my_alliance_null");
    if (!isNian())
        return place->addChild(makeRanking(place->getContentSize(), m_alliances, alliance));
    std::string own
        = Global::translate("World_boss_my", Global::player->getName(), m_ownScore.ships, static_cast<double>(m_ownScore.percent));
    // The pages are made by functions that may run after this method has returned. Therefore they
    // capture the texts by value and reach the rankings through the screen itself.
    place->addChild(SubPages::create(place->getContentSize(),
        { { "alliance_kill_rank", [this, alliance](Size size) { return makeRanking(size, m_alliances, alliance); } },
            { "personal_kill_rank", [this, own](Size size) { return makeRanking(size, m_players, own); } } }));
}

// Makes the page of a ranking. `own`, the result of the player or of his alliance, stands above the table.
Ref<Node> WorldBossScene::makeRanking(Size size, const Ranking& ranking, const std::string& own)
{
    constexpr float lineHeight = 34;
    auto page = Node::create();
    page->setContentSize(size);
    auto line = Label::create(own, Global::globalDefaultFontBold, 20);
    line->setColor(Global::globalGreen);
    line->setPosition(size.width / 2, size.height - lineHeight / 2);
    page->addChild(line);
    // An empty ranking gets a note instead of a table; the player's or alliance's own line above
    // it stays.
    if (ranking.empty()) {
        auto none = Label::create(Global::translate("World_boss_unhurt"), Global::globalDefaultFont, 22);
        none->setColor({ 132, 176, 224 });
        none->setPosition(size.width / 2, size.height / 2);
        page->addChild(none);
        return page;
    }
    auto table = Node::create();
    // The table is shorter by the height of the own line, so the two don't overlap: of a height of
    // 300 it gets 266, and the line is centred at 283.
    table->setContentSize(size.width, size.height - lineHeight);
    page->addChild(table);
    TableRow::addTable(*table, columns, ranking, this);
    return page;
}

Ref<Node> WorldBossScene::createInfoNode(Object* item)
{
    // Expects a Line, which is what the rankings handed to addTable consist of.
    const auto& line = *as<Line>(item);
    return TableRow::create(columns, { std::to_string(line.rank), line.name, scoreText(line.score.ships, line.score.percent) });
}

void WorldBossScene::flushChallengeTime()
{
    int wait = Global::player->getWorldBossChallengeTime();
    // Runs each second, so the button comes alive by itself when the rest ends. With 30 seconds to
    // go it is disabled and the countdown shows; at 0 the countdown hides, and the button still
    // stays disabled if the boss is protected or has no life left.
    part<MenuItem>({ buttons, Attack })->setEnabled(wait <= 0 && canBeAttacked());
    setShown({ Countdown }, wait > 0);
    setText(Countdown, Global::translate("World_boss_next_attack", str_kit::getTimeString(wait)));
    // Called from here because the time left for the bounty is part of that text and has to count
    // down too.
    showAwards();
}

void WorldBossScene::collect()
{
    auto dialog = CollectBorder::create();
    // The dialog gets its target before it is shown.
    dialog->setTargetInfo(m_target);
    dialog->show();
}

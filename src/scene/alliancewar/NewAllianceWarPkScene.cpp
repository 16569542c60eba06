/*
 * Shows the fights of the alliances' war round by round, with a clock and buttons to turn the
 * pages. The latest round comes straight from the manager, while an earlier one is asked of the
 * server and arrives in `changeO`. Both ways end in `flushView`, which swaps the list, sets
 * `m_round` and calls `flushMenu` for the round's caption and buttons. `m_latest` keeps the number
 * of rounds last seen there, and `change` needs it to tell whether the player was at the newest
 * round.
 */
#include "scene/alliancewar/NewAllianceWarPkScene.h"

#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/EndScreen.h"
#include "scene/alliancewar/NewAllianceWar_RankLayer.h"
#include "scene/alliancewar/WarSides.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <utility>

using namespace engine;

namespace {

enum Part { RoundBar = 3, Clock, List, Empty }; // nodes of NewAllianceWarPkScene.ccbi
enum RoundPart { RoundText = 1, Pages };
enum Page { Back = 1, Next };
enum CellPart { Own = 1, Enemy, Number, Seal, Buttons }; // nodes of NewAllianceWarFightNode.ccbi
enum FighterPart { Name = 1, Attacker, Head };

using Manager = NewAllianceWarManager;
Manager& war() { return Manager::getInstance(); }

// Fills one half of a fight's cell and serves both sides. The name is set before it is fitted, and
// the head goes in at order -1 so that the name and the mark are drawn over it.
void showFighter(Node& side, int level, const std::string& name, int headSid, int frameSid, bool isAttacker)
{
    constexpr float roomForName = 196;
    auto* label = side.getChildByTag<Label>(Name);
    label->setString(Global::translate("new2AllianceWarText_31", level, name));
    fit(*label, roomForName);
    side.getChildByTag(Attacker)->setVisible(isAttacker);
    auto head = Player::createRoleHeadNode(headSid, frameSid, { 80, 80 });
    head->setPosition(side.getChildByTag(Head)->getPosition());
    side.addChild(head, -1);
}

} // namespace

void NewAllianceWarPkScene::show()
{
    if (Ref<NewAllianceWarPkScene> screen = createNode<NewAllianceWarPkScene>())
        screen->slideIn(zOnTop());
}

bool NewAllianceWarPkScene::init()
{
    if (!SlidingScreen::init("NewAllianceWarPkScene.ccbi"))
        return false;
    m_root->addChild(WarSides::create());
    Node* place = m_root->getChildByTag(List);
    // Starts empty. The list must exist before `showCurrent`, which resets it with the fights.
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 6, {}, 4);
    place->addChild(m_list);
    showCurrent();
    // The timer first fires after a second, so without this call the clock would show the layout's
    // text until then.
    showClock();
    schedule(&NewAllianceWarPkScene::showClock, 1);
    return true;
}

void NewAllianceWarPkScene::showCurrent() { flushView(war().theFightShowDataArray, war().getAllianceWarRounds()); }

void NewAllianceWarPkScene::flushView(const ListItems& fights, int round)
{
    // `exchange` stores the new round and gives back the old one. Going from 2 to 3 scrolls to the
    // top, while fresh data for round 3 leaves the player where he was in the list.
    const bool isOther = std::exchange(m_round, round) != round;
    m_list->reset(fights, this);
    if (isOther)
        scrollToTop(*m_list);
    // Takes away the sign of an earlier call first; otherwise signs would pile up, or one would
    // stay over a filled list.
    m_root->removeChildByTag(Empty);
    if (fights.empty()) {
        Node* place = m_root->getChildByTag(List);
        // Round 0 means that no round has begun, which has another text than a round without
        // fights.
        auto note = createEmptySign(round > 0 ? "new2AllianceWarText_33" : "new2AllianceWarText_32");
        note->setPosition(place->getPositionX() + place->getContentSize().width / 2, place->getContentSize().height * 0.7f);
        m_root->addChild(note, 0, Empty);
    }
    flushMenu();
}

void NewAllianceWarPkScene::flushMenu()
{
    // Must run after `m_round` has been set, since the caption and both buttons depend on it.
    m_latest = war().getAllianceWarRounds();
    m_root->getChildByTag(RoundBar)->setVisible(m_round > 0);
    setLabel(*m_root, { RoundBar, RoundText },
        m_round > 0 ? Global::translate("new2AllianceWarText_12", m_round, war().getAllianceWarAllRounds()) : "");
    // At round 3 of 5 so far both buttons show, at round 1 only Next, and at round 5 only Back. In
    // round 0 the whole bar is hidden.
    m_root->getChildByPath({ RoundBar, Pages, Back })->setVisible(m_round > 1);
    m_root->getChildByPath({ RoundBar, Pages, Next })->setVisible(m_round < m_latest);
}

// Only asks for the round; `m_round` changes when the fights arrive. Two quick taps on Next at
// round 2 therefore both ask for round 3. From round 1, a step back gives 0 and sends nothing.
void NewAllianceWarPkScene::turn(int step)
{
    const int round = m_round + step;
    if (round >= 1 && round <= m_latest)
        make<NewAllianceWarHandle>()->getFightDataByRounds(round);
}

Ref<Node> NewAllianceWarPkScene::createInfoNode(Object* item)
{
    auto* fight = as<NewAllianceWar_fightShowData>(item);
    Ref<Node> cell = LayoutReader::read("NewAllianceWarFightNode.ccbi").root;
    showFighter(*cell->getChildByTag(Own), fight->getLv_my(), fight->getName_my(), fight->getHeadSid_my(), fight->getHeadFrameSid_my(),
        fight->getIsFirst());
    // The player's own fights are found by his name, and only on his alliance's side.
    if (fight->getName_my() == Global::player->getName())
        cell->getChildByPath<Label>({ Own, Name })->setColor(Global::globalGreen);
    // One flag decides both sides, so exactly one of them carries the attacker's mark.
    showFighter(*cell->getChildByTag(Enemy), fight->getLv_enemy(), fight->getName_enemy(), fight->getHeadSid_enemy(),
        fight->getHeadFrameSid_enemy(), !fight->getIsFirst());
    setLabel(*cell, Number, Global::translate("new2AllianceWarText_13", fight->getFields(), fight->getFields()));
    cell->getChildByTag<Sprite>(Seal)->setSpriteFrame(
        fight->getIsWin() ? "win_small_en_new_alliance_war_1.png" : "fail_small_1_new_alliance_war_1.png");
    // The handler keeps the report's id and round as copies and doesn't need the fight any more.
    // The alliance's id is read at the tap.
    cell->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([report = fight->getFightEmailId(), round = fight->getRounds()](Object*) {
        make<NewAllianceWarHandle>()->getFightReportById(war().getMyAllianceId(), report, round);
    });
    return cell;
}

void NewAllianceWarPkScene::showClock() { setLabel(*m_root, Clock, war().getNowCenterTime()); }

MenuItem::Handler NewAllianceWarPkScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "LeftPage", [this](Object*) { turn(-1); } },
            { "RightPage", [this](Object*) { turn(1); } }, { "openRank", [](Object*) { make<NewAllianceWarHandle>()->getRankData(); } } });
}

// A player who looks at the latest round sees the next one as soon as it comes. An earlier round stays on the screen.
void NewAllianceWarPkScene::change(Object*, int code)
{
    if (code == Manager::eventEnrolmentShown || AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    if (code == Manager::eventRanks)
        return NewAllianceWar_RankLayer::show();
    // While the stage is unknown, the manager's data isn't drawn, and the screen keeps what it
    // shows.
    if (code != Manager::eventChanged || war().getNewAllianceWarStage() == Manager::Unknown)
        return;
    // `m_latest` still holds the old number here. If it goes from 3 to 4, a player at round 3
    // moves on, while one at round 2 just gets fresh buttons. If it falls from 5 to 1, a player at
    // round 2 is taken to the current round, because his own no longer exists.
    if (m_round >= std::min(m_latest, war().getAllianceWarRounds()))
        showCurrent();
    else
        flushMenu();
}

void NewAllianceWarPkScene::changeO(Object* source, int code, Object* object)
{
    // For this event the source isn't the sender but the round's number, and the object holds the
    // fights. If either is null or of another type, the event is dropped and the list stays.
    auto* round = as<Integer>(source);
    auto* fights = as<Array>(object);
    if (code != Manager::eventFights || !round || !fights)
        return;
    ListItems items;
    // Copies the references into a list, so the fights stay alive without the event's array.
    for (const Ref<Object>& fight : *fights)
        items.push_back(fight);
    flushView(items, round->value);
}

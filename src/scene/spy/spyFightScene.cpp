/*
 * Shows the course of a duel between two spies in a popup, either as the player's own report or as
 * one shared in the chat. Both scenes check the parameter, load a layout, and place the list that
 * a SpyReportLines creates for the report on the root. They hold on to that object in m_lines
 * while they exist.
 */
#include "scene/spy/spyFightScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/text/Label.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "scene/ShareMenu.h"

using namespace engine;

namespace {

Delegating<spyFightScene> spyFightSceneClass("spyFightScene");
Delegating<spyChatFightScene> spyChatFightSceneClass("spyChatFightScene");

// Nodes of spy_chat_fight_scene.ccbi
enum Part { Defender = 2, Attacker, DefenderWon = 7, AttackerWon };

void addLines(Node& root, SpyReportLines& lines, Point place, float height)
{
    auto list = lines.createList({ 530, height });
    list->setPosition(place);
    root.addChild(list);
}

bool hasAttackerWon(const spyFightManager& report)
{
    // The last event decides the duel. A report without events counts as won by the defender.
    return !report.getTheFightEventArray().empty() && report.getTheFightEventArray().back()->winnerTeamId == report.getAttacker().teamId;
}

} // namespace

void spyFightScene::open(Object* parameter)
{
    m_report = Ref<spyFightManager>(as<spyFightManager>(parameter));
    if (!m_report || !init("spy_fight_scene.ccbi"))
        return;
    // The lines are written from the attacker's side if the attacking spy is one of the player's
    // own, and from the defender's side in every other case.
    bool hasAttacked = spySystem::instance().getOneSpyById(m_report->getAttacker().spyId) != nullptr;
    m_lines = make<SpyReportLines>(m_report, hasAttacked ? SpyReportLines::Attacker : SpyReportLines::Defender);
    addLines(*m_root, *m_lines, { 28, 110 }, 584);
    show(zOnTop());
}

MenuItem::Handler spyFightScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &spyFightScene::close } }, { "deleteReport", { this, &spyFightScene::deleteReport } },
            { "shareSpyFightReport",
                [this](Object* button) { ShareMenu::open(*as<MenuItem>(button), ShareMenu::SpyReport, m_report); } } });
}

void spyFightScene::deleteReport()
{
    // A second tap while the popup is closing must not send another request.
    if (isClosing())
        return;
    make<SpyHandler>()->deleteFightReport(m_report->getReportId());
    close();
}

void spyChatFightScene::open(Object* parameter)
{
    Ref<spyFightManager> report(as<spyFightManager>(parameter));
    if (!report || !init("spy_chat_fight_scene.ccbi"))
        return;
    for (auto [label, side] : { std::pair { Attacker, &report->getAttacker() }, { Defender, &report->getDefender() } }) {
        setText(label, side->name);
        fit(*part<Label>({ label }), 260);
    }
    // The layout holds a mark for each outcome, so the wrong one is hidden: if the attacker won,
    // node 7 goes and node 8 stays.
    setShown({ hasAttackerWon(*report) ? DefenderWon : AttackerWon }, false);
    m_lines = make<SpyReportLines>(report, SpyReportLines::Stranger);
    addLines(*m_root, *m_lines, { 28, 24 }, 548);
    show(zOnTop());
}

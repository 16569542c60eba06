/*
 * Lists reports of duels, one row each, with buttons that send requests to read or delete a
 * report. open copies the references into m_reports, and flush brings the list and the sign for an
 * empty list in line with them. A tap on delete changes nothing in the list itself: the row goes
 * when changeO hears that the report has been deleted.
 */
#include "scene/spy/spyFightreportScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/SpyRules.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "kit/timeKit.h"
#include "scene/EmptySign.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<spyFightreportScene> spyFightreportSceneClass("spyFightreportScene");

// Nodes of spy_fightreport_node.ccbi
enum Part { Title = 1, Name, Buttons, Days = 5 };
enum Button { Delete = 1, Read };

// Days until the server deletes a report of this time
int daysLeft(int time)
{
    // The result is rounded up to whole days: with 86400 seconds a day, 86401 seconds left give 2.
    // A report that is overdue still shows 1.
    int left = client::timeIn(SpyRules::daysOfReports * secondsADay, time) - client::currentRectifiedTimeSeconds();
    // The report's time can lie a second ahead, which would add a day.
    return std::clamp((left + secondsADay - 1) / secondsADay, 1, SpyRules::daysOfReports);
}

} // namespace

void spyFightreportScene::open(Object* parameter)
{
    auto* reports = as<Array>(parameter);
    if (!reports || !init("spy_fightreport_scene.ccbi"))
        return;
    for (const Ref<Object>& report : *reports)
        m_reports.push_back(Ref<spyFightReportInfo>(as<spyFightReportInfo>(report)));
    m_list = BuildScrollView::create({ 548, 624 }, {}, this, 6);
    m_list->setPosition(16, 24);
    m_root->addChild(m_list);
    m_emptySign = addEmptySign(*m_root, "spy_there_no_report", { 290, 370 });
    // flush uses both the list and the sign, so it can run only after they are made.
    flush();
    show(zOnTop());
}

void spyFightreportScene::flush()
{
    m_emptySign->setVisible(m_reports.empty());
    m_list->reset(m_reports, this);
}

Ref<Node> spyFightreportScene::createInfoNode(Object* item)
{
    const auto& report = *as<spyFightReportInfo>(item);
    Ref<Node> row = LayoutReader::read("spy_fightreport_node.ccbi").root;
    setLabel(*row, Title, Global::translate(spyFightReportInfo::titleOf(report.kind)));
    auto* name = row->getChildByTag<Label>(Name);
    name->setString(Global::translate("spy_info_fight_report") + formatText("%s (%s)", report.spyName, report.name));
    fit(*name, 370);
    setLabel(*row, Days, Global::translate("email_delete_time", daysLeft(report.time)));
    auto bind = [&row](Button button, MenuItem::Handler tapped) {
        row->getChildByPath<MenuItem>({ Buttons, button })->setHandler(std::move(tapped));
    };
    // The handlers keep copies of the id and the kind, so a later tap doesn't need the references
    // that are local to this method.
    bind(Delete, [id = report.id](Object*) { make<SpyHandler>()->deleteFightReport(id); });
    bind(Read, [id = report.id, kind = report.kind](Object*) { make<SpyHandler>()->requestFightReport(id, kind); });
    return row;
}

void spyFightreportScene::changeO(Object*, int code, Object* object)
{
    auto* id = as<Integer>(object);
    if (code != spySystem::eventReportDeleted || !id)
        return;
    // An id that isn't in the list removes nothing, and the list is merely built again.
    std::erase_if(m_reports, [id](const auto& report) { return report->id == id->value; });
    flush();
}

/*
 * Shows fight reports as rows in the look of mails, with their number at the foot. `open` takes
 * the reports from its parameter, builds the list, slides the screen in and then sends a request
 * to the war's server. The rows come from that parameter alone; nothing here puts an answer into
 * the list.
 */
#include "scene/alliancewar/NewAllianceWarFightReportScene.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Command.h"
#include "game/mail/Email.h"
#include "scene/EmptySign.h"
#include "scene/mail/Letter.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<NewAllianceWarFightReportScene> newAllianceWarFightReportScene("NewAllianceWarFightReportScene");

enum RowPart { NewMark = 2, Envelope = 4, Title, From, Time, Tick = 100, Box }; // nodes of email_item.ccbi

} // namespace

void NewAllianceWarFightReportScene::open(Object* reports)
{
    constexpr float margin = 12, footHeight = 60;
    if (!PagedScreen::init("fightRecord"))
        return;
    ListItems items;
    // A null parameter, or an object that isn't an Array, leaves `items` empty. The screen still
    // opens, with a count of 0 and a sign.
    if (auto* list = as<Array>(reports))
        items.assign(list->begin(), list->end());
    // The list begins at `footHeight`, and its height leaves out the title, the margin and the
    // foot. The count at a height of 36 thus stays below the rows.
    auto list = BuildScrollView::create({ listWidth, getContentSize().height - screenTitleHeight - margin - footHeight }, items, this, 10);
    list->setPosition(listLeft, footHeight);
    addChild(list);
    flashEmailNum(static_cast<int>(items.size()));
    slideIn(zOnTop());
    getReportHandle();
}

void NewAllianceWarFightReportScene::getReportHandle()
{
    constexpr int reports = 70000;
    access(ServerPort::newAllianceWar, command(NewAllianceWarRequest::GetReports), reports);
}

// Adds a new label on each call, so it belongs to the building of the screen. A count of 0 also
// puts a sign in the middle.
void NewAllianceWarFightReportScene::flashEmailNum(int count)
{
    auto total = Label::create(Global::translate("email_total_num", count), "Helvetica", 20);
    total->setPosition(getContentSize().width / 2, 36);
    addChild(total);
    if (count > 0)
        return;
    addEmptySign(*this, "haveNoFightRecord", { getContentSize().width / 2, getContentSize().height / 2 });
}

Ref<Node> NewAllianceWarFightReportScene::createInfoNode(Object* item)
{
    const Email& report = *as<Email>(item);
    Ref<Node> row = LayoutReader::read("email_item.ccbi").root;
    // State 0 marks a report as unread, which picks the envelope and shows the mark.
    bool isNew = report.getState() == 0;
    row->getChildByTag<Sprite>(Envelope)->setSpriteFrame(isNew ? "ty_83.png" : "ty_84.png");
    row->getChildByTag(NewMark)->setVisible(isNew);
    // The layout is shared with mails. These two nodes have no use in this list, so they are
    // hidden.
    for (int unused : { Tick, Box })
        row->getChildByTag(unused)->setVisible(false);
    setLabel(*row, Title, report.getTitle());
    setLabel(*row, From, Global::translate("email_from", report.getSender()));
    setLabel(*row, Time, Letter::timeText(report.getSendTime()));
    return row;
}

/*
 * Joins two boxes of choices for sending an envelope, a button for taking a share, and a list of
 * earlier envelopes. The screen keeps only its widgets; numbers and records are read from the own
 * alliance's PaychecksManager at each refresh. open is the way in: it needs an alliance, builds
 * the screen through init and may choose an envelope beforehand. The buttons send requests through
 * AllianceHandler, and the results come back as events: change refreshes the screen or clears the
 * choices, and changeOO shows who took shares.
 */
#include "scene/alliance/AllianceRedEnvelopesScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "engine/base/Values.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/EndScreen.h"
#include "scene/GreyReason.h"
#include "scene/alliance/ShowGetRedEnvelopesInfo.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"
#include "ui/TableRow.h"

#include <algorithm>

using namespace engine;

namespace {

// AllianceMenu opens the screen by this same name, so the two have to change together.
Delegating<AllianceRedEnvelopesScene> allianceRedEnvelopesScene("AllianceRedEnvelopesScene");

// Nodes of alliance_redEnvelopes_scene.ccbi
enum Part { GrabMenu = 1, Count = 4, Time, TypeBox, NumBox = 8, Waiting = 12, None, EmptyPicture, Records = 20, NoRecords };
// whyGrey isn't a tag from the layout: init gives it to the node that explains the grey button, so
// that flushRedEnvelopesInfo can find it in the menu.
constexpr int grabItem = 2, whyGrey = 3;
constexpr int jumpPage = 2; // Prop::getJumpPageType of the props that are envelopes

const TableRow::Columns columns { { nullptr, 16, 450 } };

// Returns an empty manager if the player has no alliance any more.
PaychecksManager paychecks() { return Alliance::own() ? Alliance::own()->getPaychecksManager() : PaychecksManager(); }

// Seconds in which members can still take shares of the last envelope
int secondsLeft() { return paychecks().getTime() - client::currentRectifiedTimeSeconds(); }

// A sid without a sample gives an empty text.
std::string nameOfProp(int sid)
{
    const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    return prop ? Global::translate(prop->getName()) : "";
}

} // namespace

void AllianceRedEnvelopesScene::open(Object* parameter)
{
    if (!Alliance::own() || !init())
        return;
    // Comes after init, which creates m_type. Without a parameter, or with one of another type,
    // nothing is chosen.
    if (auto* sid = as<Integer>(parameter))
        m_type->choose({ sid->value, nameOfProp(sid->value) });
    slideIn(zOnTop());
}

bool AllianceRedEnvelopesScene::init()
{
    if (!PagedScreen::init("alliance_red_envelopes"))
        return false;
    m_content = LayoutReader::read("alliance_redEnvelopes_scene.ccbi", this).root;
    addChild(m_content);
    m_num = addBox(NumBox, "red_envelopes_choice_num", getRedEnvelopesNum);
    m_type = addBox(TypeBox, "red_envelopes_choice_type", getRedEnvelopesType, Global::translate("alliance_red_envelopes_no"));
    Node* place = m_content->getChildByTag(Records);
    // Starts empty; flushRedEnvelopesRecord fills it at the end of init.
    m_records = BuildScrollView::create(place->getContentSize(), {}, this, 6, {}, 3);
    place->addChild(m_records);
    auto tellTaken = [](Object*) { toast("red_envelopes_taken"); };
    addGreyReason(*m_content->getChildByPath<MenuItem>({ GrabMenu, grabItem }), tellTaken)->setTag(whyGrey);
    // The time left and the state of the button depend on the clock, so events alone wouldn't keep
    // them right.
    keepFresh(m_content, [this](Node&) { flushRedEnvelopesInfo(); });
    flushRedEnvelopesRecord();
    return true;
}

// The box takes its size from the layout's node and becomes its child. It gets the function that
// makes the choices and not a finished list.
Ref<DropDown> AllianceRedEnvelopesScene::addBox(
    int place, const char* hint, DropDown::Choices (*choices)(), const std::string& emptyText) const
{
    Node* node = m_content->getChildByTag(place);
    auto box = DropDown::create(node->getContentSize(), Global::translate(hint), choices, emptyText);
    node->addChild(box);
    return box;
}

DropDown::Choices AllianceRedEnvelopesScene::getRedEnvelopesType()
{
    std::vector<Ref<Prop>> envelopes;
    std::ranges::copy_if(Global::player->getPropArray(), std::back_inserter(envelopes),
        [](const Ref<Prop>& prop) { return prop->getJumpPageType() == jumpPage; });
    // Puts the highest sort id first and, among equal ids, the prop that comes later in the
    // player's array. With A (2), B (1) and C (2), reversing gives C, B, A, and the stable sort
    // makes it C, A, B. Only the local copy is reordered.
    std::ranges::reverse(envelopes);
    std::ranges::stable_sort(envelopes, std::greater(), &Prop::getSortId);
    DropDown::Choices choices;
    for (const Ref<Prop>& envelope : envelopes)
        choices.push_back({ envelope->getSid(), Global::translate(envelope->getName()) });
    return choices;
}

DropDown::Choices AllianceRedEnvelopesScene::getRedEnvelopesNum()
{
    DropDown::Choices choices;
    for (int shares : { 5, 10, 15, 20 })
        choices.push_back({ shares, std::to_string(shares) });
    return choices;
}

void AllianceRedEnvelopesScene::flushRedEnvelopesInfo() const
{
    int shares = paychecks().getNum();
    int left = secondsLeft();
    // Both are needed: an envelope whose shares are all taken is over, and so is one whose time
    // has run out.
    bool isWaiting = shares > 0 && left > 0;
    for (int tag : { int(Count), int(Time), int(Waiting) })
        m_content->getChildByTag(tag)->setVisible(isWaiting);
    for (int tag : { int(None), int(EmptyPicture) })
        m_content->getChildByTag(tag)->setVisible(!isWaiting);
    // Each member can take one share.
    m_content->getChildByPath<MenuItem>({ GrabMenu, grabItem })->setEnabled(isWaiting && paychecks().getCanGet());
    // The explanation is only for a player who can't take a share of an envelope that is still
    // waiting. If none is waiting, the button is grey as well, but the None text says why.
    m_content->getChildByPath({ GrabMenu, whyGrey })->setVisible(isWaiting && !paychecks().getCanGet());
    setLabel(*m_content, Count, Global::translate("red_envelopes_num", shares));
    // The difference goes below 0 once the time is over: 30 seconds later it is -30, which is
    // passed on as 0.
    setLabel(*m_content, Time, Global::translate("red_envelopes_time", str_kit::getTimeString(std::max(left, 0))));
}

// Kept apart from flushRedEnvelopesInfo, so that the list is rebuilt on events and not each time
// the countdown is refreshed.
void AllianceRedEnvelopesScene::flushRedEnvelopesRecord()
{
    auto records = paychecks().getRecords();
    m_records->reset(records, this);
    m_content->getChildByTag(NoRecords)->setVisible(records.empty());
}

Ref<Node> AllianceRedEnvelopesScene::createInfoNode(Object* item)
{
    auto* record = as<PaychecksRecord>(item);
    std::string text = Global::translate("red_envelopes_get_info_des", record->getPackerName(), nameOfProp(record->getPackchecksSid()));
    auto row = TableRow::create(columns, { text });
    // The handler keeps a copy of the id, so it doesn't need the record after this call.
    row->addButton("ty_91.png", Global::translate("red_envelopes_get_info"),
        [id = record->getRecordId()] { make<AllianceHandler>()->getPaychecksRecordDetail(id); });
    return row;
}

MenuItem::Handler AllianceRedEnvelopesScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Names that aren't in this table get the handler that PagedScreen has for them.
    return handlerNamed(name,
        { { "sendRedEnvelopes", { this, &AllianceRedEnvelopesScene::sendRedEnvelopes } },
            { "getRedEnvelopes", [](Object*) { make<AllianceHandler>()->grabPaychecks(); } },
            { "showRedEnvelopesInfo", [](Object*) { showRedEnvelopesInfo(); } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void AllianceRedEnvelopesScene::sendRedEnvelopes()
{
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    int sid = m_type->getValue();
    int shares = m_num->getValue();
    // Only the first obstacle is told: with neither box chosen, the player reads about the type.
    // The last test looks at the time alone, so an envelope blocks the next one until its time is
    // over, even if all its shares are taken.
    const char* obstacle = sid == DropDown::nothing ? "red_envelopes_tips_1"
        : shares == DropDown::nothing               ? "red_envelopes_tips_2"
        : secondsLeft() > 0                         ? "red_envelopes_tips_3"
                                                    : nullptr;
    if (obstacle)
        return showDialog(obstacle);
    // Keeps copies of both choices, so a later answer to the question sends what was chosen at the
    // tap, whatever the boxes show by then.
    auto sureSendRedEnvelopes = [sid, shares](Object*) { make<AllianceHandler>()->distributePaychecks(sid, shares); };
    // A member can take one share, so more shares than members can't all be taken. With 12
    // members, 5 or 10 shares are sent at once, while 15 or 20 need the player's consent first.
    if (shares <= static_cast<int>(alliance->getMemberArray().size()))
        return sureSendRedEnvelopes(nullptr);
    PromptDialogLayer::ask(Global::translate("red_envelopes_tips_4"), "continue_update", sureSendRedEnvelopes);
}

void AllianceRedEnvelopesScene::showRedEnvelopesInfo() { createDescribeInfo("red_envelopes_des_info", "red_envelopes_des_title"); }

void AllianceRedEnvelopesScene::keyBackSingleClicked()
{
    // One press closes one box. The screen gets the key only if neither box is open.
    for (const Ref<DropDown>& box : { m_type, m_num })
        if (box->isOpen())
            return box->close();
    PagedScreen::keyBackSingleClicked();
}

void AllianceRedEnvelopesScene::change(Object*, int code)
{
    // Tested first and left at once, so that nothing is refreshed on a screen that is about to
    // end.
    if (AllianceMembership::hasEnded(code))
        return endScreen(*this, nullptr);
    switch (code) {
    // A replaced player may come with other envelopes and records, so both parts are refreshed,
    // just as when the envelopes change.
    case LoginHandle::eventPlayerReplaced:
    case Alliance::eventPaychecks:
        flushRedEnvelopesInfo();
        return flushRedEnvelopesRecord();
    // The choices are cleared only when this event reports the sending, so they stay as they are
    // until then.
    case AllianceHandler::eventPaychecksSent:
        m_type->clear();
        m_num->clear();
    }
}

void AllianceRedEnvelopesScene::changeOO(Object*, int code, Object* members, Object* isOver)
{
    // The objects are used only after the code has been tested, since other events may bring other
    // types or none.
    if (code == AllianceHandler::eventPaychecksShares)
        ShowGetRedEnvelopesInfo::create(*as<Array>(members), as<Bool>(isOver)->value)->show(*this);
}

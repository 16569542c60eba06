/*
 * Lists the player's comrades between a head with their number and a foot with the buttons for
 * inviting and for rewards. Events from ComradeRecruitment and taps on the row for more both lead
 * to flush, which reads the comrades afresh, cuts them to m_shown and hands them to showList. For
 * that list hasNode tells which rows can stay, flashNode updates those, and createInfoNode builds
 * the others.
 */
#include "scene/social/LittleFriendsNode.h"

#include "common/FriendLimits.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "scene/EmptySign.h"
#include "scene/social/ComradeRecruitAwardScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/social/PlayerRow.h"
#include "scene/social/SharedGameToFriend.h"
#include "ui/BobbingMark.h"
#include "ui/MoreRow.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

enum HeadPart { HeadButtons = 1, Rules, Count }; // nodes of describeNode.ccbi
enum FootPart { FootButtons = 1, InviteCaption, RewardsCaption, Mark }; // nodes of little_friends_foot.ccbi
enum FootButton { Invite = 1, ShowRewards };

void showInfo() { createDescribeInfo("littleFriends_des2", "littleFriends_des_title"); }

void showState(PlayerRow& row, const ComradeInfo& one)
{
    std::string state = one.isOnline() ? Global::translate("online") : str_kit::getTimepage(one.getOfflineTime(), false);
    row.setLine(Global::translate("comrade_line", one.getLevel(), str_kit::getNumString(one.getBattlePower()), state),
        one.isOnline() ? Color3 { 120, 235, 120 } : Color3 { 215, 233, 244 });
}

} // namespace

bool LittleFriendsNode::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    m_head = LayoutReader::read("describeNode.ccbi").root;
    m_head->setPosition(0, size.height - m_head->getContentSize().height);
    setLabel(*m_head, Rules, Global::translate("littleFriends_des"));
    m_head->getChildByPath<MenuItem>({ HeadButtons, 1 })->setHandler([](Object*) { showInfo(); });
    addChild(m_head);
    m_foot = LayoutReader::read("little_friends_foot.ccbi").root;
    setLabel(*m_foot, InviteCaption, Global::translate("recruitGoto"));
    setLabel(*m_foot, RewardsCaption, Global::translate("recruitAward"));
    m_foot->getChildByPath<MenuItem>({ FootButtons, Invite })->setHandler([](Object*) { SharedGameToFriend::create()->slideIn(); });
    m_foot->getChildByPath<MenuItem>({ FootButtons, ShowRewards })->setHandler([](Object*) {
        ComradeRecruitAwardScene::create()->slideIn();
    });
    addChild(m_foot, 1);
    m_emptySign = addEmptySign(*this, "no_comrades", { size.width / 2, m_head->getPositionY() / 2 });
    // Comes last, since flush uses the head, the foot and the empty sign.
    flush();
    return true;
}

void LittleFriendsNode::change(Object* source, int code)
{
    RewardPage::change(source, code);
    if (code == ComradeRecruitment::eventComrades || code == ComradeRecruitment::eventAll || code == ComradeRecruitment::eventClaimed)
        flush();
}

void LittleFriendsNode::flush()
{
    const ComradeRecruitment::Comrades all = ComradeRecruitment::instance().getTheComradesInfoArray();
    const auto count = static_cast<int>(all.size());
    auto* label = m_head->getChildByTag<Label>(Count);
    label->setString(Global::translate("comardeNum", count, FriendLimits::mostComrades));
    label->setColor(count < FriendLimits::mostComrades ? Color3 { 255, 255, 255 } : Global::globalRed);
    ListItems items(std::vector(all.begin(), all.begin() + std::min(count, m_shown)));
    // With 45 comrades and 20 shown, the list has 20 rows and the row for more. Two taps raise
    // m_shown to 60, which shows all 45 and drops that row. The row also goes once m_shown reaches
    // the limit, whatever the count.
    if (count > m_shown && m_shown < FriendLimits::mostComrades)
        items.push_back(m_more);
    // The list fills what head and foot leave free. With the head at 700, a foot 80 high and a gap
    // of 10, the list starts at 90 and is 700 - 10 - 90 = 600 high.
    const float foot = m_foot->getContentSize().height + gap;
    showList(items, m_head->getPositionY() - gap - foot, foot);
    m_emptySign->setVisible(all.empty());
    Node* mark = m_foot->getChildByTag(Mark);
    mark->setVisible(ComradeRecruitAwardScene::isHaveComradesRecruitAward());
    bobMark(mark);
}

void LittleFriendsNode::showMore()
{
    m_shown += pageLength;
    flush();
}

Ref<Node> LittleFriendsNode::createInfoNode(Object* item)
{
    const auto* one = as<ComradeInfo>(item);
    // The list holds only comrades and m_more, so an item that is no comrade is the row for more.
    if (!one)
        return createMoreRow({ this, &LittleFriendsNode::showMore });
    auto row = PlayerRow::create(one->getHeadSid(), one->getFrameSid(), one->getName(), " ");
    row->leaveOut(PlayerMessageInfoScene::Report | PlayerMessageInfoScene::BlackList);
    showState(*row, *one);
    return row;
}

// The tag of the row that shows the comrade with this name and picture, or newCell. flashNode updates the rest of the row.
int LittleFriendsNode::hasNode(Object* item, const Cells& cells)
{
    // Compares just what flashNode can't change in a row: a new level, battle power or online
    // state keeps the row, while a new name or picture needs a new one.
    auto faceOf = [](const ComradeInfo& one) { return std::tuple(one.getSid(), one.getName(), one.getHeadSid(), one.getFrameSid()); };
    const auto* one = as<ComradeInfo>(item);
    // m_more is no ComradeInfo, so it never matches and gets a new cell.
    for (const auto& [tag, shown] : cells)
        if (const auto* other = as<ComradeInfo>(shown); one && other && faceOf(*one) == faceOf(*other))
            return tag;
    return newCell;
}

// Both casts rely on hasNode, which matches comrades only with cells of comrades.
void LittleFriendsNode::flashNode(Object* item, Node* cell) { showState(*as<PlayerRow>(cell), *as<ComradeInfo>(item)); }

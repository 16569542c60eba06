/*
 * Fills the member table with rows of name, level, power, last login and office, and puts a button
 * for leaving below it. init() lets MemberTable build the head and the list before it adds the
 * count and calls show(). Later events reach show() through MemberTable, and the list turns its
 * items into rows with createInfoNode().
 */
#include "scene/alliance/MemberList.h"

#include "dialogs/ZOrder.h"
#include "engine/text/Label.h"
#include "kit/str_kit.h"
#include "scene/alliance/AllianceMemberSettingScene.h"
#include "scene/alliance/DismissForm.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {

// Named on its own because createInfoNode() puts a picture there: a row gets four texts for five
// columns, and the office fills the last.
constexpr TableRow::Column office { "alliance_scene_member_duty", 292, 66, true };
const TableRow::Columns columns { { "alliance_scene_member_list", 16, 190 }, { "RankScene_level", 232, 50, true },
    { "alliance_scene_Power", 374, 92, true }, { "alliance_scene_member_login", 474, 96, true }, office };

std::string lastSeen(const MemberInfo& member)
{
    int days = member.getLoginTime();
    // A value of 0 gives the text for the last 24 hours, while 3 goes into the text for days away.
    return days < 1 ? Global::translate("alliance_scene_24h") : Global::translate("alliance_scene_day_away", days);
}

} // namespace

bool MemberList::init(Size size)
{
    if (!MemberTable::init(size, columns))
        return false;
    addCount(*m_list);
    show();
    return true;
}

void MemberList::addCount(PagedList& list)
{
    auto count = Label::create("", Global::globalDefaultFont, 21);
    count->setAnchorPoint(0, 0.5f);
    count->setPosition(8, PagedList::footHeight / 2);
    list.addChild(count);
    // Reads the alliance anew at each refresh: with 12 entries and getMemberCount() at 30 the
    // label ends in 12/30. Without an alliance it keeps its last text.
    keepFresh(count, [](Node& label) {
        if (const Alliance* alliance = Alliance::own())
            static_cast<Label&>(label).setString(Global::translate("members") + " " + std::to_string(alliance->getMemberArray().size())
                + "/" + std::to_string(alliance->getMemberCount()));
    });
}

void MemberList::show()
{
    MemberTable::show();
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    // Chosen again at each show(), so a change of office also swaps the button between dissolving
    // and leaving.
    if (alliance->getOwnMilitaryRank() == MemberInfo::Leader)
        m_list->setFootButton("alliance_leave.png", "alliance_leave_s.png", Global::translate("alliance_scene_dismiss_alliance_title"),
            [] { DismissForm::create()->show(ZOrder::pages, DismissForm::Motion::Zoom); });
    else
        m_list->setFootButton("alliance_leave.png", "alliance_leave_s.png", Global::translate("alliance_scene_quit_alliance_title"),
            &AllianceMemberSettingScene::exitAlliance);
}

Ref<Node> MemberList::createInfoNode(Object* item)
{
    auto* member = as<MemberInfo>(item);
    auto row = TableRow::create(columns,
        { member->getMemberName(), std::to_string(member->getLevel()), str_kit::getNumString(member->getPower()), lastSeen(*member) });
    row->addPicture(office, officePicture(*member));
    markOwn(*row, *member);
    row->onTap([name = member->getMemberName()] { PlayerMessageInfoScene::ask(name); });
    row->addButton("ty_94.png", {}, [id = member->getMemberId()] {
        if (auto popup = AllianceMemberSettingScene::create(id))
            popup->show();
    });
    return row;
}

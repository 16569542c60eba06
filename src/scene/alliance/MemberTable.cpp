/*
 * Builds a head of columns with a list below it and refills the list from the alliance when one of
 * the handled events arrives. init() only lays out the parts; the first call of show() is left to
 * the derived class. change() and changeO() call the virtual show(), so an override takes part in
 * each refresh.
 */
#include "scene/alliance/MemberTable.h"

#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"
#include "ui/ListPlace.h"

using namespace engine;

bool MemberTable::init(Size size, const TableRow::Columns& columns)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    // The order counts: showHead() reads the content size, and the list gets the height that the
    // head leaves.
    showHead(columns);
    m_list = PagedList::create({ listWidth, size.height - m_head->getContentSize().height }, this, "no_person");
    m_list->setPosition(m_head->getPositionX(), 0);
    addChild(m_list);
    return true;
}

void MemberTable::showHead(const TableRow::Columns& columns)
{
    // A second call replaces the head, for instance with other columns, and leaves the list as it
    // is.
    if (m_head)
        m_head->removeFromParent();
    m_head = TableRow::createHead(columns);
    Size size = getContentSize();
    m_head->setPosition((size.width - listWidth) / 2, size.height - m_head->getContentSize().height);
    addChild(m_head);
}

void MemberTable::show()
{
    if (const Alliance* alliance = Alliance::own())
        m_list->setItems(alliance->getSortedMembers(getOrder()));
}

const char* MemberTable::officePicture(const MemberInfo& member)
{
    switch (member.getMilitaryRank()) {
    case MemberInfo::Ordinary:
        return "ty_100.png";
    case MemberInfo::Deputy:
        return "ty_96.png";
    }
    // Ranks other than the two above, Leader among them, end here.
    return "ty_98.png";
}

void MemberTable::markOwn(TableRow& row, const MemberInfo& member)
{
    if (member.getMemberId() == Global::player->getId())
        row.setTextColor(Global::globalGreen);
}

void MemberTable::change(Object*, int code)
{
    switch (code) {
    case Alliance::eventMemberAdded:
    case Alliance::eventMemberRemoved:
    case Alliance::eventMemberRenamed:
    case Alliance::eventMemberOnline:
    case Alliance::eventMemberDonated:
    case Alliance::eventLevel: // a higher level makes room for more members
    case LoginHandle::eventPlayerReplaced:
        show();
    }
}

void MemberTable::changeO(Object*, int code, Object*)
{
    if (code == Alliance::eventOffice)
        show();
}

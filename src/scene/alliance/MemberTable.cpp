#include "scene/alliance/MemberTable.h"

#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/login/LoginHandle.h"
#include "sample/role/Player.h"

using namespace engine;

bool MemberTable::init(Size size, const TableRow::Columns& columns)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    showHead(columns);
    m_list = PagedList::create({ width, size.height - m_head->getContentSize().height }, this, "no_person");
    m_list->setPosition(m_head->getPositionX(), 0);
    addChild(m_list);
    return true;
}

void MemberTable::showHead(const TableRow::Columns& columns)
{
    if (m_head)
        m_head->removeFromParent();
    m_head = TableRow::createHead(columns);
    Size size = getContentSize();
    m_head->setPosition((size.width - width) / 2, size.height - m_head->getContentSize().height);
    addChild(m_head);
}

void MemberTable::setFootButton(const char* picture, const char* pressed, const std::string& caption, std::function<void()> tapped)
{
    constexpr float scale = 0.85f;
    if (m_footMenu)
        m_footMenu->removeFromParent();
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName(picture), Sprite::createWithSpriteFrameName(pressed), nullptr,
        [tapped = std::move(tapped)](Object*) { tapped(); });
    Size size = button->getContentSize();
    auto label = Label::create(caption, Global::globalDefaultFontBold, 23);
    fit(*label, size.width - 20);
    label->setPosition(size.width / 2, size.height / 2 + 2);
    button->addChild(label, 1);
    button->setScale(scale);
    button->setPosition(width - scale * size.width / 2, PagedList::footHeight / 2);
    m_footMenu = Menu::createWithItem(button);
    m_footMenu->setPosition(0, 0);
    m_list->addChild(m_footMenu);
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
    case Alliance::eventLevel: // room for more of them
    case LoginHandle::eventPlayerReplaced:
        show();
    }
}

void MemberTable::changeO(Object*, int code, Object*)
{
    if (code == Alliance::eventOffice)
        show();
}

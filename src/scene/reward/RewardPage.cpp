/*
 * Gives reward pages their size, a flush() on two shared events, and a single list that they fill
 * through showList().
 */
#include "scene/reward/RewardPage.h"

#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "scene/activity/ActivityRow.h"

using namespace engine;

bool RewardPage::init(Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    return true;
}

void RewardPage::change(Object*, int code)
{
    if (code == PlayerPushes::eventLimitedAwards || code == LoginHandle::eventPlayerReplaced)
        flush();
}

void RewardPage::showList(const ListItems& items, float height, float bottom)
{
    // Later calls just swap the items: `height`, `bottom` and the scroll to a claim take effect at
    // the first call alone.
    if (m_list)
        return m_list->reset(items, this);
    m_list = BuildScrollView::create({ getContentSize().width, height }, items, this, 6, {}, 4);
    m_list->setPosition(0, bottom);
    addChild(m_list);
    ActivityRow::scrollToClaim(*m_list);
}

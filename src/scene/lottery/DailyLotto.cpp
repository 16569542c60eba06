/*
 * Offers two pages of draws, where the entry of `panels` at a page's index decides which kind of
 * draw its LottoPanel gets. Each change of page passes through choose(), and showMarks() runs at
 * the start, after a draw and when the player has been replaced.
 */
#include "scene/lottery/DailyLotto.h"

#include "classLoad/ClassLoader.h"
#include "game/login/LoginHandle.h"
#include "game/reward/DailyRewardHandler.h"
#include "scene/lottery/LottoPanel.h"

using namespace engine;

namespace {

Delegating<DailyLotto> dailyLotto("DailyLotto");

constexpr LottoHandler::Panel panels[] { LottoHandler::Low, LottoHandler::High };

} // namespace

Ref<DailyLotto> DailyLotto::create() { return createNode<DailyLotto>(); }

bool DailyLotto::init()
{
    if (!PagedScreen::init("daily_lotto", { "daily_low_lotto", "daily_high_lotto" }))
        return false;
    choose(FirstPage);
    showMarks();
    return true;
}

Ref<Node> DailyLotto::makePage(Page page)
{
    m_panels[page] = LottoPanel::create(panels[page]);
    return m_panels[page];
}

void DailyLotto::choose(Page page)
{
    // While the shown panel is still opening, the wish to change the page is dropped, not
    // postponed. The pointer is null until makePage() has run for that page.
    const LottoPanel* shown = m_panels[getPage()].get();
    if (shown && shown->isOpening())
        return;
    PagedScreen::choose(page);
    // Used unchecked, so makePage() must have filled this entry by now.
    m_panels[page]->coverOpened();
}

// Marks a page if its draw is free, or if boxes wait to be opened there.
void DailyLotto::showMarks()
{
    for (Page page : { FirstPage, SecondPage })
        showMark(page, LottoHandler::isFree(panels[page]) || LottoHandler::isWaiting(panels[page]));
}

void DailyLotto::change(Object* source, int code)
{
    PagedScreen::change(source, code);
    if (code == DailyRewardHandler::eventDrawn || code == LoginHandle::eventPlayerReplaced)
        showMarks();
}

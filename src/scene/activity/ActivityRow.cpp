/*
 * Fills a list row from a layout with a title, rewards and progress, and puts a word or one button
 * at its right. init() has to succeed first, because the other methods find their nodes through
 * the root it stores. The right side belongs to whichever call came last: offerClaim() and
 * offerWay() go through offer(), which uses tell() to write the caption and clear the buttons.
 */
#include "scene/activity/ActivityRow.h"

#include "decor/BalancedLines.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/activity/AwardIcons.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Title = 1, Progress, Word, Buttons = 5 }; // nodes of commonGetAwardNode.ccbi
enum Button { Claim = 1, Way };
constexpr float roomForCaption = 112;
constexpr Color3 met { 120, 235, 120 };

} // namespace

bool ActivityRow::init(const std::string& title, const std::vector<AwardObj>& awards)
{
    if (!Node::init())
        return false;
    setContentSize(listWidth, height);
    m_root = LayoutReader::read("commonGetAwardNode.ccbi").root;
    addChild(m_root);
    auto* label = m_root->getChildByTag<Label>(Title);
    label->setString(title);
    fit(*label, 470);
    AwardIcons::commonCreateAwardIcon(*m_root, awards);
    return true;
}

void ActivityRow::setProgress(int current, int total)
{
    auto* label = m_root->getChildByTag<Label>(Progress);
    // Progress beyond the goal is cut off: 12 out of 10 is passed to the text as 10 and 10.
    label->setString(Global::translate("recharge_total_day_new", std::min(current, total), total));
    if (current >= total)
        label->setColor(met);
}

void ActivityRow::offerClaim(MenuItem::Handler claim, bool isDone)
{
    offer(Claim, "getAward", std::move(claim));
    m_root->getChildByPath<MenuItem>({ Buttons, Claim })->setEnabled(isDone);
}

void ActivityRow::offerWay(const char* caption, MenuItem::Handler way) { offer(Way, caption, std::move(way)); }

void ActivityRow::scrollToClaim(const BuildScrollView& list)
{
    scrollToFirst(list, [](Node& cell) {
        auto* row = as<ActivityRow>(&cell);
        // Cells that aren't an ActivityRow don't match, nor do rows whose claim button is hidden
        // or disabled.
        auto* claim = row ? row->m_root->getChildByPath<MenuItem>({ Buttons, Claim }) : nullptr;
        return claim && claim->isVisible() && claim->isEnabled();
    });
}

void ActivityRow::offer(int button, const char* caption, MenuItem::Handler handler)
{
    // This has to come before setVisible(true), since tell() hides both buttons, including the one
    // offered here.
    tell(caption, { 255, 255, 255 });
    auto* item = m_root->getChildByPath<MenuItem>({ Buttons, button });
    item->setVisible(true);
    item->setHandler(std::move(handler));
}

void ActivityRow::tell(const char* word, Color3 color)
{
    for (int button : { Claim, Way })
        m_root->getChildByPath({ Buttons, button })->setVisible(false);
    auto* label = m_root->getChildByTag<Label>(Word);
    label->setString(Global::translate(word));
    label->setColor(color);
    fit(*label, roomForCaption);
}

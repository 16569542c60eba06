/*
 * Keeps the results of sweeps as one flat list of rows and draws them in a scrolling view. add()
 * appends a heading, optional captions and the rewards, then hands all rows to the view and
 * scrolls to the new heading. The type of a row's object tells createInfoNode() what to draw: an
 * Integer is a heading, a String a caption and an AwardItem a reward.
 */
#include "scene/campaign/SweepList.h"

#include "common/MonthCardGifts.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Icon = 1, Name, Amount, Bonus, Badge, Frame }; // nodes of sweep_reward.ccbi

Ref<Node> makeHead(const std::string& text, float width)
{
    auto row = Node::create();
    row->setContentSize(width, 40);
    auto ground = NineSlice::createWithSpriteFrameName("ty_58.png");
    ground->setContentSize(row->getContentSize());
    ground->setPosition(width / 2, 20);
    row->addChild(ground);
    auto label = Label::create(text, "Helvetica-Bold", 22);
    label->setColor({ 255, 224, 138 });
    label->setPosition(width / 2, 20);
    row->addChild(label);
    return row;
}

// The caption above the rewards of one of several sweeps, or of a point in a swept chapter
Ref<Node> makeCaption(const std::string& text, float width)
{
    auto row = Node::create();
    row->setContentSize(width, 32);
    auto label = Label::create(text, "Helvetica", 20);
    label->setColor({ 248, 175, 18 });
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(16, 16);
    row->addChild(label);
    return row;
}

} // namespace

bool SweepList::init(Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    m_list = BuildScrollView::create(size, {}, this, 4);
    addChild(m_list);
    return true;
}

void SweepList::add(const SweepResult& result)
{
    // The index of the heading that is pushed next, and so the row to scroll to: with 8 rows
    // present, the new result starts at row 8.
    std::size_t known = m_rows.size();
    std::size_t times = result.awards.size();
    m_rows.push_back(make<Integer>(static_cast<int>(times)));
    for (std::size_t i = 0; i < times; ++i) {
        // Indexes count from 0 and captions from 1. A single sweep without indexes gets no
        // caption, as the heading says enough.
        if (!result.indexes.empty())
            m_rows.push_back(make<String>(Global::translate("allwipeout_award_time", result.indexes[i] + 1)));
        else if (times > 1)
            m_rows.push_back(make<String>(Global::translate("wipeout_award_time", static_cast<int>(i + 1))));
        std::vector<Ref<Object>> awards = AwardObj::asObjects(AwardObj::addUp(result.awards[i]));
        // Doubled sweeps come first: with doubled = 2, the rewards of sweeps 0 and 1 are marked.
        // The pointers must be taken before the move below empties the Refs; they stay valid
        // because m_rows keeps the objects alive.
        if (static_cast<int>(i) < result.doubled)
            std::ranges::transform(awards, std::inserter(m_doubled, m_doubled.end()), &Ref<Object>::get);
        std::ranges::move(awards, std::back_inserter(m_rows));
    }
    m_list->reset(m_rows, this);
    scrollTo(known);
}

void SweepList::scrollTo(std::size_t row)
{
    // Only cells with a tag of 0 or more use up the count, so other children of the container
    // don't shift the result. If there are too few cells, nothing scrolls.
    for (const Ref<Node>& cell : m_list->getContainer()->getChildren())
        if (cell->getTag() >= 0 && row-- == 0)
            return ::scrollTo(*m_list, *cell);
}

Ref<Node> SweepList::createInfoNode(Object* item)
{
    float width = getContentSize().width;
    if (auto* times = as<Integer>(item))
        return makeHead(Global::translate("wipeout_award_title", times->value), width);
    if (auto* caption = as<String>(item))
        return makeCaption(caption->value, width);
    const AwardObj& award = as<AwardItem>(item)->value;
    Ref<Node> row = LayoutReader::read("sweep_reward.ccbi").root;
    RewardLook look = RewardLook::of(award);
    look.picture({ row->getChildByTag<Sprite>(Icon), row->getChildByTag<Sprite>(Frame), row->getChildByTag<Sprite>(Badge) }, 46, 24);
    setLabel(*row, Name, look.name);
    auto* amount = row->getChildByTag<Label>(Amount);
    amount->setString("x " + std::to_string(award.getNum()));
    bool isLearnt = award.getType() == AwardObj::Experience && award.getExpUp();
    if (isLearnt || m_doubled.contains(item))
        amount->setColor(Global::globalGreen);
    if (isLearnt && Global::player->hasMonthCard())
        setLabel(*row, Bonus, Global::translate("exp_get_buff_show_month_card", MonthCardGifts::moreExperience));
    // A row of 500 in a list of 460 sticks out by 40, so the amount and the bonus move 40 to the
    // left. A narrower row stays as it is.
    float excess = std::max(row->getContentSize().width - width, 0.f);
    for (int atTheEnd : { Amount, Bonus })
        row->getChildByTag(atTheEnd)->setPositionX(row->getChildByTag(atTheEnd)->getPositionX() - excess);
    return row;
}

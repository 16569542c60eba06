/*
 * Shows the members with what each has donated in one period. An entry of periods ties together
 * the sort order, the getter and the caption, so choose only has to store a pointer to it and
 * redraw. The foot button opens a pane with the other periods, and the answer leads back to
 * choose.
 */
#include "scene/alliance/DonationList.h"

#include "kit/str_kit.h"
#include "scene/alliance/PeriodChoice.h"

using namespace engine;

namespace {

constexpr TableRow::Column office { "alliance_scene_member_duty", 40, 70, true };

// The head and the rows both take their columns from here, which keeps them aligned. Only the
// caption of the donation column varies.
TableRow::Columns columnsFor(const char* value)
{
    return { { "alliance_scene_member_list", 90, 200 }, { "RankScene_level", 330, 60, true }, { "alliance_scene_Power", 426, 104, true },
        { value, 536, 110, true }, office };
}

} // namespace

// The total has to stay last, because init takes the last entry as the period to begin with.
const DonationList::Period DonationList::periods[] = {
    { Alliance::ByDay, &MemberInfo::getDailyDonateValue, "alliance_scene_day_contribution" },
    { Alliance::ByWeek, &MemberInfo::getWeekDonateValue, "alliance_scene_week_contribution" },
    { Alliance::ByMonth, &MemberInfo::getMonthDonateValue, "alliance_scene_month_contribution" },
    { Alliance::ByAllDonations, &MemberInfo::getDonateValue, "alliance_scene_total_contribution" },
};

bool DonationList::init(Size size)
{
    const Period& inAll = *std::rbegin(periods);
    if (!MemberTable::init(size, columnsFor(inAll.caption)))
        return false;
    choose(inAll);
    return true;
}

void DonationList::choose(const Period& period)
{
    // Must be set before show: getOrder and createInfoNode dereference it, and it is null until
    // the first call.
    m_period = &period;
    showHead(columnsFor(period.caption));
    m_list->setFootButton("ty_40.png", "ty_41.png", Global::translate(period.caption) + " ▾", [this] { offerPeriods(); });
    show();
    m_list->turnTo(1);
}

void DonationList::offerPeriods()
{
    std::vector<const Period*> others;
    std::vector<const char*> captions;
    // Comparing addresses works because m_period points into this same array.
    for (const Period& period : periods)
        if (&period != m_period) {
            others.push_back(&period);
            captions.push_back(period.caption);
        }
    // others and captions are filled in step, so the place of a caption finds its period. With the
    // week chosen they hold day, month and total, and place 1 gives the month. The weak reference
    // makes a late answer harmless if the list has gone.
    m_choice = ::offerPeriods(captions, [self = Weak<DonationList>(this), others](int place) {
        if (Ref<DonationList> list = self.lock())
            list->choose(*others[static_cast<std::size_t>(place)]);
    });
}

void DonationList::onExit()
{
    // Closes the pane with the list, as its answer would have no list to change.
    if (Ref<GlassPane> choice = m_choice.lock())
        choice->close();
    MemberTable::onExit();
}

Ref<Node> DonationList::createInfoNode(Object* item)
{
    auto* member = as<MemberInfo>(item);
    // There are four values for five columns; the last column, the office, gets a picture instead.
    auto row = TableRow::create(columnsFor(m_period->caption),
        { member->getMemberName(), std::to_string(member->getLevel()), str_kit::getNumString(member->getPower()),
            std::to_string((member->*m_period->value)()) });
    row->addPicture(office, officePicture(*member));
    markOwn(*row, *member);
    return row;
}

/*
 * Lists donors with level, power, gift and office for one period. `show` hands the period's
 * ranking to the paged list, which gets its rows from `createInfoNode`. With a choice, a foot
 * button opens a menu of the other periods, and `choose` switches to the one picked. Events about
 * ranks or members just call `show` again, so the period stays.
 */
#include "scene/alliancewar/DonorList.h"

#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/alliance/PeriodChoice.h"
#include "ui/ListPlace.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

// Has a name of its own because its cell holds a picture: a row passes four texts for the five
// columns, and `addPicture` fills this one.
constexpr TableRow::Column office { "alliance_scene_member_duty", 40, 70, true };
const TableRow::Columns columns { { "alliance_scene_member_list", 90, 200 }, { "RankScene_level", 330, 60, true },
    { "alliance_scene_Power", 426, 104, true }, { "alliance_donate_material", 536, 110, true }, office };

// Where the player can't choose another period, the table's head names the period.
TableRow::Columns columnsOfToday()
{
    // The index of the donated material in `columns`. It must change if a column is put before it.
    constexpr std::size_t given = 3;
    TableRow::Columns today = columns;
    today[given].caption = "alliance_day_donate_ranking";
    return today;
}

// In the order of the periods from Day to Total, without gaps, because `captionOf` subtracts Day
// to get the index. Day itself gives index 0.
constexpr const char* captions[] { "alliance_day_ranking", "alliance_week_ranking", "alliance_month_ranking", "alliance_total_ranking" };
const char* captionOf(int period) { return captions[period - AllianceWarResource::Day]; }

const char* officePicture(int militaryRank)
{
    // Ordinary members and deputies have their own pictures, and any other rank gets the last one.
    return militaryRank == MemberInfo::Ordinary ? "ty_100.png" : militaryRank == MemberInfo::Deputy ? "ty_96.png" : "ty_98.png";
}

} // namespace

bool DonorList::init(Size size, AllianceWarResource::RankType period, bool hasChoice)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    // The head takes the top and the list all that is left: with a height of 600 and a head of 40,
    // the list is 560 high.
    Ref<Node> head = TableRow::createHead(hasChoice ? columns : columnsOfToday());
    head->setPosition((size.width - listWidth) / 2, size.height - head->getContentSize().height);
    addChild(head);
    m_list = PagedList::create({ listWidth, head->getPositionY() }, this, "alliance_nobody_donated");
    m_list->setPosition(head->getPositionX(), 0);
    addChild(m_list);
    m_period = period;
    if (hasChoice)
        choose(period);
    show();
    return true;
}

// The ranking is dereferenced without a check, so `m_period` must be a period for which the
// resource has an array.
void DonorList::show() { m_list->setItems(*AllianceWar::instance().getResource().getRankArrayByType(m_period)); }

void DonorList::choose(int period)
{
    m_period = period;
    m_list->setFootButton("ty_40.png", "ty_41.png", Global::translate(captionOf(period)) + " ▾", [this] { offerOthers(); });
    show();
    // Another period starts at its first page. This isn't in `show`, which also runs on events
    // while the player may be reading a later page.
    m_list->turnTo(1);
}

void DonorList::offerOthers()
{
    // `others` and `texts` grow together, so a place in the menu is an index into both. While the
    // first period is shown, place 0 stands for the second.
    std::vector<int> others;
    std::vector<const char*> texts;
    for (int period = AllianceWarResource::Day; period <= AllianceWarResource::Total; ++period)
        if (period != m_period) {
            others.push_back(period);
            texts.push_back(captionOf(period));
        }
    // The menu holds the list weakly, so a tap does nothing if the list has gone in the meantime.
    m_choice = offerPeriods(texts, [self = Weak<DonorList>(this), others](int place) {
        if (Ref<DonorList> list = self.lock())
            list->choose(others[static_cast<std::size_t>(place)]);
    });
}

void DonorList::onExit()
{
    // The menu isn't owned by this node, so it would stay open over whatever follows. The lock
    // gives null when it has already gone.
    if (Ref<GlassPane> choice = m_choice.lock())
        choice->close();
    GameScreen::onExit();
}

Ref<Node> DonorList::createInfoNode(Object* item)
{
    auto* donor = as<AllianceWarResourceDonateRank>(item);
    const std::string given = str_kit::getNumString(donor->getIntegral());
    // Null when the player has no alliance or the donor is no longer in it. The row then falls
    // back on the data stored with the donation.
    const MemberInfo* member = Alliance::own() ? Alliance::own()->getMember(donor->getPlayerID()) : nullptr;
    // the member's own data can be newer than those in the list of donors
    const std::string& name = member ? member->getMemberName() : donor->getName();
    const int level = member ? member->getLevel() : donor->getLevel();
    const int power = member ? member->getPower() : donor->getFightPower();
    auto row = TableRow::create(columns, { name, std::to_string(level), str_kit::getNumString(power), given });
    row->addPicture(office, officePicture(member ? member->getMilitaryRank() : donor->getMilitaryRank()));
    if (donor->getPlayerID() == Global::player->getId())
        row->setTextColor(Global::globalGreen);
    return row;
}

void DonorList::change(Object*, int code)
{
    switch (code) {
    case AllianceWar::eventRanks:
    case Alliance::eventMemberRenamed:
    case Alliance::eventMemberOnline: // comes, too, when a member has become stronger
    case LoginHandle::eventPlayerReplaced:
        show();
    }
}

void DonorList::changeO(Object*, int code, Object*)
{
    if (code == Alliance::eventOffice)
        show();
}

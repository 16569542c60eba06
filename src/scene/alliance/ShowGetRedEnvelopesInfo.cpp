/*
 * Ranks the finders of a red envelope by amount and lists them in a table. init() writes the ranks
 * into the member objects before it adds the table, because createInfoNode() reads them for the
 * text and colour of a row.
 */
#include "scene/alliance/ShowGetRedEnvelopesInfo.h"

#include "engine/base/Values.h"
#include "game/alliance/LuckyMember.h"
#include "scene/social/RankRow.h"
#include "ui/TableRow.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of alliance_red_getInfo_node.ccbi
constexpr int rowsPlace = 1;
constexpr int untouched = 2;

const TableRow::Columns columns { { "red_envelopes_luck", 80, 130, true }, { "RankScene_name", 170, 270 }, { "gem", 530, 110, true } };

} // namespace

bool ShowGetRedEnvelopesInfo::init(const Array& members, bool isOver)
{
    if (!PopupScreen::init("alliance_red_getInfo_node.ccbi"))
        return false;
    m_isOver = isOver;
    std::vector<Ref<LuckyMember>> sorted;
    // Goes backwards so that, with the stable sort, the later of two equal finds ranks first: A 5,
    // B 9, C 5 becomes B, C, A. i stays one above the index because an unsigned counter can't fall
    // below 0.
    for (std::size_t i = members.size(); i > 0; --i)
        sorted.emplace_back(members.at<LuckyMember>(i - 1));
    std::ranges::stable_sort(sorted, std::greater(), &LuckyMember::getGemNum);
    int rank = 0;
    for (const Ref<LuckyMember>& member : sorted)
        member->setRank(++rank);

    setShown({ untouched }, sorted.empty());
    TableRow::addTable(*part({ rowsPlace }), columns, sorted, this);
    return true;
}

Ref<Node> ShowGetRedEnvelopesInfo::createInfoNode(Object* item)
{
    auto* member = as<LuckyMember>(item);
    // Until the envelope is over, rank 1 is shown as a plain number.
    bool isLuckiest = m_isOver && member->getRank() == 1;
    std::string place = isLuckiest ? Global::translate("red_envelopes_luck_best") : std::to_string(member->getRank());
    auto row = TableRow::create(columns, { place, member->getName(), std::to_string(member->getGemNum()) });
    for (Label* text : row->getTexts())
        RankRow::setRankLabelColor(*text, member->getRank());
    return row;
}

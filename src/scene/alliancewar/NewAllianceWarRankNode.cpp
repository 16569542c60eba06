/*
 * Lays out a table of fighters: a head row, the player's own row if asked for, and a scrolling
 * list in the height that is left. init keeps the ranks, getShowArray cuts them to the pages
 * opened so far, and the list gets a row for each item from createInfoNode. An item that isn't a
 * fighter becomes the row whose press calls showMore, which raises the page count and resets the
 * list.
 */
#include "scene/alliancewar/NewAllianceWarRankNode.h"

#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/social/RankRow.h"
#include "ui/ListPlace.h"
#include "ui/MoreRow.h"
#include "ui/TableRow.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float margin = 12, gap = 6;
constexpr const char* medals[] { "first.png", "second.png", "third.png" };
constexpr TableRow::Column place { "RankScene_rank", 44, 70, true };
const TableRow::Columns columns { place, { "RankScene_name", 92, 190 }, { "new2AllianceWarText_18", 344, 100, true },
    { "new2AllianceWarText_19", 450, 100, true }, { "new2AllianceWarText_30", 552, 92, true } };

std::vector<std::string> textsOf(const allianceWarRankPlayer& player)
{
    return { std::to_string(player.getRank()), player.getName(), str_kit::getNumString(player.getPower()),
        std::to_string(player.getKillNum()), std::to_string(player.getWinNum()) };
}

} // namespace

bool NewAllianceWarRankNode::init(Size size, const Ranks& ranks, bool hasOwnPlace)
{
    if (!Node::init())
        return false;
    m_ranks = ranks;
    float top = size.height;
    // top is the upper edge of the free room. Each row lowers it by its own height and then by the
    // gap, so what remains after the last row is the list's height plus the margin below it.
    auto add = [&](const Ref<Node>& row) {
        top -= row->getContentSize().height;
        row->setPosition(listLeft, top);
        addChild(row);
        top -= gap;
    };
    add(TableRow::createHead(columns));
    if (hasOwnPlace)
        add(createOwnPlace());
    m_list = BuildScrollView::create({ listWidth, top - margin }, getShowArray(), this, 6, {}, 0);
    m_list->setPosition(listLeft, margin);
    addChild(m_list);
    return true;
}

Ref<Node> NewAllianceWarRankNode::createOwnPlace() const
{
    const std::string& name = Global::player->getName();
    const std::string none = Global::translate("null_data");
    // The player is found by name. If he isn't among the ranks, his row holds his name and the
    // null text in the other four columns.
    auto own = std::ranges::find(m_ranks, name, &allianceWarRankPlayer::getName);
    auto row = TableRow::create(columns, own == m_ranks.end() ? std::vector { none, name, none, none, none } : textsOf(**own));
    row->setTextColor(Global::globalGreen);
    for (Label* text : row->getTexts())
        text->setFontName(Global::globalDefaultFontBold);
    return row;
}

ListItems NewAllianceWarRankNode::getShowArray() const
{
    constexpr std::size_t pageLength = 20;
    ListItems items(m_ranks);
    // With 45 ranks, the first page shows 20 and the extra row, the second 40 and the extra row,
    // and the third all 45 without it. The comparison is strict, so exactly 20 ranks get no extra
    // row.
    if (items.size() > m_pages * pageLength) {
        items.resize(m_pages * pageLength);
        items.push_back(make<Object>()); // becomes the row that shows more fighters
    }
    return items;
}

void NewAllianceWarRankNode::showMore()
{
    ++m_pages;
    m_list->reset(getShowArray(), this);
}

Ref<Node> NewAllianceWarRankNode::createInfoNode(Object* item)
{
    auto* player = as<allianceWarRankPlayer>(item);
    if (!player)
        return createMoreRow([this](Object*) { showMore(); });
    const int rank = player->getRank();
    const bool hasMedal = rank <= static_cast<int>(std::size(medals));
    auto row = TableRow::create(columns, textsOf(*player));
    for (Label* text : row->getTexts())
        RankRow::setRankLabelColor(*text, rank);
    if (hasMedal) {
        // Rank 1 takes medals[0] and rank 3 takes medals[2]. The number is hidden because the
        // picture goes into the same column.
        row->getTexts().front()->setVisible(false);
        row->addPicture(place, medals[rank - 1]);
    }
    return row;
}

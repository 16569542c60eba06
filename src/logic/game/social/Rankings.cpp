/*
 * Keeps the ranking pages that have come from the server and joins them into one list. readPage()
 * files a page, nextPage() tells which one to ask for next, and rows() reads them in order.
 * refresh() empties all rankings together, after which nextPage() starts again at 0.
 */
#include "game/social/Rankings.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <set>

using namespace engine;

void Rankings::refresh()
{
    constexpr int secondsToKeep = 60;
    int now = client::currentTimeSeconds();
    const Player& player = *Global::player;
    // Of the values, only these two are compared; names and levels are compared in each ranking.
    // One without an own row counts as true.
    bool isTrue = isOwnValue(Power, player.getFightScore()) && isOwnValue(Honour, player.getHonorScore())
        && std::ranges::all_of(m_rankings, [&player](const Ranking& ranking) {
               return !ranking.own || (ranking.own->name == player.getName() && ranking.own->intValue == player.getLevel());
           });
    // 60 seconds after the last emptying the pages still stay, at 61 they go.
    if (isTrue && now - m_flashTime <= secondsToKeep)
        return;
    m_flashTime = now;
    for (Ranking& ranking : m_rankings)
        ranking = {};
}

void Rankings::readPage(Kind kind, int page, client::IoBuffer& reply)
{
    constexpr int smallestEntry = 6;
    auto readValue = [&reply, kind]() -> std::int64_t { return kind == Resources ? reply.readLongLong() : reply.readInt(); };
    Page rows;
    int count = reply.limitCount(reply.readUnsignedByte(), smallestEntry);
    // Places count from 1: page 2 starts at 2 * 20 + 1 = 41.
    for (int place = page * pageLength + 1; count-- > 0; ++place) {
        std::string name = reply.readUtf();
        int level = reply.readUnsignedByte();
        rows.push_back(RankInfoItem::create(place, name, level, readValue()));
        if (Alliance* alliance = kind == Power ? Alliance::own() : nullptr)
            alliance->setStrength(name, level, static_cast<int>(rows.back()->longValue));
    }
    // Read before the call below, because C++ doesn't fix the order in which arguments are
    // evaluated.
    int place = reply.readInt();
    Ranking& ranking = m_rankings[static_cast<std::size_t>(kind)];
    ranking.own = RankInfoItem::create(place, Global::player->getName(), Global::player->getLevel(), readValue());
    ranking.own->isSelf = true;
    ranking.pages[page] = std::move(rows);
}

std::vector<Ref<RankInfoItem>> Rankings::rows(Kind kind) const
{
    std::vector<Ref<RankInfoItem>> rows;
    std::set<std::string> names;
    int next = 0;
    for (const auto& [page, part] : at(kind).pages) {
        // With pages 0, 1 and 3, only 0 and 1 are listed until 2 has come.
        if (page != next++)
            break;
        for (const Ref<RankInfoItem>& row : part)
            if (names.insert(row->name).second)
                rows.push_back(row);
    }
    return rows;
}

int Rankings::nextPage(Kind kind) const
{
    const auto& pages = at(kind).pages;
    int next = 0;
    // A page with fewer than 20 rows is the last. Two full pages give 2; five full ones reach
    // mostPages and give -1.
    for (auto page = pages.find(next); page != pages.end(); page = pages.find(++next))
        if (page->second.size() < pageLength)
            return -1;
    return next < mostPages ? next : -1;
}

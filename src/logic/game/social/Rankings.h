#pragma once

#include "common/SocialTerms.h"
#include "game/social/RankInfoItem.h"
#include "sample/role/PlayerPart.h"

#include <array>
#include <map>
#include <vector>

namespace client {
class IoBuffer;
}

// The rankings of the server's players, as far as this player has looked at them.
class Rankings : public PlayerPart {
public:
    using Kind = RankingKind::Kind;
    using enum RankingKind::Kind;
    static constexpr int kinds = 4;
    static constexpr int pageLength = 20;
    static constexpr int mostPages = 5;

    static Rankings& instance() { return ofPlayer<Rankings>(); }

    // Forgets the rankings if they are older than a minute, or if the player's own rows tell an old name, level or
    // value.
    void refresh();
    void readPage(Kind kind, int page, client::IoBuffer& reply);

    // The rows from the first place on, without gaps. A player who has moved between two pages stands there once.
    std::vector<engine::Ref<RankInfoItem>> rows(Kind kind) const;
    // The player's own row; null until the first page has come.
    const engine::Ref<RankInfoItem>& own(Kind kind) const { return at(kind).own; }
    int nextPage(Kind kind) const; // number of the page to ask for; -1 where there is no more

private:
    using Page = std::vector<engine::Ref<RankInfoItem>>;
    struct Ranking {
        std::map<int, Page> pages;
        engine::Ref<RankInfoItem> own;
    };
    bool isOwnValue(Kind kind, std::int64_t value) const { return !at(kind).own || at(kind).own->longValue == value; }
    const Ranking& at(Kind kind) const { return m_rankings[static_cast<std::size_t>(kind)]; }

    std::array<Ranking, kinds> m_rankings;
    int m_flashTime = 0; // when the rankings were last forgotten
};

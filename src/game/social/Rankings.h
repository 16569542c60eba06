#pragma once

#include "game/social/RankInfoItem.h"
#include "sample/role/PlayerPart.h"

#include <array>
#include <map>
#include <vector>

namespace client {
class IoBuffer;
}

// The rankings of the server's players, as far as this one has looked at them. They come page by page.
class Rankings : public PlayerPart {
public:
    enum Kind { Power, Resources, Honour, Achievements };
    static constexpr int kinds = 4;
    static constexpr int pageLength = 20;
    static constexpr int mostPages = 5;

    static Rankings& instance() { return ofPlayer<Rankings>(); }

    // Forgets what is older than a minute, or from before the player's last step up or down or his new name.
    void refresh();
    void readPage(Kind kind, int page, client::IoBuffer& reply);

    // From the first place on, without gaps. Who has moved between two pages stands there once.
    std::vector<engine::Ref<RankInfoItem>> rows(Kind kind) const;
    const engine::Ref<RankInfoItem>& own(Kind kind) const { return at(kind).own; } // null until the first page is there
    int nextPage(Kind kind) const; // -1 where there is no more

private:
    using Page = std::vector<engine::Ref<RankInfoItem>>;
    struct Ranking {
        std::map<int, Page> pages;
        engine::Ref<RankInfoItem> own;
    };
    bool isOwnValue(Kind kind, std::int64_t value) const { return !at(kind).own || at(kind).own->longValue == value; }
    const Ranking& at(Kind kind) const { return m_rankings[static_cast<std::size_t>(kind)]; }

    std::array<Ranking, kinds> m_rankings;
    int m_flashTime = 0; // when they were last forgotten
};

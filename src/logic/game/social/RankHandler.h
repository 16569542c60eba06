#pragma once

#include "game/core/DataAccessCallBack_.h"
#include "game/social/Rankings.h"

// Asks for one page of a ranking, which goes to the player's Rankings:
//   make<RankHandler>()->ask(Rankings::Power, 0);
class RankHandler : public engine::Object, public DataAccessCallBack_ {
public:
    static constexpr int firstEvent = 1037; // a page has come; the ranking's kind is added to the number

    void ask(Rankings::Kind kind, int page);
    void action(client::ActionEvent& event) override;

private:
    Rankings::Kind m_kind = Rankings::Power;
    int m_page = 0;
};

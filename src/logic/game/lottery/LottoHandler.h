#pragma once

#include "common/Requests.h"
#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

// The daily lottery: a draw deals nine boxes, and the player opens one of them. The boxes wait for him, even after a
// new login. After a draw and after the opening of a box, DailyRewardHandler::eventDrawn is fired.
class LottoHandler : public engine::Object, public OrderSender {
public:
    using Awards = std::vector<AwardObj>;
    enum Panel { Low = PlayerRequest::DrawLow, High = PlayerRequest::DrawHigh };

    static bool isWaiting(Panel panel);
    static bool isFree(Panel panel);
    static int getTicket(Panel panel);
    static int getPrice(Panel panel);

    void draw(Panel panel);
    // Opens a box, counted from 1. `opened` gets its number and the contents of all boxes.
    void open(Panel panel, int box, engine::Callback<int, const Awards&> opened);
    void action(client::ActionEvent& event) override;

private:
    void drawn() const;
    void opened(client::IoBuffer& reply) const;
    void setWaiting(bool isWaiting) const;

    Panel m_panel = Low;
    engine::Callback<int, const Awards&> m_opened;
};

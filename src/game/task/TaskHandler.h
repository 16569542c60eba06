#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/task/CombinationTask.h"

// Orders about tasks. Their answers change the player's tasks, of which event 1022 tells.
class TaskHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventTasks = 1022;
    static constexpr int eventAnswered = 1122; // with its sid, while the tutorial runs

    // The daily set: one of its tasks can be taken at a time, and five a day.
    static constexpr int dailySet = 1000;
    static constexpr int dailyTasks = 5;
    static constexpr int resetPrice = 28;
    static constexpr int flushPrice = 8;
    static constexpr int priceAStar = 5;
    static CombinationTask* getDailySet(); // null where the player has none

    void complete(int sid);
    void completeForGems();
    void accept(int sid);
    // Draws other daily tasks, for nothing where that is due.
    void flush();
    void cancel();
    void reset();
    void claimAchievement(int sid);

    void action(client::ActionEvent& event) override;

private:
    enum Action { Complete = 5000, Accept, Flush, Cancel, Reset, ClaimAchievement = 6000 };

    void send(int command, int sid, Action action);
    void completed(client::IoBuffer& reply);
    void flushed(client::IoBuffer& reply);
    void fail(int action, const std::string& reason);

    bool m_isFree = false;
};

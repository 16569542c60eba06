#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/task/CombinationTask.h"

// Sends orders about tasks and achievements. The answer about a task changes the player's tasks, and fires eventTasks.
class TaskHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventTasks = 1022;
    static constexpr int eventAnswered = 1122; // fired by changeI with the sid of a completed task, while the tutorial runs

    // The task that holds the orders of the day, of which the player carries out one at a time. Null if he has none.
    static CombinationTask* getDailySet();

    void complete(int sid);
    void completeForGems();
    void accept(int sid);
    // Draws new orders of the day: for nothing if that is due, else for gems.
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

#pragma once

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "game/core/DataAccessCallBack_.h"

#include <functional>

// Asks where the bosses of the world map are.
class WorldBossHandler : public engine::Object, public DataAccessCallBack_ {
public:
    // Fired with changeO: an Integer, 1 for world bosses and 0 for the Nian, and an Array of these bosses.
    static constexpr int eventBosses = 1199;

    struct BossItem : engine::Object {
        static constexpr int onMap = 2;

        static engine::Ref<BossItem> bytesRead(client::IoBuffer* buffer);

        int islandSid = 0;
        int kind = 0;
        int x = 0; // the cell's column, from 0
        int y = 0;
    };

    using Answer = std::function<void(const engine::Array& bosses)>;

    // Without a function for the answer, eventBosses tells it to everybody.
    explicit WorldBossHandler(Answer answer = {})
        : m_answer(std::move(answer))
    {
    }
    void getBossDataFromServier() { ask(ServerPort::seaBoss, SeaBossRequest::GetBosses); }
    void getNianDataFromServier() { ask(ServerPort::activity, ActivityRequest::FindNian); }
    void action(client::ActionEvent& event) override;

private:
    void ask(int serverPort, int command);

    Answer m_answer;
};

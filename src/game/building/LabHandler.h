#pragma once

#include "common/ServerPort.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Orders of the laboratory. Each remembers the skill that it is about.
class LabHandler : public engine::Object, public OrderSender {
public:
    explicit LabHandler(int skill)
        : m_skill(skill)
    {
    }
    void upgrade();
    void reset();
    void action(client::ActionEvent& event) override;

    static std::string nameOf(int skill);
    // Tells that these come first.
    static void refuseReset(const std::vector<int>& learned);

private:
    void resetDone(client::IoBuffer& reply);

    int m_skill;
};

#pragma once

#include "common/ServerPort.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Sends an order about one skill of the laboratory.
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
    // Tells the player which learned skills he has to reset first.
    static void refuseReset(const std::vector<int>& learned);

private:
    void resetDone(client::IoBuffer& reply);

    int m_skill;
};

#pragma once

#include "scene/lottery/LuckWheel.h"

// A wheel of prizes that costs gems, with a limit of spins for each day
class DailyLuckLotto : public LuckWheel {
public:
    void open(engine::Object* parameter) override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

protected:
    void flush() override;
    bool spin() override;

private:
    void askForPrizes();

    int m_price = 0;
};

#pragma once

#include "decor/ControlSlider.h"
#include "scene/login/FormScreen.h"

// Asks how many of a prop to use at once.
class BatchUseProp : public FormScreen {
public:
    static constexpr int most = 100;

    static void open(int sid);
    bool init(int sid);
    void change(engine::Object* source, int code) override;

private:
    void showCount();

    int m_sid = 0;
    engine::Ref<ControlSlider> m_amount;
};

#pragma once

#include "engine/text/Label.h"
#include "support/RollingNumber.h"

// A label with a number that counts up or down to its value, and then grows for a moment.
class MyNumberLabelTTF : public engine::Label {
public:
    static engine::Ref<MyNumberLabelTTF> create() { return engine::createNode<MyNumberLabelTTF>(); }

    // With sign 0, the number is shown without a sign. With a minimumRate, which has to be negative for counting
    // down, small changes take less time than the duration.
    void beginShowAnimWithStartNumber_EndNumber_Duration_Sign(
        int start, int end, float duration, char sign, float minimumRate, float updateInterval);
    void myUpdate(float seconds);
    void myUpdateTheString();

private:
    RollingNumber m_number;
    std::string m_sign;
};

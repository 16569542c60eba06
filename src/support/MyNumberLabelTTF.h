#pragma once

#include "engine/text/Label.h"
#include "support/RollingNumber.h"

// A label with a number that rolls to its value and then gives a pulse.
class MyNumberLabelTTF : public engine::Label {
public:
    static engine::Ref<MyNumberLabelTTF> create() { return engine::createNode<MyNumberLabelTTF>(); }

    // Sign 0 is none. With a minimum rate a short way takes less than the duration.
    void beginShowAnimWithStartNumber_EndNumber_Duration_Sign(
        int start, int end, float duration, char sign, float minimumRate, float updateInterval);
    void myUpdate(float seconds);
    void myUpdateTheString();

private:
    RollingNumber m_number;
    std::string m_sign;
};

#pragma once

#include "engine/text/CharMapLabel.h"
#include "support/RollingNumber.h"

// A number in digits that are drawn in a picture; it counts up or down to its value. The picture has "+" and "-" in the
// places of ":" and ";".
class MyNumberLabel : public engine::CharMapLabel {
public:
    static engine::Ref<MyNumberLabel> create(
        const std::string& text, const std::string& mapFile, unsigned itemWidth, unsigned itemHeight, unsigned firstCharacter);
    static engine::Ref<MyNumberLabel> create(const std::string& text, const std::string& configurationFile);

    static std::string convertTheStringIfNeeded(std::string text);
    void beginShowAnimWithStartNumber_EndNumber_Duration_Sign(int start, int end, float duration, char sign, float updateInterval);
    void myUpdate(float seconds);
    void myUpdateTheString();

private:
    RollingNumber m_number;
    std::string m_sign;
};

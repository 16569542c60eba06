#pragma once

#include "game/guide/GuideStep.h"

// A step of the tutorial for the lottery.
class LottoEvent : public GuideStep {
public:
    int getLottoIndex() const { return m_lottoIndex; }
    void setLottoIndex(int lottoIndex) { m_lottoIndex = lottoIndex; }

private:
    int m_lottoIndex = 0; // the progress that is saved after this step; 0: none
};

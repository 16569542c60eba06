#pragma once

#include "sample/AwardObj.h"
#include "sample/Sample.h"

#include <vector>

// A bundle of rewards: what is always in it, and what may be.
class AwardObjBag : public engine::Copying<AwardObjBag, Sample> {
public:
    std::vector<engine::Ref<AwardObj>>& getAwardArray() { return m_awardArray; }
    std::vector<engine::Ref<AwardObj>>& getRandomAwardArray() { return m_randomAwardArray; }

private:
    std::vector<engine::Ref<AwardObj>> m_awardArray;
    std::vector<engine::Ref<AwardObj>> m_randomAwardArray;
};

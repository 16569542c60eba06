#pragma once

#include "parser/sample/Sample.h"
#include "sample/AwardObj.h"

#include <vector>

// A bundle of rewards. The player gets some of them always, others by chance.
class AwardObjBag : public engine::Copying<AwardObjBag, Sample> {
public:
    std::vector<AwardObj>& getAwardArray() { return m_awardArray; }
    std::vector<AwardObj>& getRandomAwardArray() { return m_randomAwardArray; }

private:
    std::vector<AwardObj> m_awardArray;
    std::vector<AwardObj> m_randomAwardArray;
};

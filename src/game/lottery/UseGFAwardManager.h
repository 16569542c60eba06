#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "sample/AwardObj.h"

#include <vector>

// What spent gems bring: stages with chests and wheels. They are counted from 1.
class UseGFAwardManager : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::SpendingPays;
    static constexpr int stages = 25; // the last one is the great wheel
    static constexpr int eventGems = 1658; // the number of gems spent
    static constexpr int eventSpun = 1659; // a wheel has shown what its stage brings
    static constexpr int eventOver = 2838;

    enum State { Locked, Claimable, Claimed };

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;
    bool hasClaim() const override;

    static bool isWheel(int tag);
    State getState(int tag) const;
    bool judgeState(int tag) const { return stageOf(tag).isClaimed; }
    int getTagStageGem(int tag) const { return stageOf(tag).gems; }
    const std::vector<AwardObj>& getAwards(int tag) const { return stageOf(tag).awards; }
    bool judgeCanGetAward() const; // a stage is left
    void changeAwardState(int gems); // the stage that takes so many is claimed

    int getPaygems() const { return m_paygems; }
    void setPaygems(int paygems) { m_paygems = paygems; }
    int getCurStage() const; // the first one that he hasn't reached, or the last; from 0
    int getCurStageGems() const { return getTagStageGem(getCurStage() + 1); }

    // By the server's clock
    int getEndTime() const { return m_endTime; } // of the spending
    int getAwardTime() const { return m_awardTime; } // of the claims

private:
    struct Stage {
        bool isClaimed = false;
        int gems = 0; // 0 where it was claimed when the record was read
        std::vector<AwardObj> awards;
    };
    static Stage readStage(client::IoBuffer& buffer);
    const Stage& stageOf(int tag) const;

    std::vector<Stage> m_stages = std::vector<Stage>(stages);
    int m_paygems = 0;
    int m_endTime = 0;
    int m_awardTime = 0;
};

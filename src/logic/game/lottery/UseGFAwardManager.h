#pragma once

#include "common/ClaimState.h"
#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "sample/AwardObj.h"

#include <vector>

// "Spending pays": the more gems the player spends, the more stages he reaches. Each stage has a chest or a wheel. Tags are the
// stages' numbers, from 1.
class UseGFAwardManager : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::SpendingPays;
    static constexpr int stages = 25; // the last stage has the great wheel
    static constexpr int eventGems = 1658; // fired when the number of spent gems has changed
    static constexpr int eventSpun = 1659; // fired when a wheel has stopped and shown its prize
    static constexpr int eventOver = 2838;

    using enum ClaimState::State;

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;
    bool hasClaim() const override;

    static bool isWheel(int tag);
    ClaimState::State getState(int tag) const;
    bool judgeState(int tag) const { return stageOf(tag).isClaimed; }
    int getTagStageGem(int tag) const { return stageOf(tag).gems; }
    const std::vector<AwardObj>& getAwards(int tag) const { return stageOf(tag).awards; }
    bool judgeCanGetAward() const; // whether any stage is unclaimed, even one that the player hasn't reached
    void changeAwardState(int gems); // marks the stage for this number of gems as claimed

    int getPaygems() const { return m_paygems; }
    void setPaygems(int paygems) { m_paygems = paygems; }
    int getCurStage() const; // the first stage that the player hasn't reached yet, or else the last one, from 0
    int getCurStageGems() const { return getTagStageGem(getCurStage() + 1); }

    int getEndTime() const { return m_endTime; } // when spending stops to count, by the server's clock
    int getAwardTime() const { return m_awardTime; } // until when stages can be claimed, by the server's clock

private:
    struct Stage {
        bool isClaimed = false;
        int gems = 0; // spent gems that the stage asks for; 0 if it was already claimed when the record was read
        std::vector<AwardObj> awards;
    };
    static Stage readStage(client::IoBuffer& buffer);
    const Stage& stageOf(int tag) const;

    std::vector<Stage> m_stages = std::vector<Stage>(stages);
    int m_paygems = 0;
    int m_endTime = 0;
    int m_awardTime = 0;
};

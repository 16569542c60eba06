#pragma once

#include "scene/activity/ActivityPage.h"

class AwardObj;

// The screen of "Spending pays": shelves with a chest or a wheel for each stage, which begin at the bottom
class UseGFAwardScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    void read(client::IoBuffer& reply, int action) override;
    bool isEmpty() const override { return false; } // the record has all stages, so the page shows them before the server answers

private:
    void countDown();
    void watchEnd();
    void askForGems();
    void createShelves();
    void addStage(int tag, engine::Point place);
    void addMark(int tag, engine::Point from, engine::Point to);
    engine::Node* stageAt(int tag) const;

    void flush();
    void flushUseGemsProgress();
    void flushAwardsState(int tag);

    void clickStage(int tag);
    void showAward(int tag);
    void claimed(const std::vector<AwardObj>& awards);

    engine::Ref<engine::Node> m_room;
};

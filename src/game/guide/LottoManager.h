#pragma once

#include "client/ChangeListener.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/LottoEvent.h"

// Leads through the first draw of the daily lottery. It's the player's own draw, so the steps go on when the server has answered.
class LottoManager : public GuideDriver, public client::ChangeListener {
public:
    // Opens the daily lottery, with the tutorial where that isn't over.
    static void openLotto();
    // False where there is nothing to show: it's over, or no draw is free today.
    static bool lottoAction();
    static bool isFinish();
    static void leave() { lottoManager = nullptr; }
    static bool isLeading() { return lottoManager != nullptr; }
    // Where the device keeps how far a role is
    static std::string markKey(const std::string& role);

    LottoManager();
    ~LottoManager() override;
    void change(engine::Object* source, int code) override;

protected:
    void nextGuide() override;
    void corner() override { skipEvent(); }
    void lost() override { begin(); }

private:
    static int getMark();
    static int getEventNum();
    static int firstStep();
    static void saveLottoIndex(int index, bool finished);
    static void finish();

    void begin();
    void skipEvent();

    static engine::Ref<LottoManager> lottoManager;
};

#pragma once

#include "client/ChangeListener.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/LottoEvent.h"

// Leads through the first draw of the daily lottery. The player makes a real draw, so the steps go on when the server has
// answered.
class LottoManager : public GuideDriver, public client::ChangeListener {
public:
    // Opens the daily lottery, with its tutorial if lottoAction() can begin that.
    static void openLotto();
    // Begins the lottery's tutorial. Returns false if it is over, or if the player has neither a free draw nor a box to open.
    static bool lottoAction();
    static bool isFinish();
    static void leave() { lottoManager = nullptr; }
    static bool isLeading() { return lottoManager != nullptr; }
    // Name of the device's setting that holds a role's progress in the lottery's tutorial
    static std::string markKey(const std::string& role);

    LottoManager();
    ~LottoManager() override;
    void change(engine::Object* source, int code) override;

protected:
    void nextGuide() override;
    void corner() override { skipEvent(); }
    void lost() override { beginSoon(); }

private:
    static int getMark();
    static int getEventNum();
    static int firstStep();
    static void saveLottoIndex(int index, bool finished);
    static void finish();

    void skipEvent();

    static engine::Ref<LottoManager> lottoManager;
};

#pragma once

#include "client/ChangeListener.h"
#include "game/guide/GuideChain.h"

// The tutorial of the officers' house: the player finds his first officer, gives her a place in his fleet, lets her read
// and trains her. It runs while the house is open.
class OfficerSystemGuideManager : public GuideChain, public client::ChangeListener {
public:
    // Whether the tutorial is over. Until then, lists begin with the officer of whom the tutorial speaks.
    static bool checkGuide();
    // Called when the officers' house opens. Returns false if nothing is left to teach.
    static bool guideAction();
    // Called when the officers' house closes. The next visit goes on with the tutorial.
    static void leave() { officerSystemGuideManager = nullptr; }
    // Name of the device's setting that holds a role's progress in the tutorial
    static std::string markKey(const std::string& role);

    OfficerSystemGuideManager();
    ~OfficerSystemGuideManager() override;
    void change(engine::Object* source, int code) override;

protected:
    int getMark() const override { return currentMark(); }
    void saveMark(int mark) override { saveGuideIndex(mark, false); }
    bool isAtStart() const override;
    bool isReached(const std::string& goal, bool isPassingOver) const override;
    void finish(bool isSilent) override;
    void sureSkipGuide() override;

private:
    static int currentMark();
    static int getLastIndex();
    static void saveGuideIndex(int index, bool finished);
    void showLastStep(); // after the player has skipped the others

    static engine::Ref<OfficerSystemGuideManager> officerSystemGuideManager;
};

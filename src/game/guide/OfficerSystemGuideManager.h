#pragma once

#include "client/ChangeListener.h"
#include "game/guide/GuideChain.h"

// The tutorial of the officers' house: the player finds his first officer, gives her a place in his fleet, reads and
// trains her. It leads while the house is open.
class OfficerSystemGuideManager : public GuideChain, public client::ChangeListener {
public:
    // False while it isn't over. Lists then begin with the officer whom it speaks of.
    static bool checkGuide();
    // The house has opened. False where there is nothing left to teach.
    static bool guideAction();
    // It has closed. The next visit goes on there.
    static void leave() { officerSystemGuideManager = nullptr; }
    // Where the device keeps how far a role is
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

    static engine::Ref<OfficerSystemGuideManager> officerSystemGuideManager;
};

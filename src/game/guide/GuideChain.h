#pragma once

#include "game/guide/GuideDriver.h"

#include <string>

// A tutorial on the player's own game. It passes over what he has done already, waits for what he is to do, and keeps how
// far he is.
class GuideChain : public GuideDriver {
protected:
    static constexpr const char* chain = "guide_";
    static constexpr int waitingStep = 3; // its words stay until something happens

    // Nothing follows that step, or there is none.
    static bool isLast(int mark);

    // The step to resume at. Whoever begins again there stands where the tutorial begins.
    virtual int getMark() const = 0;
    virtual void saveMark(int mark) = 0;
    virtual bool isAtStart() const = 0;
    virtual bool isReached(const std::string& goal, bool isPassingOver) const = 0;
    // After the last step, or instead of a silent one
    virtual void finish(bool isSilent) = 0;
    virtual void sureSkipGuide() = 0;

    void nextGuide() override;
    void corner() override { skipGuide(); }
    void lost() override;
    void found() override { checkCurrentGuideIndex(); }
    bool checkCurrentGuideIndex();
    // Whether a screen is to be closed that was open when he was found to be further on
    bool isPassingOver() const { return m_isPassingOver; }
    // Only a step that waits for something goes on when it happens; a text is read to its end.
    bool isWaitingFor(int event) const;

private:
    void skipGuide();
    GuideEvent* findPossible(GuideEvent* resume) const;

    bool m_isPassingOver = false;
};

#pragma once

#include "game/guide/GuideDriver.h"

#include <string>

// A tutorial on the player's own game. It passes over steps that the player has done already, waits for what he has to do,
// and saves his progress.
class GuideChain : public GuideDriver {
protected:
    static constexpr const char* chain = "guide_";
    static constexpr int waitingStep = 3; // type of a step whose text stays until something happens

    // Whether the step with this number is the last one, or doesn't exist
    static bool isLast(int mark);

    // The number of the step to resume at. A player who resumes there stands where isAtStart() is true.
    virtual int getMark() const = 0;
    virtual void saveMark(int mark) = 0;
    virtual bool isAtStart() const = 0;
    virtual bool isReached(const std::string& goal, bool isPassingOver) const = 0;
    // Ends the tutorial after its last step. `isSilent`: the server hears only how far the player was, not that the
    // tutorial is finished.
    virtual void finish(bool isSilent) = 0;
    virtual void sureSkipGuide() = 0;

    void nextGuide() override;
    void corner() override { skipGuide(); }
    void lost() override;
    void found() override { checkCurrentGuideIndex(); }
    bool checkCurrentGuideIndex();
    // Whether the current step only closes a screen, and comes behind steps that the player had done already
    bool isPassingOver() const { return m_isPassingOver; }
    // Whether this event ends the current step; never true for a step that a tap ends.
    bool isWaitingFor(int event) const;

private:
    void skipGuide();
    GuideEvent* findPossible(GuideEvent* resume) const;

    bool m_isPassingOver = false;
};

#pragma once

#include "game/guide/GuideStep.h"

#include <string>

// A step of a GuideChain, or of a tour by the AssistantManager.
class GuideEvent : public GuideStep {
public:
    int getGuideIndex() const { return m_guideIndex; }
    void setGuideIndex(int guideIndex) { m_guideIndex = guideIndex; }
    int getSceneId() const { return m_sceneId; }
    void setSceneId(int sceneId) { m_sceneId = sceneId; }
    engine::Point getFocusPoint() const { return m_focusPoint; }
    void setFocusPoint(engine::Point focusPoint) { m_focusPoint = focusPoint; }
    engine::Point getFocusMenuPoint() const { return m_focusMenuPoint; }
    void setFocusMenuPoint(engine::Point focusMenuPoint) { m_focusMenuPoint = focusMenuPoint; }
    int getLockTime() const { return m_lockTime; }
    void setLockTime(int lockTime) { m_lockTime = lockTime; }
    const std::string& getKeyPoint() const { return m_keyPoint; }
    void setKeyPoint(std::string keyPoint) { m_keyPoint = std::move(keyPoint); }
    int getEvent() const { return m_event; }
    void setEvent(int event) { m_event = event; }
    bool getIsSkipNext() const { return m_isSkipNext; }
    void setIsSkipNext(bool isSkipNext) { m_isSkipNext = isSkipNext; }

private:
    int m_guideIndex = 0; // the progress that is saved after this step; 0: none
    int m_sceneId = 0; // the view that this step needs; 1: the port, 2: the island
    engine::Point m_focusPoint; // where the port scrolls to; (0, 0): nowhere
    engine::Point m_focusMenuPoint; // where the main menu scrolls to
    int m_lockTime = 0; // milliseconds between the tap and the next step
    std::string m_keyPoint; // once the player has reached this goal, the tutorial passes over the step: "kind,value,value:kind,value"
    int m_event = 0; // the event that a step without a tap waits for; 0: any that the tutorial hears of
    bool m_isSkipNext = true; // whether news of fleets that stay at an island end this step of the tutorial, too
};

#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <string>

// A step of a tutorial: what the speaker says, and where the player taps. Each step names the next one by its id.
class GuideStep : public engine::Object {
public:
    const std::string& getId() const { return m_id; }
    void setId(std::string id) { m_id = std::move(id); }
    const std::string& getNextId() const { return m_nextId; }
    void setNextId(std::string nextId) { m_nextId = std::move(nextId); }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    float getDelayTime() const { return m_delayTime; }
    void setDelayTime(float delayTime) { m_delayTime = delayTime; }

    const std::string& getText() const { return m_text; }
    void setText(std::string text) { m_text = std::move(text); }
    const std::string& getHeadStyle() const { return m_headStyle; }
    void setHeadStyle(std::string headStyle) { m_headStyle = std::move(headStyle); }
    const std::string& getDialogBorderImg() const { return m_dialogBorderImg; }
    void setDialogBorderImg(std::string dialogBorderImg) { m_dialogBorderImg = std::move(dialogBorderImg); }
    engine::Point getTextPoint() const { return m_textPoint; }
    void setTextPoint(engine::Point textPoint) { m_textPoint = textPoint; }
    bool getNeedPrompt() const { return m_needPrompt; }
    void setNeedPrompt(bool needPrompt) { m_needPrompt = needPrompt; }

    const std::string& getTarget() const { return m_target; }
    void setTarget(std::string target) { m_target = std::move(target); }
    bool getShowClick() const { return m_showClick; }
    void setShowClick(bool showClick) { m_showClick = showClick; }
    int getMarkRotate() const { return m_markRotate; }
    void setMarkRotate(int markRotate) { m_markRotate = markRotate; }
    engine::Point getMarkPoint() const { return m_markPoint; }
    void setMarkPoint(engine::Point markPoint) { m_markPoint = markPoint; }
    engine::Point getClickPoint() const { return m_clickPoint; }
    void setClickPoint(engine::Point clickPoint) { m_clickPoint = clickPoint; }
    const std::string& getClickBorderImg() const { return m_clickBorderImg; }
    void setClickBorderImg(std::string clickBorderImg) { m_clickBorderImg = std::move(clickBorderImg); }
    engine::Size getClickRect() const { return m_clickRect; }
    void setClickRect(engine::Size clickRect) { m_clickRect = clickRect; }
    engine::Point getAniPoint() const { return m_aniPoint; }
    void setAniPoint(engine::Point aniPoint) { m_aniPoint = aniPoint; }
    bool getIsClickNext() const { return m_isClickNext; }
    void setIsClickNext(bool isClickNext) { m_isClickNext = isClickNext; }

private:
    std::string m_id;
    std::string m_nextId; // empty for the last step
    int m_type = 0; // 0: a tap anywhere ends the step, 1: a tap on the spotlight; each tutorial has further types
    float m_delayTime = 0; // milliseconds until the step shows
    std::string m_text; // a text key; empty if nobody speaks
    std::string m_headStyle; // picture of the speaker
    std::string m_dialogBorderImg;
    engine::Point m_textPoint;
    bool m_needPrompt = false; // whether an arrow bobs on the dialogue
    std::string m_target; // what pointer and spotlight show, see GuideTarget; if empty, they have fixed places
    bool m_showClick = true;
    int m_markRotate = 0; // direction of the pointer in degrees
    engine::Point m_markPoint;
    engine::Point m_clickPoint;
    std::string m_clickBorderImg; // picture that gives the spotlight its shape
    engine::Size m_clickRect; // size of the area where taps go through
    engine::Point m_aniPoint; // middle of the ripples; (0, 0): the click point
    bool m_isClickNext = true; // whether a tap ends the step
};

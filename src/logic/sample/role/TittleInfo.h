#pragma once

#include "parser/sample/Sample.h"

#include <string>

// A title that a player can win and bear.
class TittleInfo : public engine::Copying<TittleInfo, Sample> {
public:
    const std::string& getTittleName() const { return m_tittleName; }
    void setTittleName(std::string tittleName) { m_tittleName = std::move(tittleName); }
    const std::string& getGetMethod() const { return m_getMethod; }
    void setGetMethod(std::string getMethod) { m_getMethod = std::move(getMethod); }
    const std::string& getBuffDes() const { return m_buffDes; }
    void setBuffDes(std::string buffDes) { m_buffDes = std::move(buffDes); }
    int getQuality() const { return m_quality; }
    void setQuality(int quality) { m_quality = quality; }
    int getTotalProgresses() const { return m_totalProgresses; }
    void setTotalProgresses(int totalProgresses) { m_totalProgresses = totalProgresses; }
    bool getIsNeedShow() const { return m_isNeedShow; }
    void setIsNeedShow(bool isNeedShow) { m_isNeedShow = isNeedShow; }
    bool getIsDelayVisitble() const { return m_isDelayVisitble; }
    void setIsDelayVisitble(bool isDelayVisitble) { m_isDelayVisitble = isDelayVisitble; }
    bool getIsShowReciving() const { return m_isShowReciving; }
    void setIsShowReciving(bool isShowReciving) { m_isShowReciving = isShowReciving; }

    // Whether the player has the title
    bool getIsCanUse() const { return m_isCanUse; }
    void setIsCanUse(bool isCanUse) { m_isCanUse = isCanUse; }
    bool getIsUsing() const { return m_isUsing; }
    void setIsUsing(bool isUsing) { m_isUsing = isUsing; }
    int getTime() const { return m_time; }
    void setTime(int time) { m_time = time; }
    int getCurrentProgresses() const { return m_currentProgresses; }
    void setCurrentProgresses(int currentProgresses) { m_currentProgresses = currentProgresses; }

private:
    std::string m_tittleName;
    std::string m_getMethod; // key of the text that tells how to win the title
    std::string m_buffDes;
    int m_quality = 0; // the title's quality, from 1 to 4
    int m_totalProgresses = 0; // how much it takes to win the title; 0: nothing is counted, and the list shows 0/1
    bool m_isNeedShow = false; // the list also shows the title to players who don't have it
    bool m_isDelayVisitble = false; // the title is won in a battle that is yet to be shown, so the news waits for its end
    bool m_isShowReciving = false;
    bool m_isCanUse = false;
    bool m_isUsing = false;
    int m_time = 0; // when the title ends, by the server's clock; 0: never, -1: it has ended
    int m_currentProgresses = 0;
};

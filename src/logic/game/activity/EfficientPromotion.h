#pragma once

#include "engine/base/Object.h"

#include <string>

// Something that is on for a while: a bonus, a lottery, an event or a bulletin
class EfficientPromotion : public engine::Object {
public:
    int getId() const { return m_id; }
    void setId(int id) { m_id = id; }
    int getRange() const { return m_range; }
    void setRange(int range) { m_range = range; }
    int getTime() const { return m_time; }
    void setTime(int time) { m_time = time; }
    int getAwardTime() const { return m_awardTime; }
    void setAwardTime(int awardTime) { m_awardTime = awardTime; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }

    // Only bulletins have the following values.
    const std::string& getBulletinTitle() const { return m_bulletinTitle; }
    void setBulletinTitle(std::string bulletinTitle) { m_bulletinTitle = std::move(bulletinTitle); }
    void setIntroduction(std::string introduction) { m_introduction = std::move(introduction); }
    int getEffectiveTime() const { return m_effectiveTime; }
    void setEffectiveTime(int effectiveTime) { m_effectiveTime = effectiveTime; }
    const std::string& getContent() const { return m_content; }
    void setContent(std::string content) { m_content = std::move(content); }
    bool getIsRead() const { return m_isRead; }
    void setIsRead(bool isRead) { m_isRead = isRead; }
    int getBulletinId() const { return m_bulletinId; }
    void setBulletinId(int bulletinId) { m_bulletinId = bulletinId; }
    int getSendTime() const { return m_sendTime; }
    void setSendTime(int sendTime) { m_sendTime = sendTime; }

private:
    int m_id = 0;
    int m_range = 0; // size of the bonus, in percent; for lotteries the price of a draw
    int m_time = 0; // when the promotion ends, by the server's clock
    int m_awardTime = 0;
    int m_type = 0;
    std::string m_bulletinTitle;
    std::string m_introduction;
    int m_effectiveTime = 0;
    std::string m_content;
    bool m_isRead = false;
    int m_bulletinId = 0;
    int m_sendTime = 0;
};

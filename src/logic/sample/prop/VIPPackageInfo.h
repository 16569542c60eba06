/*
 * Holds one VIP package: texts, level limits and prices that VIPPackageParser reads from the data,
 * and the type, counts, order and rewards that are set separately. Copies share the texts but have
 * their own numbers and rewards, so counting a purchase on a copy leaves its template alone.
 */
#pragma once

#include "parser/sample/Sample.h"
#include "sample/AwardObj.h"

#include <memory>
#include <string>
#include <vector>

// A package that VIP players can buy each day, each week or for a limited time.
class VIPPackageInfo : public engine::Copying<VIPPackageInfo, Sample> {
public:
    const std::string& getTittle() const { return m_texts->tittle; }
    // Writing goes through own() because the texts can be shared; a direct write to m_texts would
    // show in every copy.
    void setTittle(std::string tittle) { own(m_texts).tittle = std::move(tittle); }
    const std::string& getDes() const { return m_texts->des; }
    void setDes(std::string des) { own(m_texts).des = std::move(des); }
    int getVisibleMinLv() const { return m_visibleMinLv; }
    void setVisibleMinLv(int visibleMinLv) { m_visibleMinLv = visibleMinLv; }
    int getVisibleMaxLv() const { return m_visibleMaxLv; }
    void setVisibleMaxLv(int visibleMaxLv) { m_visibleMaxLv = visibleMaxLv; }
    // Both limits are included: with 3 and 5, levels 3 and 5 see the package and 6 does not. The
    // limits for buying are not tested, so a listed package is not necessarily one that the player
    // can buy.
    bool isListedFor(int vipLevel) const { return vipLevel >= m_visibleMinLv && vipLevel <= m_visibleMaxLv; }
    int getBuyMinLv() const { return m_buyMinLv; }
    void setBuyMinLv(int buyMinLv) { m_buyMinLv = buyMinLv; }
    int getBuyMaxLv() const { return m_buyMaxLv; }
    void setBuyMaxLv(int buyMaxLv) { m_buyMaxLv = buyMaxLv; }
    int getOriginalPrice() const { return m_originalPrice; }
    void setOriginalPrice(int originalPrice) { m_originalPrice = originalPrice; }
    int getNowPrice() const { return m_nowPrice; }
    void setNowPrice(int nowPrice) { m_nowPrice = nowPrice; }

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getMaxCount() const { return m_maxCount; }
    void setMaxCount(int maxCount) { m_maxCount = maxCount; }
    int getCurrentCount() const { return m_currentCount; }
    void setCurrentCount(int currentCount) { m_currentCount = currentCount; }
    int getSortId() const { return m_sortId; }
    void setSortId(int sortId) { m_sortId = sortId; }
    bool getIsSpecial() const { return m_isSpecial; }
    void setIsSpecial(bool isSpecial) { m_isSpecial = isSpecial; }
    // The rewards have no setter; callers fill the list through this reference.
    std::vector<AwardObj>& getRewards() { return m_rewards; }
    const std::vector<AwardObj>& getRewards() const { return m_rewards; }

private:
    // The texts from the data. A template shares them with its copies.
    struct Texts {
        std::string tittle;
        std::string des;
    };
    std::shared_ptr<Texts> m_texts = std::make_shared<Texts>();

    int m_visibleMinLv = 0; // this and the next three limits are VIP levels
    // With the defaults of 0 and 999, a package without limits in its data is listed for the
    // levels 0 to 999.
    int m_visibleMaxLv = 999;
    int m_buyMinLv = 0;
    int m_buyMaxLv = 999;
    int m_originalPrice = 0;
    int m_nowPrice = 0;
    int m_type = 0;
    int m_maxCount = 0;
    int m_currentCount = 0; // how many of the package the player has bought in this period
    int m_sortId = 0;
    bool m_isSpecial = false;
    std::vector<AwardObj> m_rewards;
};

#pragma once

#include "parser/sample/Sample.h"
#include "sample/prop/Producer.h"

#include <cstdint>
#include <memory>
#include <string>

namespace client {
class IoBuffer;
}

// An item that the player can hold, buy, use or make.
class Prop : public engine::Copying<Prop, Sample>, public Producer {
public:
    static engine::Ref<Prop> bytesReadProp(client::IoBuffer* buffer);

    // How many pieces the player can order: as many as he can pay, up to the most in one order.
    virtual std::int64_t getMaxProduce(Player* player) const;
    void finish(Player* player, int count) override;

    const std::string& getName() const { return m_texts->name; }
    void setName(std::string name) { own(m_texts).name = std::move(name); }
    const std::string& getDescription() const { return m_texts->description; }
    void setDescription(std::string description) { own(m_texts).description = std::move(description); }
    const std::string& getDescription1() const { return m_texts->description1; }
    void setDescription1(std::string description1) { own(m_texts).description1 = std::move(description1); }
    const std::string& getStyle() const { return m_texts->style; }
    void setStyle(std::string style) { own(m_texts).style = std::move(style); }
    const std::string& getIcon() const { return m_texts->icon; }
    void setIcon(std::string icon) { own(m_texts).icon = std::move(icon); }
    int getServiceSid() const { return m_serviceSid; }
    void setServiceSid(int serviceSid) { m_serviceSid = serviceSid; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getPrice() const { return m_price; }
    void setPrice(int price) { m_price = price; }
    int getGemCost() const { return m_gemCost; }
    void setGemCost(int gemCost) { m_gemCost = gemCost; }
    int getSortId() const { return m_sortId; }
    void setSortId(int sortId) { m_sortId = sortId; }
    int getLimitLevel() const { return m_limitLevel; }
    void setLimitLevel(int limitLevel) { m_limitLevel = limitLevel; }
    bool isUseable() const { return m_useable; }
    void setIsUseable(bool useable) { m_useable = useable; }
    bool getIsBatchUsel() const { return m_isBatchUsel; }
    void setIsBatchUsel(bool isBatchUsel) { m_isBatchUsel = isBatchUsel; }
    bool getUseBatchShow() const { return m_useBatchShow; }
    void setUseBatchShow(bool useBatchShow) { m_useBatchShow = useBatchShow; }
    bool getIsRealityProp() const { return m_isRealityProp; }
    void setIsRealityProp(bool isRealityProp) { m_isRealityProp = isRealityProp; }
    bool getIsJumpPage() const { return m_isJumpPage; }
    void setIsJumpPage(bool isJumpPage) { m_isJumpPage = isJumpPage; }
    int getJumpPageType() const { return m_jumpPageType; }
    void setJumpPageType(int jumpPageType) { m_jumpPageType = jumpPageType; }

    // The daily discount: how many pieces the player has bought, how many he can buy, and the price
    int getDiscountCurrrntCount() const { return m_discountCurrrntCount; }
    void setDiscountCurrrntCount(int discountCurrrntCount) { m_discountCurrrntCount = discountCurrrntCount; }
    int getDiscountMaxCount() const { return m_discountMaxCount; }
    void setDiscountMaxCount(int discountMaxCount) { m_discountMaxCount = discountMaxCount; }
    int getDiscountPrice() const { return m_discountPrice; }
    void setDiscountPrice(int discountPrice) { m_discountPrice = discountPrice; }

protected:
    int m_produceCap = 0; // how many pieces the player can make in one order; 0: any number

private:
    // The texts and pictures from the data. A template shares them with its copies.
    struct Texts {
        std::string name;
        std::string description;
        std::string description1;
        std::string style; // a picture's name
        std::string icon;
    };
    std::shared_ptr<Texts> m_texts = std::make_shared<Texts>();

    int m_serviceSid = 0; // the service that a player gets when he uses the item; 0: none
    int m_type = 3; // the group of the bag that shows the item
    int m_price = 0;
    int m_gemCost = 0;
    int m_sortId = 0;
    int m_limitLevel = 0; // the level that a player needs to use the item
    bool m_useable = false;
    bool m_isBatchUsel = false;
    bool m_useBatchShow = false;
    bool m_isRealityProp = false; // players exchange the item for a real thing
    bool m_isJumpPage = false; // using the item opens a screen
    int m_jumpPageType = 0;
    int m_discountCurrrntCount = 0;
    int m_discountMaxCount = 0;
    int m_discountPrice = 0;
};

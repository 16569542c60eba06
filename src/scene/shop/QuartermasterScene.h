#pragma once

#include "game/shop/QuartermasterSystem.h"
#include "scene/PagedScreen.h"

// The quartermaster's shop, and the shop for honour coins. A shop that the server has closed has no page.
class QuartermasterScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<QuartermasterScene> create() { return engine::createNode<QuartermasterScene>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* good) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    enum Shop { Quartermaster, Honour };
    struct ShopPage {
        Shop shop;
        engine::Ref<BuildScrollView> list;
        engine::Ref<engine::Node> footer;
    };

    static const QuartermasterSystem::Shop& dataOf(Shop shop);
    static std::vector<Shop> openShops();
    void initShop();
    static void noteSeen();
    static void askForHonourGoods();
    void flush();
    void tick();
    static void buy(const engine::Ref<ShopGood>& good, bool isHonour);

    std::vector<ShopPage> m_shops;
    int m_askedAt = 0; // flushTime of the honour shop when the screen last asked for its new goods
};

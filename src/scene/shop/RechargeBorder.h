#pragma once

#include "decor/CCScrollViewRewrite.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

#include <vector>

class AwardObj;
class GemInfoItem;

// Sells gems and the month card, hands out the rewards of the first purchase, and tells what each VIP level brings.
class RechargeBorder : public SlidingScreen, public Openable, public engine::ScrollViewDelegate {
public:
    // The parameter is a Bool: true to begin with the VIP levels instead of the store.
    void open(engine::Object* showsVip) override;
    bool init(bool showsVip);
    using GameScreen::init;
    void showStore(); // in place of the VIP levels
    void close() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeI(engine::Object* source, int code, int value) override;
    void scrollViewDidScroll(engine::Scroller* pages) override; // marks the tab of the VIP level to which the player has scrolled

private:
    engine::Ref<engine::Node> add(const char* layout, float height);
    void build();
    void vipInfo();

    struct Slot;
    void addSlots(const char* title, const std::vector<Slot>& slots);
    void stamp(const std::vector<int>& slots, const std::vector<AwardObj>& rewards);
    std::vector<int> justTaken() const;
    void createBuyFirstVipNode();
    void createVipDailyPackageNode();
    void createBuyWelfareNode();
    void showMonthCard();
    void showRebates();
    void showPrices();
    void buy(engine::Object* button, bool wantsHint, const char* hint);
    void showInfo();

    void flushVipProgress();
    void createPrivilegeNode();
    void addPrivilegePages();
    static engine::Ref<engine::Node> createPrivileges(int level, float width);
    void showVipLevel(int level, bool glides = false);
    void markVipLevel(int level);

    engine::Ref<engine::Node> m_store;
    engine::Ref<engine::Node> m_vipHeader;
    engine::Ref<engine::Node> m_slots; // the panel with rewards that was added last
    std::vector<int> m_waitingSlots; // numbers of the rewards in m_slots that the player can take now
    engine::Ref<engine::Node> m_welfare;
    engine::Ref<engine::Node> m_privileges;
    engine::Ref<CCScrollViewRewrite> m_vipPages;
    float m_top = 0; // lower edge of the panel that was added last
    int m_vipLevel = 0; // the VIP level whose page shows
    bool m_showsVip = false;
};

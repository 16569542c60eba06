#pragma once

#include "decor/CCScrollViewRewrite.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

#include <vector>

class AwardObj;
class GemInfoItem;

// Sells gems and the month card, hands out what the first purchase brings, and tells what each VIP level is good for.
class RechargeBorder : public SlidingScreen, public Openable, public engine::ScrollViewDelegate {
public:
    // Begins with the VIP levels where the parameter is a Bool that says so.
    void open(engine::Object* showsVip) override;
    bool init(bool showsVip);
    using GameScreen::init;
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeI(engine::Object* source, int code, int value) override;
    void scrollViewDidScroll(engine::Scroller* pages) override; // the tab follows

private:
    engine::Ref<engine::Node> add(const char* layout, float height);
    void build();
    void vipInfo();

    // What lies on the page of the store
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

    // VIP levels
    void flushVipProgress();
    void createPrivilegeNode();
    void addPrivilegePages();
    static engine::Ref<engine::Node> createPrivileges(int level, float width);
    void showVipLevel(int level);
    void markVipLevel(int level);

    engine::Ref<engine::Node> m_mainPanel;
    engine::Ref<engine::Node> m_store;
    engine::Ref<engine::Node> m_vipHeader;
    engine::Ref<engine::Node> m_slots; // the row of rewards that are taken one by one
    std::vector<int> m_waitingSlots; // of it
    engine::Ref<engine::Node> m_welfare;
    engine::Ref<engine::Node> m_privileges;
    engine::Ref<CCScrollViewRewrite> m_vipPages;
    float m_top = 0; // of what is added next
    int m_vipLevel = 0; // that is told of
    bool m_showsVip = false;
};

#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

class VIPPackageInfo;
class VipRestrictedToBuy;

// What players can buy cheaply by their VIP level: once a level, every day and every week.
class VipPackages : public SlidingScreen, public ScrollViewContentProducer, public Openable {
public:
    enum Tab { Restricted, Daily, Weekly };

    // Gets the tab, as an Integer.
    void open(engine::Object* tab) override;
    bool init() override;
    void close() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    struct Offer;

    void choose(Tab tab);
    ListItems items() const;
    void flush();
    void flushWarnIcon();
    void tick();
    engine::Ref<engine::Node> makeCell(const Offer& offer);
    void buy(const Offer& offer);
    void openGemStore();

    engine::Ref<engine::Node> m_root;
    engine::Ref<engine::Node> m_vipLine;
    engine::Ref<BuildScrollView> m_list;
    Tab m_tab = Restricted;
};

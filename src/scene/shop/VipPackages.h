#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

class VIPPackageInfo;
class VipRestrictedToBuy;

// Lists what the player can buy cheaply by his VIP level: packages for each level, for each day and for each week.
class VipPackages : public SlidingScreen, public ScrollViewContentProducer, public Openable {
public:
    enum Tab { Restricted, Daily, Weekly };

    // The parameter is the Tab to begin with, as an Integer.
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

    engine::Ref<engine::Node> m_vipLine;
    engine::Ref<BuildScrollView> m_list;
    Tab m_tab = Restricted;
};

#pragma once

#include "decor/CCScrollViewRewrite.h"
#include "engine/layout/SelectorResolver.h"
#include "game/fleet/FleetChoicer.h"
#include "scene/GameScreen.h"

#include <functional>
#include <memory>

// The formations that the player has kept, a page each.
class FleetSettingIsoInfo : public GameScreen<>, public engine::SelectorResolver, public CCScrollViewRewriteDelegate {
public:
    using Use = std::function<void(const FleetPreset& preset)>;

    static engine::Ref<FleetSettingIsoInfo> create(std::shared_ptr<const FleetChoicer> choicer, Use use);
    bool init(std::shared_ptr<const FleetChoicer> choicer, Use use);
    using GameScreen::init;

    void close();
    // The formation that he lacked a VIP level for can be his meanwhile.
    void change(engine::Object* source, int code) override;
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    void scrollViewDidScroll(engine::Scroller* scroller) override;

private:
    void readPresets(client::IoBuffer& reply);
    void makePages();
    void flushPage(int number);
    void flushFleetRootNode();
    void use();
    void cover();
    void storage();
    int neededVip(int number) const;

    std::shared_ptr<const FleetChoicer> m_choicer;
    Use m_use;
    std::map<int, FleetPreset> m_presets; // by number, from 1
    engine::Ref<engine::Node> m_root;
    engine::Ref<CCScrollViewRewrite> m_view;
    int m_number = 1; // of the page that shows
};

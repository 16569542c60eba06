#pragma once

#include "decor/CCScrollViewRewrite.h"
#include "engine/layout/SelectorResolver.h"
#include "game/fleet/FleetChoicer.h"
#include "scene/GameScreen.h"

#include <functional>
#include <memory>

// A panel with the fleets that the player has stored, each on its own page.
class FleetSettingIsoInfo : public GameScreen<>, public engine::SelectorResolver, public CCScrollViewRewriteDelegate {
public:
    using Use = std::function<void(const FleetPreset& preset)>;

    static engine::Ref<FleetSettingIsoInfo> create(std::shared_ptr<const FleetChoicer> choicer, Use use);
    bool init(std::shared_ptr<const FleetChoicer> choicer, Use use);
    using GameScreen::init;

    void close();
    // A higher VIP level can open further pages.
    void change(engine::Object* source, int code) override;
    void keyBackSingleClicked() override { close(); }
    bool endWithScreen() override
    {
        close();
        return true;
    }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    void scrollViewDidScroll(engine::Scroller* scroller) override;

private:
    void load();
    void readPresets(client::IoBuffer& reply);
    void makePages();
    void flush();
    void flushPage(int number);
    void flushFleetRootNode();
    void use();
    void cover();
    void storage();
    int neededVip(int number) const;

    std::shared_ptr<const FleetChoicer> m_choicer;
    Use m_use;
    std::map<int, FleetPreset> m_presets; // by the number of the page, from 1
    engine::Ref<engine::Node> m_root;
    engine::Ref<CCScrollViewRewrite> m_view;
    int m_number = 1; // the number of the preset that the player sees
};

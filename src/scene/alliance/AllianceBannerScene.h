#pragma once

#include "game/alliance/AllianceBanner.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/alliance/BannerPicker.h"

// Where a banner is put together: an officer buys his alliance a new one, or a founder chooses the first, which costs nothing.
// Only its own buttons close it.
class AllianceBannerScene : public PagedScreen, public Openable {
public:
    static engine::Ref<AllianceBannerScene> create() { return engine::createNode<AllianceBannerScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    engine::Ref<BannerPicker> addPicker(int place, const BannerPicker::Looks& looks, int AllianceBanner::*part);
    void show();
    void sure();
    void takeForNewAlliance();
    void sureBuyBanner();

    bool m_isCreateState = false; // for an alliance that is being founded
    bool m_isFree = false; // as the player was told when he was asked
    AllianceBanner m_banner;
    engine::Ref<engine::Node> m_content;
    engine::Ref<BannerPicker> m_pictures;
    engine::Ref<BannerPicker> m_models;
    engine::Ref<BannerPicker> m_colors;
    std::vector<engine::Ref<engine::Node>> m_cloths; // as the models show
};

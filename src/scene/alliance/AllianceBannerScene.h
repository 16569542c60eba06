#pragma once

#include "game/alliance/AllianceBanner.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/alliance/BannerPicker.h"

// Lets an officer change his alliance's banner, for gems unless a free change is left, or a founder choose the first one.
// The back key doesn't close it.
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

    bool m_isCreateState = false; // whether the banner is for an alliance that is being founded
    bool m_isFree = false; // whether the question to the player said that the new banner costs nothing
    AllianceBanner m_banner;
    engine::Ref<engine::Node> m_content;
    engine::Ref<BannerPicker> m_pictures;
    engine::Ref<BannerPicker> m_models;
    engine::Ref<BannerPicker> m_colors;
    std::vector<engine::Ref<engine::Node>> m_cloths; // the pictures in m_models, which show the chosen colour
};

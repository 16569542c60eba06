#pragma once

#include "dialogs/ZOrder.h"
#include "scene/login/FormScreen.h"

// Lets an officer write what his alliance tells everybody, and what it tells its members.
class AllianceSettingScene : public FormScreen {
public:
    static engine::Ref<AllianceSettingScene> create() { return engine::createNode<AllianceSettingScene>(); }
    bool init() override;
    void show() { FormScreen::show(ZOrder::pages, Motion::Zoom); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    // One of the two texts. Another officer may change it meanwhile: the box follows him until the player writes
    // something himself.
    struct Entry {
        engine::Ref<TextInputBox> box;
        std::string before;

        void follow(const std::string& text);
    };

    Entry addEntry(int place);
    void followAlliance();
    void save();

    int m_allianceId = 0;
    Entry m_info;
    Entry m_notice;
};

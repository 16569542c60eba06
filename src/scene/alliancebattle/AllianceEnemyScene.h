#pragma once

#include "decor/TextInputBox.h"
#include "scene/PopupScreen.h"

// Lets the leader mark an alliance as hostile by its name, and opens the list of hostile alliances.
class AllianceEnemyScene : public PopupScreen {
public:
    static engine::Ref<AllianceEnemyScene> create() { return engine::createNode<AllianceEnemyScene>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void allianceEnemyFind();
    void showRights();

    engine::Ref<TextInputBox> m_name;
};

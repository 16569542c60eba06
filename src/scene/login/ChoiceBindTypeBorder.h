#pragma once

#include "dialogs/GlassPane.h"
#include "engine/widget/MenuItem.h"
#include "scene/GameScreen.h"

// Asks a guest how to secure his progress: by an address, or through a social network.
class ChoiceBindTypeBorder : public GameScreen<GlassPane> {
public:
    static constexpr int eventByEmail = 1234;

    static engine::Ref<ChoiceBindTypeBorder> create() { return engine::createNode<ChoiceBindTypeBorder>(); }
    bool init() override;
    void onExit() override;
    void change(engine::Object* source, int code) override;

private:
    float addBindButton(
        const std::string& text, const std::string& frame, const std::string& pressed, float top, engine::MenuItem::Handler chosen);
    void Emailbind();
    void facebookBind();

    engine::Ref<engine::Node> m_border;
};

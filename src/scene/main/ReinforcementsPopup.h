#pragma once

#include "engine/text/Label.h"
#include "scene/GameScreen.h"

// Shows what comes with the next reinforcements, how long that takes, and the button that claims them.
class ReinforcementsPopup : public GameScreen<> {
public:
    static constexpr int tag = 1322;

    // The first time, the popup flies to its button on the main screen as it closes. Otherwise the button is null.
    static engine::Ref<ReinforcementsPopup> create(engine::Node* button) { return engine::createNode<ReinforcementsPopup>(button); }
    using GameScreen::init;
    bool init(engine::Node* button);

    void keyBackSingleClicked() override { closeReinforcements(); }
    void change(engine::Object* source, int code) override;

private:
    void addRewards();
    void showState();
    void showText(const std::string& text);
    void pressButton();
    void closeReinforcements();
    void fly();

    engine::Ref<engine::Node> m_popup;
    engine::Ref<engine::Label> m_text;
    engine::Ref<engine::Node> m_textArea;
    engine::Ref<engine::Node> m_button;
};

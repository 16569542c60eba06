#pragma once

#include "game/chat/HornData.h"

#include "engine/scene/Node.h"

// The banner across the screen on which everybody reads what a horn says. First a light of the horn's kind runs over it,
// then the text scrolls through. A newer horn pushes the line out upwards.
class HornShowNode : public engine::Node {
public:
    static engine::Ref<HornShowNode> create() { return engine::createNode<HornShowNode>(); }
    bool init() override;
    void onExit() override;

    void setShowAudioEffect(bool plays) { m_showAudioEffect = plays; }

private:
    void look();
    void playHorn(const HornData& horn);
    engine::Ref<engine::Node> makeLine(const HornData& horn);
    engine::Ref<engine::Node> makeSign() const;
    void openBanner();
    void playEffect();
    void showLine();
    void replaceLine(const engine::Ref<engine::Node>& former, bool isOfSameKind);
    void scroll();
    void fadeOut();
    void playOver();

    bool m_showAudioEffect = true;
    bool m_isIntroduced = false; // the light of the horn's kind has run over the banner
    int m_kind = 1;
    std::size_t m_letters = 0; // number of letters in the shown text
    engine::Ref<engine::Node> m_root; // the banner; null while it shows no message
    engine::Ref<engine::Node> m_ground;
    engine::Ref<engine::Node> m_window;
    engine::Ref<engine::Node> m_sign;
    engine::Ref<engine::Node> m_line; // the sender's name and the text
    engine::Ref<engine::Node> m_text;
    float m_textWidth = 0; // width of the window through which the text scrolls
};

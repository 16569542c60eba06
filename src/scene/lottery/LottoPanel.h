#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/lottery/LottoHandler.h"
#include "scene/GameScreen.h"

// Nine boxes behind a blind. A draw lifts the blind, the player opens one box, and a moment later the other boxes show what
// they held.
class LottoPanel : public GameScreen<engine::Node>, public engine::SelectorResolver {
public:
    static constexpr int boxes = 9;

    static engine::Ref<LottoPanel> create(LottoHandler::Panel panel) { return engine::createNode<LottoPanel>(panel); }
    using GameScreen::init;
    bool init(LottoHandler::Panel panel);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    // Whether the player has opened his box, and the others open in a moment
    bool isOpening() const { return m_isOpening; }
    // Lowers the blind over the boxes of the last draw, if they are open.
    void coverOpened();

private:
    enum State { Covered, Waiting, Opened };

    void flush();
    void flushTextState();
    void getReward();
    void deal();
    void cover();
    void offerBoxes();
    void clickItem(int box);
    void opened(int box, const LottoHandler::Awards& contents);
    void delayShow();
    void rise(engine::Node& prize, const AwardObj& award);
    void showBox(int box, const char* frame);

    engine::Ref<engine::Node> m_root;
    LottoHandler::Panel m_panel = LottoHandler::Low;
    State m_state = Covered;
    bool m_isOpening = false;
    int m_chosen = 0;
    LottoHandler::Awards m_contents;
};

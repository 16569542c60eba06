#pragma once

#include "game/lottery/JigSaw.h"
#include "scene/activity/ActivityPage.h"

// Nine pieces of an old chart are drawn or bought. Whoever has them all gets what it leads to.
class JigSawActivityScene : public ActivityPage {
public:
    using ActivityPage::init;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

protected:
    void read(client::IoBuffer& reply, int action) override;

private:
    void getJigSawActivityData();
    void createJigSawNode();
    void draw(bool isTen);
    void buyJigSawChip(int piece);
    void getAward();

    void changed();
    void addNext();
    void flush();
    void showPiece(int piece);
    void setMenuEnabel(bool isOn);
    engine::Node* slotOf(int piece) const;

    engine::Ref<engine::Node> m_board;
    JigSaw::Counts m_shown {}; // while new pieces come in one by one
    float m_pause = 0; // between them
};

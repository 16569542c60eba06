#pragma once

#include "game/lottery/JigSaw.h"
#include "scene/activity/ActivityPage.h"

// The player draws or buys the nine pieces of an old chart, and gets a reward when he has them all.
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
    void drawPieces(bool isTen);
    void buyJigSawChip(int piece);
    void getAward();

    void changed();
    void addNext();
    void flush();
    void showPiece(int piece);
    void setMenuEnabel(bool isOn);
    engine::Node* slotOf(int piece) const;

    engine::Ref<engine::Node> m_board;
    JigSaw::Counts m_shown {}; // the pieces as the screen shows them, while new ones are added one by one
    float m_pause = 0; // seconds until the next new piece appears on the chart
};

#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

class LottoPanel;

// The daily lottery, with a page for low draws and one for high draws
class DailyLotto : public PagedScreen, public Openable {
public:
    static engine::Ref<DailyLotto> create();
    bool init() override;
    void open(engine::Object*) override { initAndSlideIn(); }
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
    void choose(Page page) override;

private:
    void showMarks();

    engine::Ref<LottoPanel> m_panels[2];
};

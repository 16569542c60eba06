#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The activity centre: a page with all promotions that are on, and one with the server's bulletins
class EfficientPromotionsScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void close() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    static constexpr Page Promotions = FirstPage, Bulletins = SecondPage;

    void showNews();
};

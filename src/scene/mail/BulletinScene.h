#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The board in the port: the game's announcements, and the system's mails.
class BulletinScene : public PagedScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    static constexpr Page Bulletins = FirstPage, SystemNews = SecondPage;

    void showMarks();
};

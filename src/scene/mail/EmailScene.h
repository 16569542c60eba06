#pragma once

#include "scene/PagedScreen.h"

// The mailbox: mails that the player has received, reports of his fleets, and mails that he has sent.
class EmailScene : public PagedScreen {
public:
    static engine::Ref<EmailScene> create() { return engine::createNode<EmailScene>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void showMarks();
};

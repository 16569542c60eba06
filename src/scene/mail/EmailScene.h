#pragma once

#include "scene/PagedScreen.h"

// The mailbox: what the player has received, the reports of his fleets, and what he has sent.
class EmailScene : public PagedScreen {
public:
    static engine::Ref<EmailScene> create() { return engine::createNode<EmailScene>(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    engine::Ref<engine::Node> makePage(int page) override;

private:
    void showMarks();
};

/*
 * Lists the bulletins of the shared array in EfficientPromotionsHandler, follows its changes
 * through events, and opens a chosen bulletin as a letter.
 */
#pragma once

#include "game/activity/EfficientPromotionsHandler.h"
#include "scene/ReturningPage.h"
#include "ui/BuildScrollView.h"

// Lists the bulletins, each with the time for which it stays on the board.
class BulletinPage : public ReturningPage, public ScrollViewContentProducer {
public:
    static engine::Ref<BulletinPage> create(engine::Size size) { return engine::createNode<BulletinPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    // Static, so that BulletinScene can mark the tab without having such a page.
    static int countUnread();

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void askAnew() override;
    void show();
    void countDown();
    void openBulletin(engine::Object* item);

    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_emptySign;
};

#pragma once

#include "engine/layout/SelectorResolver.h"
#include "sample/campaign/Chapter.h"
#include "scene/GameScreen.h"
#include "scene/campaign/PointGrid.h"

// A chapter: its points, and the chests that open with its stars.
class CheckPointScene : public GameScreen<>, public engine::SelectorResolver {
public:
    static engine::Ref<CheckPointScene> create(int chapter) { return engine::createNode<CheckPointScene>(chapter); }
    bool init(int chapter);
    using GameScreen::init;
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

private:
    void flush();
    void flashChestNode();
    void emigrated(int point);
    void clickChest(int chest);

    engine::Ref<Chapter> m_chapter;
    engine::Ref<engine::Node> m_root;
    engine::Ref<PointGrid> m_grid;
    bool m_isClosing = false;
};

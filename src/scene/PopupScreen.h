#pragma once

#include "dialogs/ZOrder.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <functional>
#include <source_location>

// A panel in the middle of the dimmed screen, drawn by a layout document. The back key and the button "close" close the popup. A
// class that binds more buttons names "close", too.
//
//   auto popup = CityInfoScene::create();
//   popup->show();
class PopupScreen : public GameScreen<>, public engine::SelectorResolver {
public:
    using GameScreen::init;
    void show(int zOrder = ZOrder::pages); // opens the popup on the running scene
    void show(engine::Node& parent, int zOrder = ZOrder::pages);
    void close() { closeThen({}); }
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    bool endWithScreen() override
    {
        close();
        return true;
    }

protected:
    bool init(const char* document);
    void closeThen(std::function<void()> next);
    template <class T = engine::Node> T* part(std::initializer_list<int> path) const { return m_root->getChildByPath<T>(path); }
    void setText(int label, const std::string& text, std::source_location where = std::source_location::current()) const;
    void setShown(std::initializer_list<int> tags, bool isShown) const;

    engine::Ref<engine::Node> m_root;
};

#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <functional>

// A panel in the middle of the dimmed screen, drawn by a layout document. Its button "close" and the back key close it.
//
//   auto popup = CityInfoScene::create();
//   popup->show();
class PopupScreen : public GameScreen<>, public engine::SelectorResolver {
public:
    using GameScreen::init;
    // On the running scene, or on another node
    void show(engine::Node* parent = nullptr, int zOrder = 100);
    void close() { closeThen({}); }
    void keyBackSingleClicked() override { close(); }
    bool isClosing() const { return m_isClosing; }

protected:
    bool init(const char* document);
    // Does something else as the panel has gone.
    void closeThen(std::function<void()> next);
    template <class T = engine::Node> T* part(std::initializer_list<int> path) const { return m_root->getChildByPath<T>(path); }
    void setText(int label, const std::string& text) const;
    void setShown(std::initializer_list<int> tags, bool isShown) const;

    engine::Ref<engine::Node> m_root;

private:
    bool m_isClosing = false;
};

#pragma once

#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <vector>

// A full screen with a title and up to three pages under tabs. A page is made when it is first chosen.
class PagedScreen : public GameScreen<>, public engine::SelectorResolver {
public:
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    using GameScreen::init;
    // All of these are keys of texts.
    bool init(const char* title, const std::vector<const char*>& captions);
    void choose(int page);
    int getPage() const { return m_page; }
    virtual engine::Ref<engine::Node> makePage(int page) = 0;
    engine::Size pageSize() const;
    // The sign on a tab that something new waits there
    void showMark(int page, bool isShown);

private:
    engine::Ref<engine::Node> m_root;
    std::vector<engine::Ref<engine::Node>> m_pages;
    int m_page = -1;
    bool m_isClosing = false;
};

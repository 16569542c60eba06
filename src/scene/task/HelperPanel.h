#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/core/Openable.h"
#include "scene/GameScreen.h"

#include <string>

// The base of the little helper's panels: a framed panel in the middle of a darkened screen. When a new day begins, the
// panel is filled anew.
class HelperPanel : public GameScreen<>, public engine::SelectorResolver, public Openable {
public:
    void open(engine::Object* parameter) override;
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object*, int code) override;

protected:
    bool init(const std::string& layout, const std::string& title);
    using CustomLayer::init;
    virtual void showToday() = 0;
    engine::Node* getRoot() const { return m_root.get(); }
    void close();

private:
    engine::Ref<engine::Node> m_root;
};

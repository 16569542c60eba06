#pragma once

#include "engine/layout/SelectorResolver.h"
#include "game/core/Openable.h"
#include "scene/CustomLayer.h"

#include <string>

// What the little helper's panels have in common: a framed panel in the middle of a darkened screen.
class HelperPanel : public CustomLayer, public engine::SelectorResolver, public Openable {
public:
    void open(engine::Object* parameter) override;
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    bool init(const std::string& layout, const std::string& title);
    using CustomLayer::init;
    engine::Node* getRoot() const { return m_root.get(); }
    void close();

private:
    engine::Ref<engine::Node> m_root;
    bool m_isClosing = false;
};

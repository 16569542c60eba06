#pragma once

#include "dialogs/CustomLayer.h"
#include "engine/base/Callback.h"

// Gives a panel that is a plain node on its screen the back key. While the panel is shown, one press closes it and leaves the
// screen open.
//
//   panel->addChild(PanelKey::create([this] { closePanel(); }));
class PanelKey : public CustomLayer {
public:
    static engine::Ref<PanelKey> create(engine::Callback<> close) { return engine::createNode<PanelKey>(std::move(close)); }
    using CustomLayer::init;
    bool init(engine::Callback<> close)
    {
        m_close = std::move(close);
        return CustomLayer::init();
    }
    void keyBackSingleClicked() override { m_close(); }

private:
    engine::Callback<> m_close;
};

/*
 * Adds an event to the closing of a pane: the handler runs first, while the pane is still in
 * place, then the pane is removed, and only then do listeners hear eventClosed.
 */
#pragma once

#include "dialogs/GlassPane.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

// A pane that fires eventClosed when it has been closed.
class GlassPaneTips : public GlassPane {
public:
    static constexpr int eventClosed = 2733;

    static engine::Ref<GlassPaneTips> create(
        const std::string& background = {}, CloseHandler onClose = {}, engine::Ref<engine::Object> parameter = nullptr)
    {
        auto pane = engine::createNode<GlassPaneTips>();
        if (!pane)
            return nullptr;
        pane->setbackGroundImage(background);
        pane->m_onClosing = std::move(onClose);
        pane->m_closingParameter = std::move(parameter);
        return pane;
    }
    void close() override
    {
        // GlassPane::close takes the pane from its parent, which may hold the last reference; fire
        // still needs the object after that.
        engine::Ref<GlassPaneTips> held(this);
        m_onClosing(m_closingParameter.get());
        GlassPane::close();
        fire(eventClosed);
    }

private:
    CloseHandler m_onClosing;
    engine::Ref<engine::Object> m_closingParameter;
};

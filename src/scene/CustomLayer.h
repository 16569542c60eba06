#pragma once

#include "engine/scene/Layer.h"

// The base of every screen, panel and popup. Tells a single press of the back key, which as a rule closes
// the layer, from a quick double press, which on the root screens quits the application.
class CustomLayer : public engine::Layer {
public:
    bool init() override;
    void keyBackClicked() override;

    // Does nothing while the tutorial waits for the player, while a battle is shown, or when switched off.
    virtual void keyBackSingleClicked() { }
    virtual void keyBackDoubleClicked() { }

    // Dialogs and panes come before all else, also before a tutorial.
    virtual bool isModal() const { return false; }
    static bool isAnyModalOpen() { return openModals > 0; }
    void onEnter() override;
    void onExit() override;

    void setSingleClickable(bool clickable) { m_singleClickable = clickable; }

private:
    void onClick(float);

    static inline int openModals = 0;

    bool m_singleClickable = true;
    bool m_isCounted = false; // among the modals
};

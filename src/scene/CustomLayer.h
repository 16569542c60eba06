#pragma once

#include "engine/scene/Layer.h"

#include <vector>

// The base of every screen, panel and popup. Tells a single press of the back key, which as a rule closes
// the layer, from a quick double press, which on the root screens quits the application.
//
// A double press is for the topmost layer that shows, a single one for the topmost that does something with it, too.
class CustomLayer : public engine::Layer {
public:
    bool init() override;
    void keyBackClicked() override;

    // Isn't called while the tutorial waits for the player or while a battle is shown. Without an action of its own,
    // or where that calls this one, too, the press goes on to the layer below.
    virtual void keyBackSingleClicked() { passesOn = true; }
    virtual void keyBackDoubleClicked() { }

    // Switched off, the layer takes a single press and does nothing.
    void setSingleClickable(bool clickable) { m_singleClickable = clickable; }
    void onExit() override;

    // Whether a press that might still become a double one is for that screen or for something in it.
    static bool isLeaving(const engine::Node& screen);

private:
    bool isWaiting() const { return isScheduled(&CustomLayer::onClick); }
    void onClick(float);

    static std::vector<CustomLayer*> pressed; // that wait for a second press, the topmost first
    static inline bool passesOn = false;

    bool m_singleClickable = true;
};

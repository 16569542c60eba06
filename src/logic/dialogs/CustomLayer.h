#pragma once

#include "engine/scene/Layer.h"

#include <utility>
#include <vector>

// The base of every screen, panel and popup. It tells a single press of the back key, which as a rule closes the layer, from a
// quick double press, which quits the application on the root screens.
//
// A double press goes to the topmost visible layer. A single press goes down from that layer to the first one that
// does something with it.
class CustomLayer : public engine::Layer {
public:
    bool init() override;
    void keyBackClicked() override;

    // Called for a single press of the back key: in battles never, during a tutorial only if a modal layer lies on top. If an override
    // calls this function, or there is none, the press goes on to the layer below.
    virtual void keyBackSingleClicked() { passesOn = true; }
    virtual void keyBackDoubleClicked() { }

    // If false, the layer takes a single press of the back key and does nothing.
    void setSingleClickable(bool clickable) { m_singleClickable = clickable; }
    void onExit() override;

    // Whether the player answers or reads this layer before he goes on, as with dialogs and panes. He can do so in a tutorial, too.
    virtual bool isModal() const { return false; }
    // Whether all other screens lie over this one, or on it.
    virtual bool isMainScreen() const { return false; }
    bool isClosing() const { return m_isClosing; }
    // Called when the screen below is over. A layer that needs that screen closes and returns true.
    virtual bool endWithScreen() { return false; }

    // Whether the back key was pressed for this screen, or for a layer in it, a moment ago, and a second press may still follow.
    static bool isLeaving(const engine::Node& screen);

protected:
    // Returns false if the layer is closing already.
    bool beginClosing() { return !std::exchange(m_isClosing, true); }

private:
    bool isWaiting() const { return isScheduled(&CustomLayer::onClick); }
    void onClick(float);

    // The layers for which the back key was pressed once and may be pressed again, the topmost first.
    static std::vector<CustomLayer*> pressed;
    static inline bool passesOn = false;

    bool m_singleClickable = true;
    bool m_isClosing = false;
};

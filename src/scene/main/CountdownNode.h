#pragma once

#include "scene/main/ShortcutNode.h"

// A floating button that is there until a certain moment, and shows how long that still is.
class CountdownNode : public ShortcutNode {
public:
    static constexpr int eventEnded = 1283;

    void show() override;
    void showNode() { setVisible(true); }
    void hideNode() { setVisible(false); }

protected:
    // When the countdown ends, by the device's clock; 0 if there is nothing to wait for
    virtual int getEndTime() const = 0;
    virtual bool isOffered() const { return getSecondsLeft() >= 1; }
    // Called when the countdown is over. As a rule the button disappears then, and the others move up.
    virtual void end()
    {
        hideNode();
        fire(eventEnded, this);
    }
    void onTimer() override;

    void setCountdown(const std::string& text, bool isBold = false);
    int getSecondsLeft() const;
};

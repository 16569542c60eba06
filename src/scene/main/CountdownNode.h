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
    // The moment by the device's clock; 0 where there is nothing to wait for
    virtual int getEndTime() const = 0;
    virtual bool isOffered() const { return true; }
    // Called when the time is over. Usually the button goes then, and others move up.
    virtual void end()
    {
        hideNode();
        fire(eventEnded, this);
    }
    void onTimer() override;

    void setCountdown(const std::string& text, bool isBold = false);
    int getSecondsLeft() const;
};

#pragma once

#include "client/Timer.h"
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <deque>
#include <string>

namespace engine {
class Node;
}

// Shows toasts: short texts in a frame, one at a time, which fade in above the middle of the screen and fade out again.
class PromptManager : public engine::Object, public client::TimerListener {
public:
    static constexpr float fadeTime = 0.3f;
    static constexpr engine::Color3 white { 255, 255, 255 };
    static constexpr int timeToRead = 3000; // milliseconds, for texts of three lines

    static PromptManager* instance();

    // Shows a toast after those that are waiting. A text that is shown or waiting already is dropped.
    void addMsg(const std::string& text, int milliseconds = 1500, engine::Color3 color = white);
    // Shows a toast at once; all others are dropped.
    void addMsgInstance(const std::string& text, int milliseconds = 1500, engine::Color3 color = white);
    void nextMsg();
    void clear();

    void onTimer(client::TimerEvent& event) override;
    engine::Node* getPanel() const { return m_panel.get(); }

private:
    struct Message {
        std::string text;
        int milliseconds;
        engine::Color3 color;
    };

    PromptManager();
    void removePanel();
    static engine::Ref<engine::Node> makePanel(const Message& message);

    std::deque<Message> m_queue;
    engine::Ref<engine::Node> m_panel;
    std::string m_shownText;
    std::int64_t m_shownAt = -1; // milliseconds since 1970; -1 if no toast is shown, or if it is fading out
    int m_duration = 1500;
};

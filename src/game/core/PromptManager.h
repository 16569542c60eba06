#pragma once

#include "client/Timer.h"
#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <deque>
#include <string>

namespace engine {
class Node;
}

// Toasts: short notices, one at a time: a framed text that fades in above the middle of the screen, stays for a
// while and fades out.
class PromptManager : public engine::Object, public client::TimerListener {
public:
    static constexpr float fadeTime = 0.3f;
    static constexpr engine::Color3 white { 255, 255, 255 };
    static constexpr int timeToRead = 3000; // for texts of three lines, in milliseconds

    static PromptManager* instance();

    // Waits its turn; a text that shows or waits already is dropped.
    void addMsg(const std::string& text, int milliseconds = 1500, engine::Color3 color = white);
    // Shows at once, in place of all others.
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
    std::int64_t m_shownAt = -1; // while the panel counts down
    int m_duration = 1500;
};

#pragma once

#include "decor/TextInputBox.h"
#include "scene/SlidingScreen.h"

#include <string>

class Email;

// A sheet with a long text to read: a mail or a bulletin.
class Letter : public SlidingScreen {
public:
    // Month, day, hour and minute
    static std::string timeText(int seconds);
    // Also of one that somebody has sent without
    static std::string subjectOf(const Email& mail);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    using GameScreen::init;
    // The bottom of the text lies so high.
    bool init(const std::string& heading, const std::string& subject, const std::string& from, int sendTime, float bottom);
    // Links are addresses from "http:" to the next "#". Only what the game's makers write has some.
    void setText(const std::string& text, bool hasLinks);
    // A caption for a button of the layout, which shows then
    void showButton(int tag, const char* caption, engine::MenuItem::Handler handler, float x);
    engine::Node& root() const { return *m_root; }

private:
    void addTextWithLinks(const std::string& text);

    engine::Ref<engine::Node> m_root;
    engine::Ref<TextInputBox> m_text;
};

#pragma once

#include "decor/TextInputBox.h"
#include "scene/SlidingScreen.h"

#include <string>

class Email;

// A sheet with a long text to read: a mail or a bulletin.
class Letter : public SlidingScreen {
public:
    // The month, day, hour and minute of a time in seconds.
    static std::string timeText(int seconds);
    // The mail's subject, or a text that stands for it if the sender wrote none.
    static std::string subjectOf(const Email& mail);

protected:
    enum Part { Heading = 1, Subject, Sender, SentAt, Ground, Buttons = 10, FirstCaption = 21, TimeLeft = 30 }; // nodes of letter.ccbi

    using GameScreen::init;
    // The text ends at the height bottom, above the buttons.
    bool init(const std::string& heading, const std::string& subject, const std::string& from, int sendTime, float bottom);
    // Shows the text. With hasLinks, an address from "http:" to the next "#" becomes a link; only bulletins and the
    // system's mails have links.
    void setText(const std::string& text, bool hasLinks);
    void showButton(int tag, const char* caption, engine::MenuItem::Handler handler, float x);
    engine::Node& root() const { return *m_root; }

private:
    void addTextWithLinks(const std::string& text);

    engine::Ref<TextInputBox> m_text;
};

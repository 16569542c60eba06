#pragma once

#include "engine/base/Object.h"

#include <string>

// A piece of the help: a heading, a text or a picture, and the id of the next piece.
class FAQText : public engine::Object {
public:
    const std::string& getText() const { return m_text; } // the id of a string in FAQ.xml
    void setText(std::string text) { m_text = std::move(text); }
    const std::string& getNextId() const { return m_nextId; }
    void setNextId(std::string nextId) { m_nextId = std::move(nextId); }
    const std::string& getpicBuf() const { return m_picture; } // name of a sprite frame
    void setpicBuf(std::string picture) { m_picture = std::move(picture); }

    // Whether this piece is a question, which the next piece answers
    bool isHeading() const { return m_nextId.ends_with("_des"); }

private:
    std::string m_text;
    std::string m_nextId;
    std::string m_picture;
};

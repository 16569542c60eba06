#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/LineBreaker.h"
#include "decor/TextWraper.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/SelectorResolver.h"

#include <string>
#include <vector>

// A text in which each letter is a sprite with its own font, size and colour. Parts of it can be links. It can have a
// cursor, where letters are added and removed.
//
// Changes become visible with the next flush().
class MultipTextbox : public engine::Sprite {
public:
    static engine::Ref<MultipTextbox> create() { return engine::createNode<MultipTextbox>(); }
    bool init() override;

    // Font, size and colour for text that is added later
    void setFontName(const std::string& name) { m_fontName = name; }
    void setFontSize(int size) { m_fontSize = static_cast<float>(size); }
    int getFontSize() const { return static_cast<int>(m_fontSize); }
    void setCurrentFontColor(engine::Color3 color) { m_currentFontColor = color; }
    engine::Color3& getCurrentFontColor() { return m_currentFontColor; }
    // The colour that MultipTextboxParser gives a part of a text without a colour of its own.
    void setDefaultFontColor(engine::Color3 color) { m_defaultFontColor = color; }
    engine::Color3& getDefaultFontColor() { return m_defaultFontColor; }
    void setPasswordFlag(bool hides) { m_passwordFlag = hides; } // shows stars instead of letters
    bool hidesText() const { return m_passwordFlag; }
    // The longest text, in characters; 0 for any length. An accent that is a character of its own counts, too, although
    // it isn't separated from its letter.
    void setMaxNum(int characters) { m_maxNum = characters; }
    int getMaxNum() const { return m_maxNum; }
    int getCharCount() const { return m_charCount; } // length of the text, as setMaxNum counts it
    // the longest text, as the width of all its letters in one row; 0 for any width
    void setMaxShowWidth(float width) { m_maxShowWidth = width; }
    void setInputMode(int mode) { m_inputMode = mode; }

    void setWidthLimit(int width); // width at which lines are broken; 0 breaks them only at line breaks
    void setHeightLimit(int height); // used only to place the cursor when the empty box is tapped
    void setMinSize(float width, float height) { m_minSize = { width, height }; }
    void setOffsetY(float margin) { m_offsetY = margin; }
    void setDownOffsetY(float margin) { m_downOffsetY = margin; }

    // With a link name, each letter can be tapped; the handler gets a menu item that has the name as its user object.
    // randomStyle makes a text hard to read for programs. Returns false if setMaxNum has cut the text off.
    bool addText(const std::string& text, const std::string& linkName = {}, bool doFlush = true,
        const engine::MenuItem::Handler& handler = {}, bool randomStyle = false);
    // Adds text that is broken only at its own line breaks. Once all letters of the box together are wider than the width,
    // "..." stands for the rest. After this call, the box breaks no more lines by itself.
    void addSingleText(const std::string& text, int width, bool doFlush = true);
    void removeText(bool doFlush = true); // removes the character before the cursor
    void clear();
    // Line breaks in the result are written as a backslash and an "n".
    std::string getText() const;
    // Text that is added next goes on in the same line, even if its first word gets broken there.
    void setIgnoreFlag();
    void flush();
    // Gives each link the handler that the resolver has for the link's name.
    void initCommand(engine::SelectorResolver& resolver);

    // The menu that contains the links. A scroll view has to register it, or links can't be tapped.
    CCScrollMenu* getMenu() const { return m_menu.get(); }

    void setIsShowCursor(bool shows);
    void setCursorVisible(bool visible);
    bool isCursorVisible() const { return m_cursor && m_cursor->isVisible(); }
    int getCursorWidth() const { return m_cursor ? static_cast<int>(m_cursor->getContentSize().width) : 0; }
    void setCursorColor(engine::Color3 color);
    engine::Point getCursorPosition() const { return m_cursor ? m_cursor->getPosition() : engine::Point {}; }
    // Moves the cursor to the letter at this position.
    void resetCursorLoc(engine::Point touched);
    // The index at which the next character is inserted; 1 is the start of the text.
    int getIndex() const { return m_cursorIndex; }
    void setIndex(int index);

private:
    struct Piece {
        engine::Ref<engine::Sprite> sprite;
        engine::Ref<TextWraper> wraper;
    };

    engine::Ref<engine::Sprite> makeSprite(const std::string& character) const;
    void insert(const engine::Ref<engine::Sprite>& sprite, const engine::Ref<TextWraper>& wraper, LineBreaker::Kind kind);
    void insertLineBreak();
    engine::Ref<engine::MenuItem> makeLink(engine::Size size, const std::string& name, const engine::MenuItem::Handler& handler);
    void remove(std::size_t index);
    void placePieces(std::size_t first, int height);
    float margin() const { return m_pieces.front().sprite->getContentSize().width; }
    float lineHeight() const;
    engine::Point cursorPoint() const;

    std::string m_fontName = "Helvetica";
    float m_fontSize = 32;
    engine::Color3 m_currentFontColor;
    engine::Color3 m_defaultFontColor;
    bool m_passwordFlag = false;
    int m_inputMode = 1;
    int m_maxNum = 0;
    int m_charCount = 0;
    float m_maxShowWidth = 0;
    float m_shownWidth = 0; // width of all letters in one row

    int m_widthLimit = 0;
    int m_heightLimit = 0;
    engine::Size m_minSize;
    float m_offsetY = 0;
    float m_downOffsetY = 0;

    std::vector<Piece> m_pieces; // the first piece is invisible: its width is the left margin
    LineBreaker m_lines; // calculates the positions of the letters in m_pieces
    int m_height = 0; // height of the box when the pieces were placed
    int m_cursorIndex = 0;
    engine::Ref<CCScrollMenu> m_menu;
    engine::Ref<engine::ColorLayer> m_cursor;
};

#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/LineBreaker.h"
#include "decor/TextWraper.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/SelectorResolver.h"

#include <string>
#include <vector>

// A text of single letters, each a sprite with its own font, size and colour. Stretches of it can be links,
// and it can have a cursor. Text is added and removed at the cursor.
//
// What is added, removed or set shows in its place after the next flush.
class MultipTextbox : public engine::Sprite {
public:
    static engine::Ref<MultipTextbox> create() { return engine::createNode<MultipTextbox>(); }
    bool init() override;

    // For text that is added from now on
    void setFontName(const std::string& name) { m_fontName = name; }
    void setFontSize(int size) { m_fontSize = static_cast<float>(size); }
    int getFontSize() const { return static_cast<int>(m_fontSize); }
    void setCurrentFontColor(engine::Color3 color) { m_currentFontColor = color; }
    engine::Color3& getCurrentFontColor() { return m_currentFontColor; }
    // What a reader of formatted texts goes back to behind each stretch.
    void setDefaultFontColor(engine::Color3 color) { m_defaultFontColor = color; }
    engine::Color3& getDefaultFontColor() { return m_defaultFontColor; }
    void setPasswordFlag(bool hides) { m_passwordFlag = hides; } // stars in place of letters
    bool hidesText() const { return m_passwordFlag; }
    // 0: any number. A letter with its accents stays together, but each of them counts.
    void setMaxNum(int characters) { m_maxNum = characters; }
    int getMaxNum() const { return m_maxNum; }
    int getCharCount() const { return m_charCount; } // as the limit counts them
    void setMaxShowWidth(float width) { m_maxShowWidth = width; } // of all letters together; 0: any width
    void setInputMode(int mode) { m_inputMode = mode; }

    // The shape of the box
    void setWidthLimit(int width); // 0: lines end at line breaks only
    void setHeightLimit(int height); // of an empty box
    void setMinSize(float width, float height) { m_minSize = { width, height }; }
    void setOffsetY(float margin) { m_offsetY = margin; }
    void setDownOffsetY(float margin) { m_downOffsetY = margin; }

    // Each letter of a link can be tapped; the handler gets a menu item whose user object is the link's name.
    // A random style makes a text hard to read for programs. False: there are too many characters for the rest.
    bool addText(const std::string& text, const std::string& linkName = {}, bool doFlush = true,
        const engine::MenuItem::Handler& handler = {}, bool randomStyle = false);
    // One line, cut off with "..." at the width. The box breaks no lines from then on.
    void addSingleText(const std::string& text, int width, bool doFlush = true);
    void removeText(bool doFlush = true); // the character before the cursor
    void clear();
    // A line break is a backslash and an "n".
    std::string getText() const;
    // The last letter ends its word; if it is a space, the line doesn't break there.
    void setIgnoreFlag();
    void flush();
    // Links then do what the owner has for their names.
    void initCommand(engine::SelectorResolver& resolver);

    // What the links' items are in, for a scroll view to hand taps on to.
    CCScrollMenu* getMenu() const { return m_menu.get(); }

    // The cursor
    void setIsShowCursor(bool shows);
    void setCursorVisible(bool visible);
    bool isCursorVisible() const { return m_cursor && m_cursor->isVisible(); }
    int getCursorWidth() const { return m_cursor ? static_cast<int>(m_cursor->getContentSize().width) : 0; }
    void setCursorColor(engine::Color3 color);
    engine::Point getCursorPosition() const { return m_cursor ? m_cursor->getPosition() : engine::Point {}; }
    // To the letter that was touched.
    void resetCursorLoc(engine::Point touched);
    // The place of the next character; 1 is the start.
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
    float m_shownWidth = 0; // of all letters

    int m_widthLimit = 0;
    int m_heightLimit = 0;
    engine::Size m_minSize;
    float m_offsetY = 0;
    float m_downOffsetY = 0;

    std::vector<Piece> m_pieces; // the first is empty; its width is the left margin
    LineBreaker m_lines; // of the same letters
    int m_height = 0; // that the pieces were placed for
    int m_cursorIndex = 0;
    engine::Ref<CCScrollMenu> m_menu;
    engine::Ref<engine::ColorLayer> m_cursor;
};

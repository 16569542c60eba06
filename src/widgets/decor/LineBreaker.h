#pragma once

#include <cstddef>
#include <limits>
#include <vector>

// Breaks a text into lines: before a word that doesn't fit, or within a word that is longer than a line. Positions are
// whole points from the top left.
//
// Adding a letter at the end doesn't calculate the lines before it again.
class LineBreaker {
public:
    enum class Kind { Normal, Space, WordEnd, LineBreak };
    struct Letter {
        Kind kind = Kind::Normal;
        float width = 0;
        float height = 0;
        int x = 0;
        int y = 0;
    };
    struct Page {
        float width = std::numeric_limits<float>::infinity();
        float margin = 0; // left edge of all lines but the first
        int top = 0;
        friend bool operator==(const Page&, const Page&) = default;
    };

    void insert(std::size_t index, const Letter& letter);
    void erase(std::size_t index);
    void setKind(std::size_t index, Kind kind);
    void setSize(std::size_t index, float width, float height);
    const Letter& operator[](std::size_t index) const { return m_letters[index]; }

    // Calculates the position of each letter. Returns the index of the first letter that may have moved.
    std::size_t run(const Page& page);

    // Results of the last call of run()
    int getRight() const { return m_pen.right; }
    int getLastLine() const { return m_pen.y; }
    float getLineHeight() const { return m_pen.lineHeight; }

private:
    struct Pen {
        int x = 0;
        int y = 0;
        int right = 0;
        float lineHeight = 0;
        bool wrapped = false;
        bool afterSpace = false;
    };

    void changed(std::size_t index);
    bool exceeds(float width) const { return static_cast<float>(m_pen.x) + width + m_page.margin > m_page.width; }
    float widthOfWord(std::size_t start) const;
    void startLine();
    void place(Letter& letter);

    std::vector<Letter> m_letters;
    Page m_page;
    Pen m_pen;
    // The letter with which the next call of run() begins: the one after the last letter, or the start of the last word
    // if that word could still become too long for its line.
    std::size_t m_resume = 0;
    Pen m_resumePen;
};

/*
 * Places letters one after another with a pen that holds the position, the line height and the
 * widest extent so far. Edits go through changed(), which decides whether the next run() can
 * continue from a saved pen or has to start again. run() decides about breaks before words,
 * place() about breaks at single letters.
 */
#include "decor/LineBreaker.h"

#include <algorithm>
#include <cmath>

void LineBreaker::insert(std::size_t index, const Letter& letter)
{
    m_letters.insert(m_letters.begin() + static_cast<std::ptrdiff_t>(index), letter);
    changed(index);
}

void LineBreaker::erase(std::size_t index)
{
    m_letters.erase(m_letters.begin() + static_cast<std::ptrdiff_t>(index));
    changed(index);
}

void LineBreaker::setKind(std::size_t index, Kind kind)
{
    m_letters[index].kind = kind;
    changed(index);
}

void LineBreaker::setSize(std::size_t index, float width, float height)
{
    m_letters[index].width = width;
    m_letters[index].height = height;
    changed(index);
}

void LineBreaker::changed(std::size_t index)
{
    // A change at or after the resume point leaves the saved pen valid, as when a letter is
    // appended at index 10 while m_resume is 10. An earlier change makes it useless.
    if (index < m_resume)
        m_resume = 0;
}

float LineBreaker::widthOfWord(std::size_t start) const
{
    float width = 0;
    for (std::size_t i = start; i < m_letters.size() && m_letters[i].kind == Kind::Normal; ++i)
        width += m_letters[i].width;
    return width;
}

void LineBreaker::startLine()
{
    m_pen.x = static_cast<int>(m_page.margin);
    m_pen.y = static_cast<int>(static_cast<float>(m_pen.y) + m_pen.lineHeight);
    m_pen.wrapped = true;
}

void LineBreaker::place(Letter& letter)
{
    // The first letter with a height sets the line height for the whole text.
    if (m_pen.lineHeight == 0)
        m_pen.lineHeight = letter.height;
    m_pen.wrapped = false;
    // One space may stand beyond the line's end, so that the next line doesn't begin with it. A second one may not.
    const bool standsOut = letter.kind == Kind::Space && exceeds(letter.width) && !exceeds(0);
    if (letter.kind == Kind::LineBreak || (exceeds(letter.width) && !standsOut))
        startLine();
    letter.x = m_pen.x;
    letter.y = m_pen.y;
    if (letter.kind == Kind::LineBreak)
        return;
    m_pen.afterSpace = letter.kind == Kind::Space;
    m_pen.x = static_cast<int>(static_cast<float>(m_pen.x) + letter.width);
    // A space beyond the end doesn't count towards the text's width. With a page of 100 and no
    // margin, a space of 5 at x = 98 moves the pen to 103, but right stays 98.
    if (!standsOut)
        m_pen.right = std::max(m_pen.right, m_pen.x);
}

std::size_t LineBreaker::run(const Page& page)
{
    if (page != m_page)
        m_resume = 0;
    m_page = page;
    m_pen = m_resume == 0 ? Pen { .y = page.top } : m_resumePen;
    const std::size_t first = m_resume;
    bool mayGrow = false;
    for (std::size_t i = first; i < m_letters.size(); ++i) {
        if (m_pen.afterSpace && !m_pen.wrapped && std::isfinite(page.width)) {
            const float word = widthOfWord(i);
            mayGrow = word == 0 || !exceeds(word);
            // A word that fits now may not fit after more letters. With a page of 100, no margin
            // and x = 60, a word of 30 stays; if it grows to 45, the next run has to begin here to
            // move it down.
            if (mayGrow) {
                m_resume = i;
                m_resumePen = m_pen;
            } else
                startLine();
        }
        mayGrow = mayGrow && m_letters[i].kind == Kind::Normal;
        place(m_letters[i]);
    }
    if (!mayGrow) {
        m_resume = m_letters.size();
        m_resumePen = m_pen;
    }
    return first;
}

#include "decor/MultipTextbox.h"

#include "decor/TextSpriteCache.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "kit/random_kit.h"
#include "kit/str_kit.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* lineBreak = "\\n";
constexpr const char* ellipsis = "...";
constexpr int cursorZOrder = 100;
constexpr Size cursorSize { 4, 40 };
constexpr float cursorFontSize = 32; // the font size to which cursorSize belongs

bool isLineBreak(std::string_view character) { return character == lineBreak || character == "\n"; }

// Whether this code point, such as an accent or a skin colour, belongs to the character before it. UTF-8 strings
// compare like their code points.
bool isAddition(std::string_view character)
{
    constexpr std::pair<std::string_view, std::string_view> ranges[] { { "\u0300", "\u036F" }, { "\u200D", "\u200D" },
        { "\u20D0", "\u20F0" }, { "\uFE00", "\uFE0F" }, { "\U0001F3FB", "\U0001F3FF" }, { "\U000E0020", "\U000E007F" } };
    return std::ranges::any_of(ranges, [character](const auto& range) { return character >= range.first && character <= range.second; });
}

bool isHalfFlag(std::string_view character) { return character >= "\U0001F1E6" && character <= "\U0001F1FF"; }

// Splits a text into what readers see as single characters: some emojis, such as families, consist of several code
// points with joiners, and flags of two letters.
std::vector<std::string> charactersOf(const std::string& text)
{
    constexpr std::string_view joiner = "\u200D";
    std::vector<std::string> characters;
    for (const std::string& one : str_kit::get_utf8_array(text)) {
        const std::string_view before = characters.empty() ? "\n" : std::string_view(characters.back());
        const bool isHalf = isHalfFlag(one) && before.size() == one.size() && isHalfFlag(before);
        if (!isLineBreak(before) && !isLineBreak(one) && (isAddition(one) || isHalf || before.ends_with(joiner)))
            characters.back() += one;
        else
            characters.push_back(one);
    }
    return characters;
}

// How much of the box's character limit this character uses up.
int lengthOf(const std::string& character) { return isLineBreak(character) ? 1 : str_kit::get_string_num(character); }

void styleAtRandom(Sprite& letter)
{
    static constexpr Color3 colors[] = { { 255, 0, 0 }, { 255, 127, 0 }, { 255, 255, 0 }, { 0, 0, 255 }, { 0, 255, 0 } };
    letter.setScale(randomBetween(0.5f, 1.5f));
    letter.setRotation(randomBetween(-30, 30));
    letter.setColor(colors[randomBelow(5)]);
}

// Each letter of a link is an item of its own, which is narrower than a finger. So when the finger moves to another
// letter of the same link, the press goes on.
class LinkMenu : public CCScrollMenu {
public:
    void ccTouchMoved(Touch& touch) override
    {
        MenuItem* item = isTracking(touch) && getSelectedItem() ? itemForTouch(touch) : nullptr;
        if (item && textOf(item->getUserObject()) == textOf(getSelectedItem()->getUserObject()))
            Menu::ccTouchMoved(touch);
        CCScrollMenu::ccTouchMoved(touch);
    }
};

} // namespace

bool MultipTextbox::init()
{
    if (!Sprite::init())
        return false;
    insert(Sprite::create(), TextWraper::create(""), LineBreaker::Kind::Normal);
    m_menu = createNode<LinkMenu>();
    m_menu->setAnchorPoint(0, 0);
    addChild(m_menu);
    return true;
}

void MultipTextbox::setWidthLimit(int width)
{
    check(width >= 0, "widthLimit should not less than 0!");
    m_widthLimit = width;
}

void MultipTextbox::setHeightLimit(int height)
{
    check(height >= 0, "heightLimit should not less than 0!");
    m_heightLimit = height;
}

Ref<Sprite> MultipTextbox::makeSprite(const std::string& character) const
{
    TextSpriteCache* cache = TextSpriteCache::sharedSpriteCache();
    return cache->getTextSprite(character, m_fontName, TransMaker::transFont(m_fontSize), m_currentFontColor);
}

void MultipTextbox::insert(const Ref<Sprite>& sprite, const Ref<TextWraper>& wraper, LineBreaker::Kind kind)
{
    Size size = sprite->getContentSize();
    m_shownWidth += size.width;
    sprite->setAnchorPoint(0, 0);
    sprite->setUserObject(wraper);
    m_pieces.insert(m_pieces.begin() + m_cursorIndex, { sprite, wraper });
    m_lines.insert(static_cast<std::size_t>(m_cursorIndex), { kind, size.width, size.height });
    ++m_cursorIndex;
    addChild(sprite);
}

void MultipTextbox::insertLineBreak()
{
    Ref<Sprite> sprite = makeSprite(" ");
    sprite->setContentSize(0, sprite->getContentSize().height);
    insert(sprite, TextWraper::create(lineBreak), LineBreaker::Kind::LineBreak);
}

Ref<MenuItem> MultipTextbox::makeLink(Size size, const std::string& name, const MenuItem::Handler& handler)
{
    auto item = MenuItem::create(handler);
    item->setAnchorPoint(0, 0);
    item->setContentSize(size);
    item->setUserObject(make<String>(name));
    m_menu->addChild(item);
    return item;
}

bool MultipTextbox::addText(
    const std::string& text, const std::string& linkName, bool doFlush, const MenuItem::Handler& handler, bool randomStyle)
{
    bool hasRoom = true;
    for (const std::string& character : charactersOf(text)) {
        const int length = lengthOf(character);
        hasRoom = m_maxNum <= 0 || m_charCount + length <= m_maxNum;
        if (!hasRoom)
            break;
        if (isLineBreak(character)) {
            insertLineBreak();
            m_charCount += length;
            continue;
        }
        Ref<Sprite> sprite = makeSprite(m_passwordFlag ? "*" : character);
        Size size = sprite->getContentSize();
        if (m_maxShowWidth > 0 && m_shownWidth + size.width > m_maxShowWidth)
            break;
        m_charCount += length;
        if (randomStyle)
            styleAtRandom(*sprite);
        Ref<MenuItem> link = linkName.empty() ? nullptr : makeLink(size, linkName, handler);
        insert(sprite, TextWraper::create(character, link), character == " " ? LineBreaker::Kind::Space : LineBreaker::Kind::Normal);
    }
    if (doFlush)
        flush();
    return hasRoom;
}

void MultipTextbox::addSingleText(const std::string& text, int width, bool doFlush)
{
    if (static_cast<float>(width) <= margin() + m_shownWidth)
        return;
    for (const std::string& character : charactersOf(text)) {
        if (isLineBreak(character)) {
            insertLineBreak();
            continue;
        }
        Ref<Sprite> sprite = makeSprite(character);
        bool fits = margin() + m_shownWidth + sprite->getContentSize().width <= static_cast<float>(width);
        const std::string& shown = fits ? character : ellipsis;
        insert(fits ? sprite : makeSprite(shown), TextWraper::create(shown),
            shown == " " ? LineBreaker::Kind::Space : LineBreaker::Kind::Normal);
        if (!fits)
            break;
    }
    m_widthLimit = 0;
    if (doFlush)
        flush();
}

void MultipTextbox::remove(std::size_t index)
{
    const Piece piece = m_pieces[index];
    m_pieces.erase(m_pieces.begin() + static_cast<std::ptrdiff_t>(index));
    m_lines.erase(index);
    m_shownWidth -= piece.sprite->getContentSize().width;
    removeChild(piece.sprite.get());
    if (piece.wraper->linkItem) {
        piece.wraper->linkItem->setHandler({});
        m_menu->removeChild(piece.wraper->linkItem.get());
    }
}

void MultipTextbox::removeText(bool doFlush)
{
    if (m_cursorIndex <= 1)
        return;
    --m_cursorIndex;
    m_charCount -= lengthOf(m_pieces[static_cast<std::size_t>(m_cursorIndex)].wraper->text);
    remove(static_cast<std::size_t>(m_cursorIndex));
    if (doFlush)
        flush();
}

void MultipTextbox::clear()
{
    while (m_pieces.size() > 1)
        remove(m_pieces.size() - 1);
    m_cursorIndex = 1;
    m_charCount = 0;
    flush();
}

std::string MultipTextbox::getText() const
{
    std::string text;
    for (const Piece& piece : m_pieces)
        text += piece.wraper->text;
    return text;
}

void MultipTextbox::setIgnoreFlag()
{
    if (m_pieces.size() < 2)
        return;
    m_pieces.back().wraper->ignoreFlag = true;
    if (m_lines[m_pieces.size() - 1].kind != LineBreaker::Kind::LineBreak)
        m_lines.setKind(m_pieces.size() - 1, LineBreaker::Kind::WordEnd);
}

void MultipTextbox::flush()
{
    LineBreaker::Page page { .margin = margin(), .top = static_cast<int>(m_offsetY) };
    if (m_widthLimit > 0)
        page.width = TransMaker::transNum(static_cast<float>(m_widthLimit - 4));
    const std::size_t first = m_lines.run(page);

    const float bottom = static_cast<float>(m_lines.getLastLine()) + m_lines.getLineHeight() + m_downOffsetY;
    const int width = std::max(m_lines.getRight() + 4, static_cast<int>(m_minSize.width));
    const int height = std::max(static_cast<int>(bottom), static_cast<int>(m_minSize.height));
    setContentSize(static_cast<float>(width), static_cast<float>(height));
    placePieces(height == m_height ? first : 0, height);
    m_height = height;
    if (m_cursor)
        m_cursor->setPosition(cursorPoint());
}

void MultipTextbox::placePieces(std::size_t first, int height)
{
    for (std::size_t i = first; i < m_pieces.size(); ++i) {
        const LineBreaker::Letter& letter = m_lines[i];
        // Letters of different heights are aligned at the line's top.
        Point place { static_cast<float>(letter.x), static_cast<float>(height - letter.y) - letter.height };
        m_pieces[i].sprite->setPosition(place);
        if (m_pieces[i].wraper->linkItem)
            m_pieces[i].wraper->linkItem->setPosition(place);
    }
}

float MultipTextbox::lineHeight() const
{
    float height = m_lines.getLineHeight();
    return height > 0 ? height : makeSprite(" ")->getContentSize().height;
}

Point MultipTextbox::cursorPoint() const
{
    if (m_cursorIndex <= 1)
        return { margin(), getContentSize().height - lineHeight() - m_offsetY };
    const Sprite& before = *m_pieces[static_cast<std::size_t>(m_cursorIndex) - 1].sprite;
    float width = before.getContentSize().width;
    return { width > 0 ? before.getPositionX() + width : 0, before.getPositionY() };
}

void MultipTextbox::initCommand(SelectorResolver& resolver)
{
    for (const Piece& piece : m_pieces)
        if (const Ref<MenuItem>& link = piece.wraper->linkItem)
            link->setHandler(resolver.onResolveCCBCCMenuItemSelector(textOf(link->getUserObject())));
}

void MultipTextbox::setIsShowCursor(bool shows)
{
    if (!shows || m_cursor)
        return;
    m_cursor = ColorLayer::create({ 255, 255, 255, 255 }, cursorSize.width, cursorSize.height);
    m_cursor->setAnchorIgnoredForPosition(false);
    m_cursor->setAnchorPoint(0, 0);
    m_cursor->setScale(m_fontSize / cursorFontSize);
    m_cursor->runAction(repeatForever(sequence(fadeOut(0.3f), fadeIn(0.3f))));
    addChild(m_cursor, cursorZOrder);
    // The text begins after a margin as wide as a space.
    Size space = makeSprite(" ")->getContentSize();
    m_pieces.front().sprite->setContentSize(space);
    m_lines.setSize(0, space.width, space.height);
    m_cursor->setPosition(margin(), -m_offsetY);
}

void MultipTextbox::setCursorVisible(bool visible)
{
    if (m_cursor)
        m_cursor->setVisible(visible);
}

void MultipTextbox::setCursorColor(Color3 color)
{
    if (m_cursor)
        m_cursor->setColor(color);
}

void MultipTextbox::resetCursorLoc(Point touched)
{
    if (!m_cursor)
        return;
    Point result = m_cursor->getPosition();
    bool foundLine = false;
    for (std::size_t i = m_pieces.size() - 1; i > 0; --i) {
        const Sprite& letter = *m_pieces[i].sprite;
        Point place = letter.getPosition();
        Size size = letter.getContentSize();
        if (touched.y <= place.y + size.height) {
            if (foundLine && result.y < place.y) { // this letter is on the line above, so the touch was left of its own line
                result.x = margin();
                break;
            }
            result.y = place.y;
            foundLine = true;
            bool isBehind = touched.x >= place.x + size.width / 2;
            result.x = isBehind ? place.x + size.width : place.x;
            if (isBehind) {
                m_cursorIndex = static_cast<int>(i) + 1;
                break;
            }
        }
        m_cursorIndex = static_cast<int>(i);
    }
    if (m_pieces.size() == 1)
        result = { margin(), static_cast<float>(m_heightLimit) - makeSprite(" ")->getContentSize().height - m_offsetY };
    m_cursor->setPosition(result);
}

void MultipTextbox::setIndex(int index)
{
    m_cursorIndex = std::clamp(index, 1, static_cast<int>(m_pieces.size()));
    if (m_cursor)
        m_cursor->setPosition(cursorPoint());
}

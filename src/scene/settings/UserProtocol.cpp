/*
 * Shows one of three legal texts as a table with one chapter per cell, with buttons to close,
 * agree or disagree. init() picks the document by its kind and parses its XML, from which the
 * table then takes the number of chapters and their texts. Agreeing passes on the event that
 * open() was given, disagreeing passes nothing, and both close the screen.
 */
#include "scene/settings/UserProtocol.h"

#include "decor/TransMaker.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "scene/settings/UserProtocolHandle.h"

#include <cstdlib>

using namespace engine;

namespace {

// Nodes of userProtocol.ccbi
constexpr int titleTag = 1;
constexpr int textTag = 2;
constexpr int tablePriority = -129;
constexpr float fontSize = 20;
// Free space under each chapter. It counts in the cell's height as well as in the label's
// position, and the two must agree.
constexpr float chapterGap = 18;

struct Document {
    const char* file;
    const char* title;
    bool closesOnBack;
};
// Indexed by Kind, so the order must match that of its values.
constexpr Document documents[] = {
    { "userProtocol.xml", "protocolTitle", true },
    { "userProtocol2.xml", "userProtocol2Title", false },
    { "privacyProtocol.xml", "privacyProtocolTitle", false },
};

} // namespace

void UserProtocol::open(Kind kind, int event)
{
    auto screen = make<UserProtocol>();
    screen->init(kind, event);
    screen->slideIn(ZOrder::dialogs);
}

bool UserProtocol::init(Kind kind, int event)
{
    if (!SlidingScreen::init("userProtocol.ccbi"))
        return false;
    const Document& document = documents[kind];
    m_event = event;
    setSingleClickable(document.closesOnBack);
    m_text->parse(TransMaker::languageFile(document.file));
    if (auto* title = m_root->getChildByTag<Label>(titleTag))
        title->setString(Global::translate(document.title));
    Node* place = m_root->getChildByTag(textTag);
    // Must be set, and the text parsed, before reloadData, because the table's questions about
    // cells are answered from both.
    m_width = place->getContentSize().width;
    auto table = TableView::create(this, place->getContentSize());
    table->setVerticalFillOrder(TableFillOrder::TopDown);
    table->setTouchPriority(tablePriority);
    place->addChild(table);
    table->reloadData();
    return true;
}

MenuItem::Handler UserProtocol::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &UserProtocol::close } }, { "agree", { this, &UserProtocol::agree } },
            { "disagree", { this, &UserProtocol::disagree } } });
}

Ref<Node> UserProtocol::makeChapter(unsigned index) const
{
    // Cells count from 0 and chapters from 1, so index 0 reads "chapter_1". A missing chapter
    // gives an empty label instead of an error.
    const std::string* text = m_text->getText("chapter_" + std::to_string(index + 1));
    // The width is fixed and the height of 0 leaves it to the text, which wraps and grows
    // downwards as needed.
    auto label = Label::create(text ? *text : "", Global::globalDefaultFont, fontSize, { m_width, 0 }, HorizontalAlignment::Left);
    label->setAnchorPoint(0, 0);
    label->setPosition(0, chapterGap);
    return label;
}

unsigned UserProtocol::numberOfCellsInTableView(TableView*)
{
    const std::string* count = m_text->getText("chapterNum");
    // A missing, negative or non-numeric count gives an empty table: "12" gives 12, "-3" gives 0.
    return count ? static_cast<unsigned>(std::max(std::atoi(count->c_str()), 0)) : 0;
}

Size UserProtocol::tableCellSizeForIndex(TableView*, unsigned index)
{
    // Builds the chapter just to measure it, so the height is that of the label which
    // tableCellAtIndex will show.
    return { m_width, makeChapter(index)->getContentSize().height + chapterGap };
}

Ref<TableCell> UserProtocol::tableCellAtIndex(TableView* table, unsigned index)
{
    Ref<TableCell> cell = table->dequeueCell();
    if (!cell)
        cell = TableCell::create();
    // A reused cell still holds the chapter that it showed before.
    cell->removeAllChildren();
    cell->addChild(makeChapter(index));
    return cell;
}

void UserProtocol::agree()
{
    UserProtocolHandle::agree(m_event);
    close();
}

void UserProtocol::disagree()
{
    UserProtocolHandle::disagree();
    close();
}

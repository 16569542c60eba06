/*
 * Lists the bookmarks of the player or his alliance and lets him filter, rename, mark, sort and
 * delete them. Edits go straight into the BookMark objects of BookMarkHandler's lists; flush sends
 * them when sorting ends or the screen closes. m_saving counts the answers still awaited, and
 * changeI counts them down and decides whether to close. m_shown keeps the lists of the last
 * refill, so that change can carry unsaved edits over to new lists before refill replaces that
 * copy.
 */
#include "scene/map/CollectScene.h"

#include "common/MapGrid.h"
#include "decor/BalancedLines.h"
#include "decor/TransMaker.h"
#include "decor/TypedName.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/role/BookMark.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/GreyReason.h"
#include "scene/map/WorldScene.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of collect_scene.ccbi
constexpr int tabMenu = 2;
constexpr int filterMenu = 3;
constexpr int sortMenu = 4;
constexpr int sortLabel = 14;

constexpr struct {
    int label;
    const char* text;
} captions[] = { { 7, "collect_scene_title" }, { 8, "singal" }, { 9, "Allian" }, { 10, "collect_all" }, { 11, "collect_favorite" },
    { 12, "collect_hostile" }, { 13, "collect_friendly" }, { sortLabel, "collect_sort" } };

// The order is that of the buttons in filterMenu, since showChosen turns a position here into an
// item's tag.
constexpr int filters[] = { 0, BookMark::Favourite, BookMark::Hostile, BookMark::Friendly };

// Nodes of book_mark_item.ccbi
constexpr int nameLabel = 1;
constexpr int placeLabel = 2;
constexpr int rowMenu = 3;
constexpr int editFrame = 5;
constexpr int usualButtons = 6;
constexpr int usualMenu = 1; // in usualButtons
constexpr int moveButtons = 7;
constexpr int highlight = 13;
constexpr struct {
    int flag;
    int mark;
} marks[] = { { BookMark::Favourite, 10 }, { BookMark::Hostile, 11 }, { BookMark::Friendly, 12 } };

constexpr std::size_t longestName = 40; // bytes of the longest name that a player can type

// Items are numbered from 1 to count, so item 0 leaves all of them unselected. showChosen uses
// that for the sort button when sorting is off.
void select(Node& menu, int item, int count)
{
    for (int i = 1; i <= count; ++i)
        if (auto* button = menu.getChildByTag<MenuItem>(i))
            i == item ? button->selected() : button->unselected();
}

void showName(const Node& row, const std::string& name)
{
    constexpr float room = 324; // width for the name in the row
    auto* label = row.getChildByTag<Label>(nameLabel);
    label->setString(name);
    fit(*label, room);
}

void keepFromChanges(const Node& row)
{
    constexpr int editItems[] { 10, 3, 4, 5 };
    constexpr int deleteItem = 1;
    for (int item : editItems) {
        auto* button = row.getChildByTag(rowMenu)->getChildByTag<MenuItem>(item);
        // The edit buttons stay in sight but grey, and a tap on them tells the reason. The delete
        // button is hidden instead.
        button->setEnabled(false);
        addGreyReason(*button, [](Object*) { toast("collect_no_right"); });
    }
    if (Node* button = row.getChildByPath({ usualButtons, usualMenu, deleteItem }))
        button->setVisible(false);
}

} // namespace

bool CollectScene::init()
{
    if (!SlidingScreen::init("collect_scene.ccbi"))
        return false;
    for (auto [label, text] : captions)
        setLabel(*m_root, label, Global::translate(text));

    // The list starts empty; choose at the end of init fills it through refill, so it has to exist
    // by then.
    m_list = BuildScrollView::create(TransMaker::transSize(listWidth, 586), {}, this, 15, {}, 2);
    m_list->setPosition(listLeft, 180);
    addChild(m_list);

    constexpr int fontSize = 24;
    m_editor = TextInputBox::create(330, 50, TextInputBox::singleLine, nullptr, "Helvetica", fontSize);
    // The input box lies far off the screen because only its keyboard is wanted. textChange shows
    // the typed text in the row itself.
    m_editor->setPosition(-9999, 435);
    m_editor->setInputDelegate(this);
    addChild(m_editor, 100);
    choose(BookMarkHandler::Own);
    return true;
}

void CollectScene::onExit()
{
    m_editor->closeKeyboard();
    GameScreen::onExit();
}

MenuItem::Handler CollectScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &CollectScene::close } }, { "showAll", [this](Object*) { filter(0); } },
            { "showFavorite", [this](Object*) { filter(BookMark::Favourite); } },
            { "showHostile", [this](Object*) { filter(BookMark::Hostile); } },
            { "showFriend", [this](Object*) { filter(BookMark::Friendly); } },
            { "singal", [this](Object*) { choose(BookMarkHandler::Own); } },
            { "alliance", [this](Object*) { choose(BookMarkHandler::Alliance); } },
            { "activitySort", { this, &CollectScene::activitySort } }, { "editBookMark", { this, &CollectScene::editBookMark } },
            { "deleteBookMark", { this, &CollectScene::askToDelete } },
            { "setFavorite", [this](Object* button) { toggle(button, BookMark::Favourite); } },
            { "setHostes", [this](Object* button) { toggle(button, BookMark::Hostile); } },
            { "setFriendly", [this](Object* button) { toggle(button, BookMark::Friendly); } },
            { "search", { this, &CollectScene::search } }, { "moveUp", [this](Object* button) { move(button, true); } },
            { "moveDown", [this](Object* button) { move(button, false); } } });
}

void CollectScene::close()
{
    // The connection broke while the changed bookmarks were being saved, so they wait for the next login.
    if (m_saving > 0 && !AnimationLayer::instance()->isVisible())
        toast("collect_scene_save_waits");
    // The wish is only noted here. The screen closes in flush if there is nothing to save, or else
    // in changeI with the last answer.
    m_closesWhenSaved = true;
    flush();
}

void CollectScene::flush()
{
    // Sorting ends or the screen closes after this, so the highlighted row is given up as well.
    m_selected = -1;
    showChosen();
    if (m_saving > 0)
        return; // the changes are on their way already, or wait for the next login
    // Both lists are saved, whichever is shown. save returns how many answers to wait for, 0 if
    // there is nothing to send.
    for (Owner owner : { BookMarkHandler::Own, BookMarkHandler::Alliance })
        m_saving += make<BookMarkHandler>(owner)->save();
    // With nothing sent no answer will come, so changeI can't close the screen and it must be done
    // here.
    if (m_saving == 0 && m_closesWhenSaved)
        SlidingScreen::close();
}

void CollectScene::changeI(Object*, int code, int value)
{
    if (code != BookMarkHandler::eventSaved)
        return;
    // One failure among several answers is remembered until the last of them has come.
    m_hasFailed |= value == 0;
    // change may have set the count to 0 in the meantime, so it is kept from going below that.
    m_saving = std::max(m_saving - 1, 0);
    // An answer shows that the connection works, so the count of broken attempts starts again.
    m_tries = 0;
    refill();
    if (m_saving > 0)
        return;
    // When all is saved, closes the list if the player wanted that. When saving has failed, closes it only if he didn't.
    bool hasFailed = std::exchange(m_hasFailed, false);
    // Both flags are cleared even if the screen stays, so the next save starts afresh. If the
    // player wanted to close and saving failed, true meets true and the list stays open for him to
    // see what was kept.
    if (std::exchange(m_closesWhenSaved, false) != hasFailed)
        SlidingScreen::close();
}

void CollectScene::change(Object*, int code)
{
    const bool isNewLogin = code == LoginHandle::eventPlayerReplaced;
    if (!isNewLogin && code != BookMarkHandler::eventAllianceList)
        return;
    // Setting the count to 0 also lets flush send again, which it refuses while answers are
    // awaited.
    const bool isUnsaved = isNewLogin && std::exchange(m_saving, 0) > 0; // the old connection no longer brings the answers
    // Counts only those logins that cut off a save. If mostTries were 3, the third in a row
    // without an answer between them would give up.
    const bool isInVain = isUnsaved && ++m_tries == BookMarkHandler::mostTries;
    // Has to be read before refill, which resets m_edited and takes over the new player and
    // alliance ids that isStillHis compares with. With -1, rowOf finds no row below.
    const int edited = isStillHis(m_owner) ? m_edited : -1;
    if (!isInVain) // after the last try, the lists stay as the server has them
        keepChanges(isNewLogin);
    if (m_isSorting && !BookMarkHandler::mayChange(m_owner)) { // the player has lost his office
        m_isSorting = false;
        showChosen();
    }
    refill();
    if (Ref<Node> row = rowOf(edited)) { // the player goes on typing the name
        m_edited = edited;
        row->getChildByTag(editFrame)->setVisible(true);
    }
    if (isInVain) {
        toast("collect_scene_save_fail");
        SlidingScreen::close();
    } else if (isUnsaved) {
        // Sends the edits that keepChanges has put into the new lists. A wish to close is still
        // noted in m_closesWhenSaved and is met after the answers.
        flush();
    }
}

// Whether the list still belongs to the same player or alliance, so that unsaved changes may go on to it.
bool CollectScene::isStillHis(Owner owner) const
{
    // The ids are those of the last refill. For the player's own list, a change of alliance
    // doesn't matter.
    return m_playerId == Global::player->getId() && BookMarkHandler::mayChange(owner)
        && (owner == BookMarkHandler::Own || m_allianceId == Alliance::ownId());
}

// Carries unsaved changes over to the new lists that a login or a push has brought.
void CollectScene::keepChanges(bool isNewLogin)
{
    for (Owner owner : { BookMarkHandler::Own, BookMarkHandler::Alliance }) {
        if (!isStillHis(owner))
            continue;
        const BookMark::List& before = m_shown[owner];
        BookMark::List& now = BookMarkHandler::listOf(owner);
        // A new list can hold new objects for the same bookmarks, so they are matched by their
        // place on the map.
        auto formerOf = [&before](const Ref<BookMark>& one) { return std::ranges::find(before, one->getIndex(), &BookMark::getIndex); };
        for (const Ref<BookMark>& one : now) {
            auto former = formerOf(one);
            // A bookmark that wasn't there before has no edits to take over, and one that is still
            // the same object has them already.
            if (former == before.end() || *former == one)
                continue;
            if (!(*former)->checkName())
                one->setTempName((*former)->getTempName());
            // Flips just the bits in which the two types differ. If the new one has 1 and the
            // former 3, the difference is 2, and flipping it turns 1 into 3.
            if (!(*former)->checkType())
                one->revertTempType(one->getTempType() ^ (*former)->getTempType());
            one->setIsDelete((*former)->getIsDelete());
        }
        // The player has sorted the list and not saved it yet.
        const bool hasMoved = !std::ranges::is_sorted(before, {}, &BookMark::getLocation);
        // Sorts by the position in the former list. Bookmarks that are new have its end as their
        // position and go last: with C, A, B before and A, B, C, D now, the result is C, A, B, D.
        if ((owner == BookMarkHandler::Own || isNewLogin) && hasMoved) // a push brings another officer's order, which holds then
            std::ranges::stable_sort(now, {}, formerOf);
    }
}

void CollectScene::refill()
{
    // Both lists are copied, not just the one on show, because edits in either may have to be
    // carried over later. The copies share the BookMark objects, so they include edits made after
    // this.
    for (Owner owner : { BookMarkHandler::Own, BookMarkHandler::Alliance })
        m_shown[owner] = BookMarkHandler::listOf(owner);
    m_playerId = Global::player->getId();
    m_allianceId = Alliance::ownId();
    // New rows replace the old ones, so the edit and the highlight end. Callers that want to keep
    // them set them again afterwards.
    m_edited = m_selected = -1;
    m_list->reset(BookMarkHandler::listOf(m_owner), this);
    if (m_hint)
        m_hint->removeFromParent();
    m_hint = nullptr;
    // Sorting makes sense from two rows on. While it is active the button stays even with fewer,
    // so that the player can end it.
    for (int tag : { sortMenu, sortLabel })
        m_root->getChildByTag(tag)->setVisible(BookMarkHandler::mayChange(m_owner) && (m_isSorting || m_list->size() > 1));
    if (m_list->size() > 0)
        return;
    bool needsAlliance = m_owner == BookMarkHandler::Alliance && !Alliance::own();
    m_hint = addEmptySign(*this, needsAlliance ? "Not_have_Alliance" : "collect_scene_no_book_mark",
        { getContentSize().width / 2, getContentSize().height / 2 + 40 });
}

void CollectScene::showChosen()
{
    select(*m_root->getChildByTag(tabMenu), m_owner + 1, 2);
    // The position in filters plus one is the button's tag: Hostile is at position 2, so item 3 is
    // selected.
    select(*m_root->getChildByTag(filterMenu), static_cast<int>(std::ranges::find(filters, m_type) - std::begin(filters)) + 1, 4);
    select(*m_root->getChildByTag(sortMenu), m_isSorting ? 1 : 0, 1);
}

void CollectScene::choose(Owner owner)
{
    // Leaving a list in the middle of sorting saves its order first. The flag is cleared before
    // flush, because flush draws the buttons from it.
    if (std::exchange(m_isSorting, false))
        flush();
    m_owner = owner;
    m_type = 0;
    showChosen();
    refill();
    scrollToTop(*m_list);
}

void CollectScene::filter(int type)
{
    // Choosing the filter that is on already rebuilds no rows and only sets the look of the
    // buttons right.
    if (std::exchange(m_type, type) == type)
        return showChosen();
    showChosen();
    refill();
}

void CollectScene::activitySort()
{
    // A second tap ends the sorting and sends the new order. The refill below then switches the
    // rows between the usual and the moving buttons.
    if (m_isSorting)
        flush();
    m_isSorting = !m_isSorting;
    showChosen();
    refill();
}

Ref<Node> CollectScene::createInfoNode(Object* item)
{
    auto& bookMark = *as<BookMark>(item);
    // Null leaves the bookmark out of the list. The filter looks at the unsaved type, so marks
    // that were just set count at once; a filter of 0 lets every type through.
    if (bookMark.getIsDelete() || (m_type != 0 && !(bookMark.getTempType() & m_type)))
        return nullptr;
    int cell = bookMark.getIndex();
    Ref<Node> row = LayoutReader::read("book_mark_item.ccbi", this).root;
    // The row carries its cell and not the bookmark itself, so rowOf and bookMarkOf can still
    // match it after a login has brought new objects.
    row->setUserObject(make<Integer>(cell));
    showName(*row, bookMark.getTempName());
    setLabel(*row, placeLabel, Global::translate("collect_scene_loc", MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1));
    for (auto [flag, mark] : marks)
        row->getChildByTag(mark)->setVisible((bookMark.getTempType() & flag) != 0);
    if (!BookMarkHandler::mayChange(m_owner))
        keepFromChanges(*row);
    row->getChildByTag(usualButtons)->setVisible(!m_isSorting);
    row->getChildByTag(moveButtons)->setVisible(m_isSorting);
    row->getChildByTag(highlight)->setVisible(cell == m_selected);
    return row;
}

Ref<Node> CollectScene::rowOf(int cell) const
{
    for (const Ref<Node>& row : m_list->getContainer()->getChildren())
        if (auto* own = row->getUserObject<Integer>(); own && own->value == cell)
            return row;
    return nullptr;
}

// The bookmark of the row that holds the button; null if the list no longer has that bookmark.
BookMark* CollectScene::bookMarkOf(Object* button) const
{
    auto* node = as<Node>(button);
    auto* cell = node ? node->getUserObject<Integer>() : nullptr;
    // The button can sit several levels deep in the row, so this climbs until a node carries a
    // cell. Given the row itself, as textChange does, it stops at once.
    while (node && !cell) {
        node = node->getParent();
        cell = node ? node->getUserObject<Integer>() : nullptr;
    }
    const BookMark::List& list = BookMarkHandler::listOf(m_owner);
    auto found = std::ranges::find_if(list, [cell](const Ref<BookMark>& one) { return cell && one->getIndex() == cell->value; });
    return found == list.end() ? nullptr : found->get();
}

void CollectScene::editBookMark(Object* button)
{
    BookMark* bookMark = bookMarkOf(button);
    if (!bookMark)
        return;
    // An earlier edit has to end before the next two lines, since keyboardWillHide reads m_edited
    // and m_nameBefore.
    m_editor->closeKeyboard();
    m_edited = bookMark->getIndex();
    m_nameBefore = bookMark->getTempName();
    m_editor->setInputText(m_nameBefore);
    m_editor->openIME();
    rowOf(m_edited)->getChildByTag(editFrame)->setVisible(true);
}

void CollectScene::textChange(TextInputBox* box)
{
    Ref<Node> row = rowOf(m_edited);
    BookMark* bookMark = row ? bookMarkOf(row.get()) : nullptr;
    if (!bookMark)
        return;
    std::string text = box->getInputText();
    // The limit is in bytes, so 14 letters of three bytes each make 42 and are refused. A longer
    // name from the game can be shortened bit by bit, but the limit shrinks with it down to 40.
    if (text.size() > std::max(longestName, bookMark->getTempName().size())) // longer names can only come from the game itself
        return box->setInputText(bookMark->getTempName());
    bookMark->setTempName(text);
    showName(*row, text);
}

void CollectScene::keyboardWillHide(TextInputBox*)
{
    // Clearing m_edited at once makes later calls find no row and do nothing.
    Ref<Node> row = rowOf(std::exchange(m_edited, -1));
    BookMark* bookMark = row ? bookMarkOf(row.get()) : nullptr;
    if (!bookMark)
        return;
    row->getChildByTag(editFrame)->setVisible(false);
    // textChange has written every step into the bookmark already, so the old name must be put
    // back if nothing was typed.
    if (!hasTyped(*m_editor)) {
        bookMark->setTempName(m_nameBefore);
        showName(*row, m_nameBefore);
    }
}

void CollectScene::toggle(Object* button, int flag)
{
    BookMark* bookMark = bookMarkOf(button);
    if (!bookMark)
        return;
    bool isSet = bookMark->revertTempType(flag);
    // Only the one mark is redrawn. A row that no longer fits the filter therefore stays until the
    // next refill.
    for (auto [shown, mark] : marks)
        if (shown == flag)
            rowOf(bookMark->getIndex())->getChildByTag(mark)->setVisible(isSet);
}

void CollectScene::askToDelete(Object* button)
{
    BookMark* bookMark = bookMarkOf(button);
    if (!bookMark)
        return;
    int cell = bookMark->getIndex();
    // Keeps the owner and the cell instead of the bookmark, since the lists can be replaced while
    // the dialog is open.
    auto sureDelete = [this, owner = m_owner, cell](Object*) {
        for (const Ref<BookMark>& one : BookMarkHandler::listOf(owner))
            if (one->getIndex() == cell)
                one->setIsDelete(true);
        // The bookmark is only flagged so far. It disappears because createInfoNode leaves it out,
        // and the next flush sends the deletion.
        refill();
    };
    PromptDialogLayer::ask(Global::translate("collect_scene_delete_prompt", bookMark->getTempName(), MapGrid::getColByindex(cell) + 1,
                               MapGrid::getRowByindex(cell) + 1),
        "confirm", { this, sureDelete });
}

void CollectScene::search(Object* button)
{
    BookMark* bookMark = bookMarkOf(button);
    if (!bookMark)
        return;
    // The jump is announced first, because close may have to wait for answers before the screen
    // goes away.
    Global::globalListenerList->changeI(this, WorldScene::eventJump, bookMark->getIndex());
    close();
}

// The first tap only chooses the row, further taps move it.
void CollectScene::move(Object* button, bool up)
{
    BookMark* bookMark = bookMarkOf(button);
    if (!bookMark)
        return;
    int cell = bookMark->getIndex();
    bool isChosen = m_selected == cell;
    // refill resets m_selected and makes new rows, so no old highlight is found afterwards and the
    // lines below set it again at the new position.
    if (isChosen && BookMark::sortBookMarkLocation(BookMarkHandler::listOf(m_owner), bookMark, m_type, up))
        refill();
    if (Ref<Node> before = rowOf(m_selected))
        before->getChildByTag(highlight)->setVisible(false);
    m_selected = cell;
    if (Ref<Node> row = rowOf(cell)) // the list no longer shows it if the player has taken away the mark that he filters by
        row->getChildByTag(highlight)->setVisible(true);
}

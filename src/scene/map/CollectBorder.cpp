/*
 * Gathers the marks for one place in a popup and saves them as a new bookmark in the player's list
 * or his alliance's. setTargetInfo must be called before a save, which reads the place from
 * m_target. The mark buttons change only m_type; save checks rights, room and duplicates before it
 * hands everything to BookMarkHandler. After that the popup waits, and closes by itself when the
 * handler reports the bookmark as added.
 */
#include "scene/map/CollectBorder.h"

#include "common/MapGrid.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "parser/ProfileTexts.h"
#include "sample/role/BookMark.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int menu = 1;
constexpr int allianceItem = 2;
constexpr int placeLabel = 4;

constexpr struct {
    int label;
    const char* text;
} captions[] = { { 2, "collect_border_title" }, { 3, "collect_border_siteInfo" }, { 5, "collect_border_type" }, { 6, "singal" },
    { 7, "Allian" }, { 11, "collect_to" }, { 12, "collect_favorite" }, { 13, "collect_hostile" }, { 14, "collect_friendly" } };

// Each flag is a bit of m_type, so one bookmark can carry several marks at once.
constexpr struct {
    int flag;
    int mark;
} marks[] = { { BookMark::Favourite, 8 }, { BookMark::Hostile, 9 }, { BookMark::Friendly, 10 } };

// The most bookmarks that a list can hold. The profile text `id` has the numbers by VIP level, or by the alliance's
// level.
int limitOf(const char* id, int level)
{
    // The profile text is a list of numbers with commas between them, and the level is used as the
    // index into it.
    std::vector<int> limits;
    str_kit::setIntArrayContent(limits, profileText(id), ",");
    return Global::valueAtIndex(limits, level);
}

} // namespace

bool CollectBorder::init()
{
    if (!PopupScreen::init("collect_boader.ccbi"))
        return false;
    for (auto [label, text] : captions)
        setText(label, Global::translate(text));
    auto* alliance = part<MenuItemSprite>({ menu, allianceItem });
    alliance->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    // This looks only at whether there is an alliance. Whether the player may change its list is
    // checked in save.
    alliance->setEnabled(Alliance::own() != nullptr);
    addGreyReason(*alliance, [](Object*) { toast("Not_have_Alliance"); });
    return true;
}

MenuItem::Handler CollectBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &CollectBorder::close } }, { "singal", [this](Object*) { save(BookMarkHandler::Own); } },
            { "allian", [this](Object*) { save(BookMarkHandler::Alliance); } },
            { "favorite", [this](Object*) { toggle(BookMark::Favourite); } }, { "hostes", [this](Object*) { toggle(BookMark::Hostile); } },
            { "friendly", [this](Object*) { toggle(BookMark::Friendly); } } });
}

std::string CollectBorder::targetName() const
{
    return m_target->getIsPlayer() ? m_target->getName() : Global::translate(m_target->getName());
}

void CollectBorder::setTargetInfo(const Ref<TargetInfo>& target)
{
    m_target = target;
    setText(placeLabel, Global::translate("collect_border_name_loc", targetName(), target->getX(), target->getY()));
}

void CollectBorder::toggle(int flag)
{
    // Flips one bit and leaves the others: with Favourite and Hostile set, a tap on Hostile leaves
    // Favourite.
    m_type ^= flag;
    for (auto [shown, mark] : marks)
        setShown({ mark }, (m_type & shown) != 0);
}

void CollectBorder::save(BookMarkHandler::Owner owner)
{
    const Alliance* alliance = Alliance::own();
    // This has to come before the limit, which reads the alliance's level and so needs an
    // alliance.
    if (!BookMarkHandler::mayChange(owner))
        return showDialog(alliance ? "collect_no_right" : "Not_have_Alliance");
    // The alliance's level is lowered by one to make an index, so level 3 reads entry 2; the
    // player's number is used as it stands.
    int limit = owner == BookMarkHandler::Own ? limitOf("vip_level_for_island_location", Global::player->getUser_state())
                                              : limitOf("alliance_islands_location", alliance->getLevel() - 1);
    const BookMark::List& list = BookMarkHandler::listOf(owner);
    // A list that has just reached the limit is full: with a limit of 10, the tenth bookmark is
    // still added and the eleventh refused.
    if (static_cast<int>(list.size()) >= limit)
        return showDialog("collect_border_max_num", limit);
    int cell = m_target->getIndex();
    // Only the chosen list is searched, so the same place can be in the player's list and in the
    // alliance's.
    if (std::ranges::any_of(list, [cell](const Ref<BookMark>& bookMark) { return bookMark->getIndex() == cell; }))
        return PromptDialogLayer::tell(
            Global::translate("collect_border_same_book_mark", MapGrid::getColByindex(cell) + 1, MapGrid::getRowByindex(cell) + 1));
    // The level becomes part of the name, as in "Name(LV.5)". A type of 0, with no marks, is
    // accepted.
    make<BookMarkHandler>(owner)->add(cell, formatText("%s(LV.%d)", targetName(), m_target->getLevel()), m_type);
}

void CollectBorder::change(Object*, int code)
{
    if (code == BookMarkHandler::eventAdded)
        close();
}

/*
 * Keeps one chosen piece of equipment for the chosen type of ships and draws the effects and texts
 * that the derived screens share. A choice goes through take(), which stores the item, moves the
 * mark to its piece and has the derived screen show it. Changing the tab drops the piece the same
 * way. While isBusy() holds, taps and tabs do nothing, and fresh data moves the mark but leaves
 * the display as it is.
 */
#include "scene/ship/PieceScreen.h"

#include "animatePacker/AnimatePacker.h"
#include "common/ItemSid.h"
#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/guide/EquipmentManager.h"
#include "game/ship/EquipmentGain.h"
#include "game/ship/EquipmentHandler.h"
#include "sample/prop/Equipment.h"
#include "sample/role/Player.h"
#include "scene/Tabs.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int tabMenu = 2, firstTab = 100, tabs = 5;
constexpr const char* effects[] = { "UIResource/public/EquipmentAdvance.xml", "UIResource/public/EquipmentClick.xml" };

} // namespace

void PieceScreen::open(Object* parameter)
{
    if (!init())
        return;
    auto* index = as<Integer>(parameter);
    // Comes after init(), since it marks the tabs in m_tabs. Without an Integer the first tab is
    // chosen.
    changeFleetType(index ? index->value : 0);
    slideIn();
}

bool PieceScreen::init(const char* title, const char* document)
{
    if (!PagedScreen::init(title))
        return false;
    m_tabs = LayoutReader::read("equipPageMenu.ccbi", this).root;
    addChild(m_tabs);
    m_content = LayoutReader::read(document, this).root;
    m_content->getChildByPath<MenuItemSprite>({ Buttons, orderButton })
        ->setDisabledImage(GraySprite::createWithSpriteFrameName("button_green_mid_normal.png"));
    addChild(m_content);
    return true;
}

void PieceScreen::onEnter()
{
    PagedScreen::onEnter();
    // The animations are loaded before showPiece(), because play() skips one that it can't get.
    for (const char* effect : effects)
        Singleton<AnimatePacker>::getInstance()->loadAnimations(effect);
    // onExit() has taken the mark away but m_piece is still there, so the piece is marked again on
    // return.
    mark(getPiece());
    showPiece();
}

void PieceScreen::onExit()
{
    // A piece is held back from other uses only while this screen is on the stage.
    mark(nullptr);
    for (const char* effect : effects)
        Singleton<AnimatePacker>::getInstance()->freeAnimations(effect);
    PagedScreen::onExit();
}

MenuItem::Handler PieceScreen::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    auto tapPiece = [this](Object*) {
        if (!isBusy())
            choosePiece();
    };
    return handlerNamed(name,
        { { "options", [this](Object* tab) { changeFleetType(as<Node>(tab)->getTag() - firstTab); } }, { "choiceEquipment", tapPiece } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void PieceScreen::changeO(Object*, int code, Object* object)
{
    // Without an object this event leaves the screen open.
    if (code == EquipmentManager::eventOver && object)
        return (void)removeFromParent();
    if (code != EquipmentHandler::eventReplaced)
        return;
    // The equipment has been replaced, so the piece is asked for anew and the mark moves to what
    // is found, even during an order. Only the display waits until the screen is no longer busy.
    mark(getPiece());
    if (!isBusy())
        showPiece();
}

void PieceScreen::changeFleetType(int index)
{
    if (isBusy())
        return;
    // The type is a single bit: tab 3 gives 8. Clamping keeps the index within 0 to 4, so 9 would
    // choose the last tab, with 16.
    m_fleetType = 1 << std::clamp(index, 0, tabs - 1);
    for (int tab = 0; tab < tabs; ++tab)
        markTab(*m_tabs->getChildByPath<MenuItem>({ tabMenu, firstTab + tab }), 1 << tab == m_fleetType);
    // The piece belongs to the type just left, so it is dropped.
    take(std::nullopt);
}

void PieceScreen::take(std::optional<EquipmentItem> item)
{
    m_piece = item;
    mark(getPiece());
    showPiece();
}

void PieceScreen::mark(const Ref<Equipment>& piece)
{
    // The old mark goes before the new one is set. If both are the same piece, it ends up marked;
    // the other order would clear it. The weak reference also lets a piece that has meanwhile gone
    // be passed over.
    if (m_marked)
        m_marked->setUpState(false);
    m_marked = piece;
    if (piece)
        piece->setUpState(true);
}

void PieceScreen::play(const char* name, Point place, int loopTag, float scale)
{
    ActionRef animation = Singleton<AnimatePacker>::getInstance()->getAnimate(name);
    if (!animation)
        return;
    auto sprite = Sprite::create();
    sprite->setPosition(place);
    sprite->setScale(scale);
    // A sprite that plays once removes itself at the end. A looping one stays under its tag, by
    // which it can be found and removed.
    sprite->runAction(loopTag ? repeatForever(animation) : sequence(animation, removeSelf()));
    m_content->addChild(sprite, 20, loopTag ? loopTag : Node::noTag);
}

Point PieceScreen::placeOfSlot(int slot) const { return m_content->getChildByPath({ SlotMenu, slot })->getPosition(); }

float PieceScreen::flashSlots()
{
    constexpr float gap = 0.2f;
    float wait = 0;
    int slot = 1;
    // The children are counted from 1 as slots, so they have to stand in the order of the slots.
    // Three of them start at 0, 0.2 and 0.4 seconds, and 0.6 is returned.
    for (const Ref<Node>& thing : m_content->getChildByTag(SlotContents)->getChildren()) {
        thing->runAction(sequence(delay(wait), call([this, slot](Node*) { play("EquipmentAdvanceC", placeOfSlot(slot)); })));
        wait += gap;
        ++slot;
    }
    return wait;
}

void PieceScreen::showCost(int props)
{
    auto* label = m_content->getChildByTag<Label>(Cost);
    label->setString(Global::translate("consumePrompt", props));
    bool isMet = Global::player->getPropNum(ItemSid::skillBook) >= props;
    label->setColor(isMet ? Color3 { 255, 255, 255 } : Global::globalRed);
}

// Writes behind a text, in green, by how much its number would grow.
void PieceScreen::showGrowth(Label& text, const std::string& growth)
{
    // The growth is a child of the text, so the former one is removed first. An empty growth just
    // clears it.
    text.removeAllChildren();
    if (growth.empty())
        return;
    auto label = Label::create(growth, "Helvetica-Bold", 19);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(text.getContentSize().width + 10, text.getContentSize().height / 2);
    label->setColor(better);
    text.addChild(label);
}

// Lists what a piece adds to ships, and how much more the compared piece adds.
void PieceScreen::addGains(Node& place, const Equipment& piece, int level, const Equipment* compared, int comparedLevel)
{
    constexpr float lineHeight = 30;
    place.removeAllChildren();
    std::vector<EquipmentGain> others = compared ? EquipmentGain::of(*compared, comparedLevel) : std::vector<EquipmentGain> {};
    float y = 0;
    for (const EquipmentGain& gain : EquipmentGain::of(piece, level)) {
        auto text = Label::create(gain.text(), "Helvetica", 19);
        text->setAnchorPoint(0, 0.5f);
        text->setPosition(0, y);
        place.addChild(text);
        // The pieces are matched by attribute, not by position. If this one adds 30 and the other
        // 45, the line shows a growth of 15; an equal or smaller amount, or an attribute that the
        // other lacks, shows none.
        auto other = std::ranges::find(others, gain.attribute, &EquipmentGain::attribute);
        if (other != others.end() && other->amount > gain.amount) {
            EquipmentGain more { gain.attribute, other->amount - gain.amount, gain.style };
            showGrowth(*text, more.value());
        }
        y -= lineHeight;
    }
}

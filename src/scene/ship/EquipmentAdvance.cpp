/*
 * Trains a piece of equipment by using up the items in m_feed. A choice of piece or feed ends in
 * showPiece, which redraws the page with a preview of the result. Starting a training goes from
 * sureAdvance, perhaps by way of a question, to advance, which sends the order, and then to done.
 * From there update raises the level bar frame by frame until finish restores the normal page.
 * m_state goes from Idle to Pending to Rising and back, and showFeed depends on it.
 */
#include "scene/ship/EquipmentAdvance.h"

#include "classLoad/ClassLoader.h"
#include "common/ItemSid.h"
#include "decor/SpecialEffectsMenu.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideDisplay.h"
#include "game/guide/GuideTarget.h"
#include "game/ship/EquipmentHandler.h"
#include "kit/str_kit.h"
#include "sample/prop/Equipment.h"
#include "sample/role/Player.h"
#include "scene/ColoredText.h"
#include "scene/ship/ChoiceEquipBorder.h"
#include "scene/ship/EquipmentCell.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// EquipPage opens this page under the same name, so the two have to be changed together.
Delegating<EquipmentAdvance> equipmentAdvance("EquipmentAdvance");

// Nodes of equipAdvance.ccbi
enum Part { PieceMenu = 1, Icon, Name, Level, Gains, Hint, Bar };
enum BarPart { BarLevel = 1, Rest, Exp, Fill };
constexpr int expSize = 17; // font size of Exp
enum Effect { Glow = 1000, Sparks, Overlay, SlotGlow }; // the glow of the feed's slot 1 has the tag SlotGlow + 1

bool isHighest(const Equipment& piece) { return piece.Equipment::getLevel() >= piece.getMaxLevel(); }

} // namespace

bool EquipmentAdvance::init()
{
    if (!PieceScreen::init("advance", "equipAdvance.ccbi"))
        return false;
    // Added before a piece can be shown, because showProgress finds the bar by its tag Fill. The
    // scale makes it 552 wide whatever the picture's size: one of 276 is doubled.
    auto bar = ProgressBar::createWithSpriteFrameName("equipmentProgress.png");
    bar->setScale(552 / bar->getContentSize().width, 0.8f);
    bar->setPosition(320, getContentSize().height - 412);
    m_content->getChildByTag(Bar)->addChild(bar, 1, Fill);
    GuideTarget::name("piece", *m_content->getChildByPath({ PieceMenu, 1 }));
    changeFleetType(0);
    return true;
}

MenuItem::Handler EquipmentAdvance::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Wraps an action so that a tap is ignored while the page is busy. Otherwise the piece or feed
    // could change under a training that is on its way.
    auto whenIdle = [this](void (EquipmentAdvance::*action)()) {
        return [this, action](Object*) {
            if (!isBusy())
                (this->*action)();
        };
    };
    return handlerNamed(name,
        { { "choiceMaterial", whenIdle(&EquipmentAdvance::openMaterialList) }, { "oneKey", whenIdle(&EquipmentAdvance::oneKey) },
            { "sureAdvance", whenIdle(&EquipmentAdvance::sureAdvance) } },
        PieceScreen::onResolveCCBCCMenuItemSelector(name));
}

void EquipmentAdvance::choosePiece()
{
    auto picked = [this](EquipmentItem item) {
        // The old choice was made for another piece and could even contain the one that is picked
        // now, so it goes before the new piece is shown.
        m_feed = {};
        take(item);
    };
    ChoiceEquipBorder::createForAdvance(getFleetType(), { this, picked })->show();
}

// Tells the player why there is nothing to train, and returns false both without a piece and at
// the highest level. Callers simply stop then.
bool EquipmentAdvance::checkPiece() const
{
    Ref<Equipment> piece = getPiece();
    if (!piece)
        toast("pleaseCommitEquip");
    else if (isHighest(*piece))
        toast("arrive_max_level", Global::translate(piece->getName()));
    return piece && !isHighest(*piece);
}

void EquipmentAdvance::openMaterialList()
{
    if (checkPiece())
        ChoiceEquipBorder::createForFeed(*getPiece(), m_feed, { this, &EquipmentAdvance::setFeed })->show();
}

void EquipmentAdvance::oneKey()
{
    if (!checkPiece())
        return;
    // Only fills the slots; the player still has to confirm with sureAdvance. If nothing suits,
    // the present feed stays.
    EquipmentFeed feed = EquipmentFeed::oneKey(*getPiece());
    if (feed.isEmpty())
        return toast("no_equipmentMaterial");
    setFeed(std::move(feed));
}

void EquipmentAdvance::setFeed(EquipmentFeed feed)
{
    m_feed = std::move(feed);
    // The whole piece is drawn again, not just the slots, as the previewed level and bonuses
    // depend on the feed.
    showPiece();
}

void EquipmentAdvance::sureAdvance()
{
    if (!checkPiece())
        return;
    if (m_feed.isEmpty())
        return toast("pleaseCommitMaterial");
    // Tells whether a piece in the feed has more than 1 of the given value. Items without a piece
    // are passed over.
    auto has = [this](int (Equipment::*value)() const) {
        return std::ranges::any_of(m_feed.getItems(), [value](const EquipmentItem& item) {
            Ref<Equipment> piece = item.piece();
            return piece && (piece.get()->*value)() > 1;
        });
    };
    // At most one question is asked, and the first match wins. A feed of 500 exp where 400 are
    // needed asks about the surplus, even if it also contains a piece at level 5.
    const char* question = m_feed.getExp() > EquipmentFeed::neededExp(*getPiece()) ? "contain_special_exp_equipment"
        : has(&Equipment::getSteps)                                                ? "contain_special_steps_equipment"
        : has(&Equipment::getLevel)                                                ? "contain_special_level_equipment"
                                                                                   : nullptr;
    if (!question)
        return advance();
    PromptDialogLayer::create({}, Global::translate(question), { Global::translate("confirm"), { this, &EquipmentAdvance::advance } },
        { Global::translate("buyQueueCancel") })
        ->show();
}

void EquipmentAdvance::advance()
{
    // Tested again because this also runs from the question's button, and by then the piece or the
    // feed may have changed.
    if (isBusy() || !checkPiece() || m_feed.isEmpty())
        return;
    Ref<Equipment> piece = getPiece();
    m_state = Pending;
    // Taken before the order is sent, since the piece can have its new exp when done is called,
    // and the animation has to start from the old value.
    m_progress = progressOf(*piece);
    make<EquipmentHandler>()->advance(*piece, m_feed, { this, &EquipmentAdvance::done });
}

void EquipmentAdvance::done(bool succeeded)
{
    // Has to be reset before showPiece, also after a failure. The feed isn't cleared in that case,
    // so the player can try again with what is left of it.
    m_state = Idle;
    Ref<Equipment> piece = getPiece();
    if (!succeeded || !piece)
        return showPiece();
    constexpr float slowest = 0.8f; // levels a second
    constexpr float longest = 2;
    m_state = Rising;
    m_reached = progressOf(*piece);
    const float flashing = flashSlots();
    // Counted in levels, fractions included: from 3.5 to 5.5 is a way of 2.
    const float way = m_reached - m_progress;
    // At 0.8 levels a second that way would take 2.5 seconds, so it is cut to 2 and the speed
    // becomes 1 level a second. A short way is stretched to the time of the flashing, which must
    // not exceed longest, as std::clamp needs its bounds in order.
    m_speed = way / std::clamp(way / slowest, flashing, longest); // rises at least until the slots are empty
    // A tap anywhere ends the animation.
    auto whole = MenuItem::create({ this, &EquipmentAdvance::finish });
    whole->setContentSize(getContentSize());
    whole->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    auto overlay = SpecialEffectsMenu::createWithItem(whole);
    // The feed is cleared below at once, but its pictures stay until this delayed call. If a tap
    // ends the animation earlier, the overlay goes and takes the call with it, and finish empties
    // the slots through showPiece.
    overlay->runAction(sequence(delay(flashing), call(this, &EquipmentAdvance::showFeed))); // empties the slots
    m_content->addChild(overlay, 30, Overlay);
    Point place = m_content->getChildByTag(Icon)->getPosition();
    play("EquipmentAdvanceA", place, Sparks);
    play("EquipmentAdvanceD", { place.x, place.y - 130 });
    m_feed = {};
    for (int slot = 1; slot <= slots; ++slot)
        m_content->removeChildByTag(SlotGlow + slot);
    // Begins with the bonuses of the old level; update replaces them as the bar passes whole
    // levels.
    addGains(*m_content->getChildByTag(Gains), *piece, static_cast<int>(m_progress));
    setLabel(*m_content, { Bar, Rest }, "");
    setColoredText(*m_content->getChildByPath({ Bar, Exp }), expSize, {});
    showGrowth(*m_content->getChildByPath<Label>({ Bar, BarLevel }), "");
    scheduleUpdate();
}

void EquipmentAdvance::update(float seconds)
{
    Ref<Equipment> piece = getPiece();
    float before = std::floor(m_progress);
    m_progress += m_speed * seconds;
    // Also ends the animation if the piece has vanished. The last step isn't drawn here, since
    // finish shows the exact values anyway.
    if (!piece || m_progress >= m_reached)
        return finish();
    showProgress(*piece, m_progress);
    // The bonuses depend on whole levels, so they are rebuilt when one is passed, as from 3.9 to
    // 4.1, and not in every frame.
    if (std::floor(m_progress) > before)
        addGains(*m_content->getChildByTag(Gains), *piece, static_cast<int>(m_progress));
}

void EquipmentAdvance::finish()
{
    // Both a tap and update lead here; whichever comes second finds another state and does
    // nothing.
    if (m_state != Rising)
        return;
    // Set before showPiece, because showFeed leaves out the glow of free slots while the state is
    // Rising.
    m_state = Idle;
    unscheduleUpdate();
    m_content->removeChildByTag(Sparks);
    m_content->removeChildByTag(Overlay);
    showPiece();
    Ref<Equipment> piece = getPiece();
    if (!piece)
        return;
    play("EquipmentAdvanceB", m_content->getChildByTag(Icon)->getPosition());
    if (GuideDisplay::isLeading())
        return;
    toastText(isHighest(*piece) ? Global::translate("equip_max_level", Global::translate(piece->getName()))
                                : Global::translate("success_advance"));
}

void EquipmentAdvance::showPiece()
{
    // Comes first, so that the preview, the slots and the cost count no items that the player has
    // lost. Without a piece the feed is dropped altogether.
    m_feed.forgetLost();
    Ref<Equipment> piece = getPiece();
    if (!piece)
        m_feed = {};
    EquipmentCell::setIcon(*m_content->getChildByTag<Sprite>(Icon), piece ? piece->getIcon() : "", 122);
    setLabel(*m_content, Name, piece ? Global::translate(piece->getName()) : "");
    m_content->getChildByTag(Hint)->setVisible(!piece);
    for (int part : { Level, Gains, Bar })
        m_content->getChildByTag(part)->setVisible(piece != nullptr);
    m_content->removeChildByTag(Glow);
    if (piece)
        showLevel(*piece);
    else
        play("EquipmentNormal", m_content->getChildByTag(Icon)->getPosition(), Glow);
    showFeed();
}

// Gives the level plus the share of the way to the next one. At level 3, with limits of 100 and
// 200 and an exp of 150, that is 3.5. The share stops at 0.999, so surplus exp can't pass for
// another level, and it is 0 where the next limit isn't higher.
float EquipmentAdvance::progressOf(const Equipment& piece)
{
    int level = piece.Equipment::getLevel();
    int from = piece.getLimitExp(level);
    int to = piece.getLimitExp(level + 1);
    float part = to > from ? static_cast<float>(piece.getExp() - from) / static_cast<float>(to - from) : 0;
    return static_cast<float>(level) + std::clamp(part, 0.f, 0.999f);
}

void EquipmentAdvance::showProgress(const Equipment& piece, float progress)
{
    // Cut to the highest level, where the bar is drawn full rather than by its fraction. Below
    // that, 3.5 shows as Lv.3 with the bar at 50 percent.
    int level = std::min(static_cast<int>(progress), piece.getMaxLevel());
    setLabel(*m_content, Level, formatText("Lv.%d/%d", level, piece.getMaxLevel()));
    setLabel(*m_content, { Bar, BarLevel }, formatText("Lv.%d", level));
    m_content->getChildByPath<ProgressBar>({ Bar, Fill })
        ->setPercentage(level >= piece.getMaxLevel() ? 100 : 100 * (progress - std::floor(progress)));
}

// Shows the piece's level and bonuses, also those that it would have after the training.
void EquipmentAdvance::showLevel(const Equipment& piece)
{
    int level = piece.Equipment::getLevel();
    int fed = m_feed.getExp();
    // The level that the feed would lead to, but not less than the present one, so the preview
    // can't show a loss.
    int reached = fed ? std::max(piece.getLevel(piece.getExp() + fed), level) : level;
    showProgress(piece, progressOf(piece));
    addGains(*m_content->getChildByTag(Gains), piece, level, &piece, reached);
    showGrowth(*m_content->getChildByPath<Label>({ Bar, BarLevel }), reached > level ? "+" + std::to_string(reached - level) : "");
    auto number = [](int value) { return str_kit::getNumString(value); };
    // At the highest level no further limit lies ahead, so the span of the last level is shown.
    // With limits of 100 and 200 for levels 4 and 5, a piece of highest level 5 and exp 200 reads
    // 100 / 100.
    int from = piece.getLimitExp(isHighest(piece) ? level - 1 : level);
    int to = piece.getLimitExp(isHighest(piece) ? level : level + 1);
    constexpr Color3 pale { 215, 233, 244 };
    setColoredText(*m_content->getChildByPath({ Bar, Exp }), expSize,
        { { number(piece.getExp() - from), pale }, { fed ? " +" + number(fed) : "", better }, { " / " + number(to - from), pale } });
    setLabel(*m_content, { Bar, Rest },
        isHighest(piece) ? Global::translate("congratulation_max_level")
                         : Global::translate("toTopExp", number(EquipmentFeed::neededExp(piece))));
}

void EquipmentAdvance::showFeed()
{
    Node* contents = m_content->getChildByTag(SlotContents);
    contents->removeAllChildren();
    int slot = 1;
    // Things of one kind share a slot and show their count. Kinds beyond the last slot aren't
    // drawn, yet they stay in the feed and count towards cost and exp.
    for (const EquipmentFeed::Kind& kind : m_feed.getKinds()) {
        if (slot > slots)
            break;
        auto picture = EquipmentCell::create(kind.icon, 96, "x" + std::to_string(kind.count));
        // Moves the picture by half its size of 96, which centres it on the slot.
        picture->setPosition(placeOfSlot(slot++) - Point { 48, 48 });
        contents->addChild(picture);
    }
    const Ref<Equipment> piece = getPiece();
    // After the loop, slot is the first free one: with three kinds shown, slots 4 and 5 glow. Old
    // glows are taken off first, so repeated calls don't pile them up.
    for (int free = 1; free <= slots; ++free) {
        m_content->removeChildByTag(SlotGlow + free);
        if (free >= slot && m_state != Rising && piece && !isHighest(*piece))
            play("EquipmentNormal", placeOfSlot(free), SlotGlow + free, 0.84f);
    }
    showCost(m_feed.getCost());
    // The button depends on the number of skill books alone. A missing piece or an empty feed is
    // dealt with by sureAdvance, which can tell the player the reason.
    m_content->getChildByPath<MenuItem>({ Buttons, orderButton })
        ->setEnabled(Global::player->getPropNum(ItemSid::skillBook) >= m_feed.getCost());
}

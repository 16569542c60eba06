/*
 * Lists the promotions and keeps their times running. show() sorts a copy of the handler's array
 * and gives it to m_list, for which createInfoNode() builds the rows; tick() then renews the parts
 * that depend on time once a second through showTime(). Each row carries its promotion as user
 * object, and that is where showTime() finds it. m_new lasts from one rebuild to the next, so that
 * a mark stays until the player presses Go.
 */
#include "scene/activity/PromotionPage.h"

#include "client/ClientHelpers.h"
#include "common/PromotionKind.h"
#include "decor/BalancedLines.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/activity/PromotionDoor.h"
#include "ui/ListScroll.h"
#include "ui/PageList.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

// Tags count on from the last given number: Buttons is 6, NewMark 9 and ClaimMark 10. A name put
// in between would shift those after it.
enum Part { Title = 1, Time, Icon = 5, Buttons, Caption = 8, NewMark, ClaimMark }; // nodes of promotion_row.ccbi
enum Button { Details = 6, Go };

constexpr int sale = PromotionKind::Sale, consumption = PromotionKind::GemsSpent, nian = PromotionKind::FightTheNian,
              peace = PromotionKind::DaysOfPeace, progressive = PromotionKind::StepByStep, ship = PromotionKind::ShipOfWar;
// After these promotions end, players can still claim rewards for a while.
constexpr int withClaims[] { PromotionKind::FirstFleets, PromotionKind::FirstInStars, PromotionKind::FirstInHonour,
    PromotionKind::DaysAtSea, PromotionKind::GemDays, PromotionKind::PointsRace, ship, PromotionKind::SpendingPays };

// The name key for promotion 35 becomes "efficient_promotions_name_35".
std::string keyOf(const char* what, int promotion) { return std::string("efficient_promotions_") + what + "_" + std::to_string(promotion); }

std::string titleOf(const EfficientPromotion& promotion)
{
    std::string title = Global::translate(keyOf("name", promotion.getId()));
    const std::string range = std::to_string(promotion.getRange());
    // Just a sale with a range other than 0 gets the discount in brackets behind its name.
    return promotion.getId() == sale && promotion.getRange() ? title + " (" + Global::translate("buyGemsDiscount", range, range) + ")"
                                                             : title;
}

void tellDetails(const EfficientPromotion& promotion)
{
    if (promotion.getId() != nian)
        return createDescribeInfo(
            Global::translate(keyOf("des", promotion.getId()), promotion.getRange(), promotion.getRange()), titleOf(promotion));
    std::string text;
    // Joins the texts Nian_boss_tip0 to Nian_boss_tip5 with an empty line between them; the first
    // gets none in front.
    for (int i = 0; i <= 5; ++i)
        text += (i ? "\n\n" : "") + Global::translate("Nian_boss_tip" + std::to_string(i));
    createDescribeInfo(text, "Nian_boss_title");
}

// The later of the two times counts. With time 100 and award time 200, the promotion is still on
// at 150 and over at exactly 200.
bool isOver(const EfficientPromotion& promotion, int now) { return std::max(promotion.getTime(), promotion.getAwardTime()) <= now; }

} // namespace

bool PromotionPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_list = addPageList(*this, this);
    m_emptySign = addEmptySign(*this, "activity_no", { size.width / 2, size.height / 2 + 40 });
    schedule(&PromotionPage::tick, 1);
    // Ended promotions go before show() reads the array. The scrolling comes last, because it
    // looks for a visible NewMark in the finished rows.
    EfficientPromotionsHandler::dropEnded();
    show();
    scrollToFirst(*m_list, [](Node& row) { return row.getChildByTag(NewMark)->isVisible(); });
    return true;
}

void PromotionPage::show()
{
    auto promotions = EfficientPromotionsHandler::m_promotionArray;
    // Ids are added here and never removed, so a rebuild keeps the mark even when isNew() no
    // longer holds for the promotion.
    for (const Ref<EfficientPromotion>& promotion : promotions)
        if (EfficientPromotionsHandler::isNew(*promotion))
            m_new.insert(promotion->getId());
    // The whole sort uses one moment. If the clock moved on between comparisons, GemsSpent could
    // change its group midway and the order would contradict itself.
    const int now = client::currentRectifiedTimeSeconds();
    std::ranges::stable_sort(promotions, [now](const auto& one, const auto& other) { return comesBefore(*one, *other, now); });
    m_list->reset(promotions, this);
    m_emptySign->setVisible(promotions.empty());
}

bool PromotionPage::comesBefore(const EfficientPromotion& one, const EfficientPromotion& other, int now)
{
    // Tuples compare by group first and by time within a group. An award time of 500 gives (2,
    // 500) and comes before (3, 100), a promotion without award time that ends sooner. GemsSpent
    // moves to group 4 when its time is reached; until then it is placed like the others.
    auto place = [now](const EfficientPromotion& promotion) {
        const int id = promotion.getId();
        const int awardTime = promotion.getAwardTime();
        const int group = id == ship                          ? 0
            : id == progressive                               ? 1
            : id == consumption && promotion.getTime() <= now ? 4
            : awardTime > 0                                   ? 2
                                                              : 3;
        return std::tuple(group, awardTime > 0 ? awardTime : promotion.getTime());
    };
    return place(one) < place(other);
}

std::string PromotionPage::timeText(const EfficientPromotion& promotion, int now)
{
    const int id = promotion.getId();
    if (isOver(promotion, now))
        return Global::translate(id == consumption ? "consumption_award" : "Promotions_End");
    // While the award time lies ahead, the row counts down to it, and afterwards to getTime(). At
    // 1000, with award time 1600 and time 4600, 600 seconds are left; from 1600 on, the 3000
    // seconds to 4600 count. As isOver() has been ruled out, the difference is above 0.
    const bool isBefore = promotion.getAwardTime() > now;
    const char* text = isBefore && id == peace                                   ? "efficient_promotions_open_time"
        : !isBefore && std::ranges::find(withClaims, id) != std::end(withClaims) ? "efficient_promotions_award_time"
                                                                                 : "efficient_promotions_time";
    return Global::translate(text) + str_kit::getTimeString((isBefore ? promotion.getAwardTime() : promotion.getTime()) - now);
}

Ref<Node> PromotionPage::createInfoNode(Object* item)
{
    Ref<EfficientPromotion> promotion(as<EfficientPromotion>(item));
    Ref<Node> row = LayoutReader::read("promotion_row.ccbi").root;
    row->setUserObject(promotion);
    row->getChildByTag<Sprite>(Icon)->setSpriteFrame(Global::translate(keyOf("icon", promotion->getId())));
    setLabel(*row, Title, titleOf(*promotion));
    row->getChildByTag(NewMark)->setVisible(m_new.contains(promotion->getId()));
    // The handler holds its own Ref, so the promotion outlives its removal from the handler's
    // array.
    row->getChildByPath<MenuItem>({ Buttons, Details })->setHandler([promotion](Object*) { tellDetails(*promotion); });
    // The mark is a plain pointer, because it belongs to the same row as this button; a Ref to the
    // row in here would make a cycle that never frees it.
    row->getChildByPath<MenuItem>({ Buttons, Go })->setHandler([this, promotion, mark = row->getChildByTag(NewMark)](Object*) {
        m_new.erase(promotion->getId());
        mark->setVisible(false);
        PromotionDoor::open(*promotion);
    });
    // Must follow setUserObject() and the title, since showTime() reads the promotion from the row
    // and fits the title's width.
    showTime(*row);
    return row;
}

void PromotionPage::showTime(Node& row)
{
    constexpr float left = 118, detailsWithDoor = 410, detailsAlone = 560, edge = 32;
    const auto& promotion = *row.getUserObject<EfficientPromotion>();
    const int now = client::currentRectifiedTimeSeconds();
    // GemsSpent never counts as ended here, so its row keeps the door after its time is over.
    const bool hasEnded = isOver(promotion, now) && promotion.getId() != consumption;
    const bool hasDoor = PromotionDoor::isThere(promotion.getId()) && !hasEnded;
    row.getChildByPath({ Buttons, Go })->setVisible(hasDoor);
    row.getChildByTag(Caption)->setVisible(hasDoor);
    row.getChildByTag(ClaimMark)->setVisible(hasDoor && EfficientPromotionsHandler::hasClaim(promotion));
    Node* details = row.getChildByPath({ Buttons, Details });
    details->setPositionX(hasDoor ? detailsWithDoor : detailsAlone);
    auto* time = row.getChildByTag<Label>(Time);
    time->setString(timeText(promotion, now));
    if (hasEnded)
        time->setColor({ 255, 143, 114 });
    // The texts may reach up to 32 before the Details button: 410 - 32 - 118 leaves 260 beside a
    // door, and 560 - 32 - 118 leaves 410 without one. This comes after setString(), as the new
    // text has to be measured.
    for (int part : { Title, Time })
        fit(*row.getChildByTag<Label>(part), details->getPositionX() - edge - left);
}

void PromotionPage::tick()
{
    EfficientPromotionsHandler::dropEnded();
    // Children of the container that carry no promotion are passed over.
    for (const Ref<Node>& row : m_list->getContainer()->getChildren())
        if (row->getUserObject<EfficientPromotion>())
            showTime(*row);
    // Promotions aren't noted as seen while the page is hidden.
    if (isVisible())
        EfficientPromotionsHandler::noteSeen();
}

void PromotionPage::change(Object*, int code)
{
    if (code == EfficientPromotionsHandler::eventReplaced || code == LoginHandle::eventPlayerReplaced)
        show();
}

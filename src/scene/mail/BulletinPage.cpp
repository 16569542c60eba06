/*
 * Lists the bulletins of a shared array and opens them as letters. Once a second, countDown()
 * refreshes the remaining times. When a bulletin runs out, it removes it and fires an event, at
 * which change() rebuilds the list and an open letter of that bulletin closes. A tap doesn't open
 * the letter directly: openBulletin() sends the bulletin out as an event, or asks the server if
 * the text is still lacking, and changeO() opens the letter.
 */
#include "scene/mail/BulletinPage.h"

#include "client/ClientHelpers.h"
#include "decor/CCActionLight.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/mail/EmailHandler.h"
#include "game/main/PlayerPushes.h"
#include "kit/str_kit.h"
#include "scene/EmptySign.h"
#include "scene/mail/Letter.h"
#include "ui/PageList.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum RowPart { Title = 1, Remaining, Horn = 5, NewMark }; // nodes of efficientPromotionInfoNode.ccbi

auto& bulletins() { return EfficientPromotionsHandler::m_bulletinArray; }

int secondsLeft(const EfficientPromotion& bulletin)
{
    // A negative time counts as 0, which is long over, and so can't make the subtraction overflow.
    // A bulletin with 0 seconds left still stays; at -1 it is over.
    return std::max(bulletin.getEffectiveTime(), 0) - client::currentRectifiedTimeSeconds();
}
bool isOver(const Ref<EfficientPromotion>& bulletin) { return secondsLeft(*bulletin) < 0; }

// Shows a bulletin's text, and closes when the bulletin's time is over.
class BulletinLetter : public Letter {
public:
    static void open(const Ref<EfficientPromotion>& bulletin)
    {
        auto letter = make<BulletinLetter>();
        // The letter shares ownership, because countDown() may drop the bulletin from the array
        // while the letter is open.
        letter->m_bulletin = bulletin;
        if (!letter->init(Global::translate("bulletin_1"), bulletin->getBulletinTitle(), {}, bulletin->getSendTime(), 90))
            return;
        letter->setText(bulletin->getContent(), true);
        letter->showClaim();
        letter->slideIn(ZOrder::panels);
    }
    void change(Object*, int code) override
    {
        if (code == PlayerPushes::eventBulletins && isOver(m_bulletin))
            close();
        if (code == EmailHandler::eventBulletinAwardTaken)
            showClaim();
    }

private:
    // Runs again when an award has been taken, to change the caption and disable the button.
    void showClaim()
    {
        constexpr int button = 1;
        const int id = m_bulletin->getBulletinId();
        const bool isTaken = EmailHandler::isBulletinAwardTaken(id);
        showButton(
            button, isTaken ? "dailyScene_Button" : "getAward", [id](Object*) { make<EmailHandler>()->getBulletinAward(id); },
            getContentSize().width / 2);
        root().getChildByPath<MenuItem>({ Buttons, button })->setEnabled(!isTaken);
    }

    Ref<EfficientPromotion> m_bulletin;
};

} // namespace

int BulletinPage::countUnread()
{
    return static_cast<int>(std::ranges::count_if(bulletins(), [](const Ref<EfficientPromotion>& one) { return !one->getIsRead(); }));
}

bool BulletinPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_list = addPageList(*this, this);
    m_emptySign = addEmptySign(*this, "bulletin_no", { size.width / 2, size.height / 2 + 40 });
    schedule(&BulletinPage::countDown, 1);
    // show() puts up the sign for an empty list, and askAnew() hides it again until the answer
    // comes, so their order matters.
    show();
    askAnew();
    return true;
}

// The screen has asked for the bulletins when it opened, but perhaps the server didn't answer.
void BulletinPage::askAnew()
{
    if (!bulletins().empty())
        return;
    m_emptySign->setVisible(false); // until the answer comes, nobody knows whether there are bulletins
    make<EmailHandler>()->getBulletins();
}

void BulletinPage::show()
{
    std::erase_if(bulletins(), isOver);
    m_list->reset(bulletins(), this, { this, &BulletinPage::openBulletin });
    m_emptySign->setVisible(bulletins().empty());
    countDown();
}

void BulletinPage::countDown()
{
    // The event leads through change() and show() to a rebuilt list and back into this method, so
    // the rows need no update here.
    if (std::ranges::any_of(bulletins(), isOver)) {
        std::erase_if(bulletins(), isOver);
        return fire(PlayerPushes::eventBulletins, this);
    }
    for (const Ref<Node>& cell : m_list->getContainer()->getChildren())
        if (auto* bulletin = cell->getUserObject<EfficientPromotion>())
            setLabel(*cell, Remaining, Global::translate("bulletin_promotions_time") + str_kit::getTimeString(secondsLeft(*bulletin)));
}

Ref<Node> BulletinPage::createInfoNode(Object* item)
{
    auto* bulletin = as<EfficientPromotion>(item);
    Ref<Node> cell = LayoutReader::read("efficientPromotionInfoNode.ccbi").root;
    BuildScrollView::createMenuItem(cell.get());
    // openBulletin() and countDown() find the row's bulletin here. The remaining time is left to
    // countDown(), which show() calls after it has reset the list.
    cell->setUserObject(bulletin);
    setLabel(*cell, Title, bulletin->getBulletinTitle());
    cell->getChildByTag(NewMark)->setVisible(!bulletin->getIsRead());
    if (!bulletin->getIsRead())
        cell->getChildByTag(Horn)->runAction(repeatForever(sequence(CCActionLight::create(1, 100, 40), CCActionLight::create(1, 40, 100))));
    return cell;
}

void BulletinPage::openBulletin(Object* item)
{
    Node* cell = as<Node>(item)->getParent()->getParent();
    // Holding a reference matters, because the event below makes changeO() rebuild the list, which
    // may destroy the row that was tapped.
    Ref<EfficientPromotion> bulletin(cell->getUserObject<EfficientPromotion>());
    if (bulletin->getContent().empty())
        return make<EmailHandler>()->getBulletin(bulletin->getBulletinId());
    // Noted before the event, so that changeO() rebuilds the row without its new mark and
    // BulletinScene counts the bulletin as read.
    EfficientPromotionsHandler::noteRead(*bulletin);
    Global::globalListenerList->changeO(nullptr, EmailHandler::eventBulletinText, bulletin.get());
}

void BulletinPage::change(Object*, int code)
{
    if (code == PlayerPushes::eventBulletins || code == EfficientPromotionsHandler::eventBulletins)
        show();
}

void BulletinPage::changeO(Object*, int code, Object* object)
{
    auto* bulletin = as<EfficientPromotion>(object);
    if (code != EmailHandler::eventBulletinText || !bulletin)
        return;
    BulletinLetter::open(bulletin);
    show();
}

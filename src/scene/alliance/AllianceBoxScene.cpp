/*
 * Asks the server about the boxes first and shows itself only when the answer is there. Both the
 * first request and later ones go through getData and end in action, which builds the pages if the
 * screen isn't open yet and otherwise just takes over the new data. The ranking page is held
 * weakly in m_ranks, which stays empty until makePage has made that page.
 */
#include "scene/alliance/AllianceBoxScene.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/OnTop.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "sample/RecordReader.h"
#include "scene/EndScreen.h"
#include "scene/alliance/AllianceGrowth.h"
#include "scene/alliance/DoubleDonationBar.h"
#include "scene/alliance/TreasurePage.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {
Delegating<AllianceBoxScene> allianceBoxScene("AllianceBoxScene");
} // namespace

void AllianceBoxScene::open(Object*)
{
    if (Alliance::own())
        getData();
    else
        openScreen("AllianceScene"); // shows a player without an alliance how to get one
}

void AllianceBoxScene::getData()
{
    access(ServerPort::alliance, command(AllianceRequest::AboutBoxes).byte(AllianceRequest::GetBoxes), AllianceRequest::GetBoxes);
}

void AllianceBoxScene::action(client::ActionEvent& event)
{
    // Before the screen is open it has no parent, so then m_asker decides whether the answer is
    // still wanted.
    if (!getParent() && !m_asker.isThere())
        return;
    if (!event.reply())
        return tellFailure(event);
    // Both calls read from the same buffer, so their order must be that of the reply: the period,
    // a byte with the number of prizes, then the prizes.
    AllianceBoxes::instance().readPeriod(*event.reply());
    m_prizes = readRecords<MilitaryMatchRewardInfo>(*event.reply(), event.reply()->readUnsignedByte());
    if (getParent()) { // the screen is open, and its pages know what has changed; only the ranking has to be asked for
        if (getPage() == ThirdPage)
            m_ranks->getRankDate();
        return;
    }
    // The player may have lost his alliance between the request and the answer. Then nothing
    // opens.
    if (!Alliance::own()
        || !PagedScreen::init("donateBorderTitle", { "allianceDonateResource", "allianceBoxTitle", "allianceIntegralRank" }))
        return;
    if (AllianceBoxes::instance().isClosed()) { // on the last day, the places in the ranking bring prizes
        // Made ahead of the player's choice, because the mark on the third page is worked out from
        // m_ranks, which would be empty otherwise.
        setPage(ThirdPage, makePage(ThirdPage));
        m_ranks->getRankDate();
    }
    choose(FirstPage);
    keepFresh(Ref<Node>(this), [this](Node&) {
        showMark(SecondPage, AllianceBoxes::instance().isWaiting());
        showMark(ThirdPage, m_ranks && m_ranks->isPrizeWaiting());
    });
    slideIn(zOnTop());
}

void AllianceBoxScene::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
    else if (code == LoginHandle::eventPlayerReplaced)
        getData();
}

// Asks again for the boxes or the ranking whenever the player chooses their page, since each donation changes them.
void AllianceBoxScene::choose(Page page)
{
    // This must come first: it has the page made if need be, and that sets m_ranks, which is used
    // below.
    PagedScreen::choose(page);
    if (page == SecondPage)
        getData();
    if (page == ThirdPage)
        m_ranks->getRankDate();
}

Ref<Node> AllianceBoxScene::makePage(Page page)
{
    if (page == FirstPage)
        return createDonateNode();
    if (page == SecondPage)
        return TreasurePage::create();
    auto ranks = AllianceRankPage::create(m_prizes);
    // The screen's tree owns the page; this only points to it.
    m_ranks = ranks.get();
    return ranks;
}

Ref<Node> AllianceBoxScene::createDonateNode() const
{
    constexpr float gap = 6, margin = 12;
    Size size = pageSize();
    auto page = Node::create();
    page->setPosition((getContentSize().width - size.width) / 2, margin);
    auto doubled = DoubleDonationBar::create();
    doubled->setPosition(0, size.height - DoubleDonationBar::height);
    page->addChild(doubled);
    // The rest of the page below the bar, less a gap. If the page is 600 high and the bar 80, the
    // bar stands at 520 and this part is 514 high.
    page->addChild(AllianceGrowth::create({ size.width, doubled->getPositionY() - gap }));
    return page;
}

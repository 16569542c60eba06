/*
 * Registers two screens of fight reports under their own names. They share one template and differ
 * in the mail list that they get as its parameter, so each is a class of its own. The list fills
 * the screen below the title.
 */
#include "classLoad/ClassLoader.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/battle/FightScene.h"
#include "scene/mail/MailList.h"
#include "ui/ListPlace.h"

using namespace engine;

namespace {

// The screen with the reports about one kind of duels
template <EmailHandler::List list> class FightRecordsScene : public PagedScreen, public Openable {
public:
    void open(Object*) override { initAndSlideIn(); }
    bool init() override
    {
        if (!PagedScreen::init("fightRecord"))
            return false;
        addChild(MailList::create(list, { getContentSize().width, getContentSize().height - screenTitleHeight }));
        return true;
    }
    void change(Object*, int code) override
    {
        // The screen has no content but the list, so it closes when the mailbox is left.
        if (code == FightScene::eventMailboxLeft)
            close();
    }
};

Delegating<FightRecordsScene<EmailHandler::Arena>> challengeInfoScene("ChallengeInfoScene");
Delegating<FightRecordsScene<EmailHandler::Escorts>> chargeDartFightReportScene("ChargeDartFightReportScene");

} // namespace

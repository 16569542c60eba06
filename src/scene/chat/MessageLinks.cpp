/*
 * Decides what a tap on a chat line opens. Names lead to the player's card. For a shared thing,
 * open goes by the kind of content: some things are built on the spot from the static data or from
 * the message itself, while reports have to be requested by their id first. If the needed thing is
 * missing, nothing opens.
 */
#include "scene/chat/MessageLinks.h"

#include "dialogs/Asker.h"
#include "engine/base/Values.h"
#include "engine/widget/MenuItem.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/core/Openable.h"
#include "game/mail/EmailHandler.h"
#include "game/spy/SpyHandler.h"
#include "sample/Factories.h"
#include "sample/prop/Equipment.h"
#include "sample/task/Achievement.h"
#include "scene/ShowTips.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "scene/task/AchievementPage.h"

using namespace engine;

namespace {

// A shared achievement or piece of equipment is sent as its number in the content. Text that
// doesn't start with a number gives 0.
int sidOf(const Message& message) { return std::atoi(message.content.c_str()); }

void showTip(const char* panel, const Ref<Object>& thing)
{
    // createTips takes a menu item, so one is made just to carry the panel's name and the thing,
    // without being put on the screen here.
    auto item = MenuItem::create();
    item->setUserObject(TipItem::create(panel, thing));
    ShowTips::createTips(item.get(), true);
}

void showAchievement(const Message& message)
{
    if (auto achievement = AchievementFactory::instance()->create<Achievement>(sidOf(message)))
        AchievementPage::showShared(*achievement, message.source);
}

void showEquipment(const Message& message)
{
    auto piece = EquipmentFactory::instance()->create<Equipment>(sidOf(message));
    if (!piece)
        return;
    // The factory knows only the number, so the level has to come from the message before the
    // panel is shown.
    piece->setLevel(message.level);
    showTip("equipment_tips.ccbi", piece);
}

void showReport(const Ref<Email>& report)
{
    // Each group of report types has its own screen. A report of another type opens nothing.
    switch (report->getType()) {
    case Email::Report:
    case Email::TorpedoReport:
        openScreen("ReadFightReportBorder", report.get());
        return;
    case Email::ArenaReport:
    case Email::PlunderReport:
        openScreen("ReadChallengeFightReportBorder", report.get());
        return;
    case Email::AllianceWarReport:
        openScreen("ReadCrossServerFightReportBorder", report.get());
        return;
    case Email::NewAllianceWarReport:
        openScreen("NewAllianceWarFightReportBorder", report.get());
        return;
    }
}

} // namespace

void MessageLinks::showPlayer(const std::string& name) { PlayerMessageInfoScene::ask(name); }

// Only what another player has written himself can be reported.
void MessageLinks::showSpeaker(const Message& message)
{
    // The source of an own whisper is the player himself, so the card shown is that of the one he
    // wrote to.
    if (message.isOwn() && message.kind().channel == MessageKind::Whisper)
        return showPlayer(message.target);
    // The text goes along only for a line that someone else has typed. Own lines and shared things
    // pass an empty text.
    bool isHisText = !message.isOwn() && !message.kind().isShared();
    PlayerMessageInfoScene::ask(message.source, 0, isHisText ? message.content : "");
}

void MessageLinks::open(const Ref<Message>& message)
{
    switch (message->kind().content) {
    case MessageKind::Achievement:
        return showAchievement(*message);
    case MessageKind::Equipment:
        return showEquipment(*message);
    case MessageKind::Ship:
        return showTip("share_ship_info.ccbi", make<String>(message->shipText));
    case MessageKind::Officer:
        // A message can come without its officer, and the tap then does nothing.
        if (message->officer)
            openScreen("OfficerInfoScene", message->officer.get());
        return;
    case MessageKind::Report:
        // The answer comes later, when the player may have gone elsewhere. The Asker is made
        // together with the request, and the report opens only if isThere still holds on arrival.
        return make<EmailHandler>()->getFightReport(message->emailId, [asker = Asker()](const Ref<Email>& report) {
            if (asker.isThere())
                showReport(report);
        });
    case MessageKind::SpyReport:
        // Unlike the fight report above, this request and the next one get no callback here, so
        // nothing in this struct handles their answers.
        return make<SpyHandler>()->requestChatFightReport(message->emailId, 0);
    case MessageKind::WarReport:
        return make<NewAllianceWarHandle>()->getFightReportById_noShared(message->crossAllianceId, message->emailId, message->rounds);
    default:
        return;
    }
}

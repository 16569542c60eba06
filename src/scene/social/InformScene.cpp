/*
 * Shows a line that another player has said and sends it to the server as a report, on request
 * together with putting that player on the black list. A tap on the send button must first pass
 * the waiting time and then a confirmation before sureSendInform sends the command. The reply
 * comes to action, which starts the waiting time and closes the popup. That time is static, so it
 * holds across all popups of this class.
 */
#include "scene/social/InformScene.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/social/SocialHandler.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int secondsBetween = 30;

// Nodes of inform_scene.ccbi
enum Tag { Title = 2, SubmitCaption, CancelCaption, NameCaption, LineCaption, BlockCaption, NameLabel, LineLabel, LineBox };
constexpr int tick = 100;

constexpr struct {
    int label;
    const char* text;
} captions[] = { { Title, "player_message_info_inform" }, { NameCaption, "inform_name" }, { LineCaption, "inform_content" },
    { BlockCaption, "add_black_list" }, { SubmitCaption, "submit" }, { CancelCaption, "cancel" } };

} // namespace

bool InformScene::init(const std::string& name, const std::string& line)
{
    if (!PopupScreen::init("inform_scene.ccbi"))
        return false;
    m_name = name;
    m_line = line;
    for (auto [label, text] : captions)
        setText(label, Global::translate(text));
    setText(NameLabel, name);
    fit(*part<Label>({ NameLabel }), 310);
    setText(LineLabel, line);
    auto* text = part<Label>({ LineLabel });
    constexpr float margin = 16;
    float room = part({ LineBox })->getContentSize().height - margin;
    // The text shrinks to fit the box but never grows: with 200 of room, a text 250 high gets the
    // scale 0.8 and one 100 high keeps 1. The lower bound of 1 for the height prevents a division
    // by zero.
    text->setScale(std::min(room / std::max(text->getContentSize().height, 1.f), 1.f));
    return true;
}

MenuItem::Handler InformScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &InformScene::close } }, { "selectBlackList", { this, &InformScene::selectBlackList } },
            { "sendInform", { this, &InformScene::sendInform } } });
}

bool InformScene::isBlocking() const { return part({ tick })->isVisible(); }

void InformScene::selectBlackList() { setShown({ tick }, !isBlocking()); }

void InformScene::sendInform()
{
    // After a report at 1000, a tap at 1012 gives 1000 + 30 - 1012 = 18 seconds to wait. The
    // initial 0 puts the result far below zero, so the first report passes.
    int wait = lastShareReportTime + secondsBetween - client::currentTimeSeconds();
    if (wait > 0)
        return toast("inform_limit", wait);
    PromptDialogLayer::ask(Global::translate(isBlocking() ? "inform_player_add_black_list" : "inform_player"), "confirm",
        { this, &InformScene::sureSendInform });
}

void InformScene::sureSendInform()
{
    access(ServerPort::chat, command(ChatRequest::ReportPlayer).text(Global::player->getName()).text(m_name).text(m_line), 0);
    // The black list doesn't wait for the reply to the report.
    if (!isBlocking())
        return;
    if (Global::player->checkBlackList(m_name))
        showDialog("social_exist_black");
    else
        make<SocialHandler>()->addToBlackList(m_name);
}

void InformScene::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // Set only on success, so a failed report can be repeated at once.
    lastShareReportTime = client::currentTimeSeconds();
    toast("inform_success");
    close();
}

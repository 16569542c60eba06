/*
 * Lists the degrees as rows under a countdown and sends the player's choice to the server. The
 * list holds the bare degree numbers; createInfoNode turns each into a row whose texts, picture
 * and limit all derive from that number. A tap leads to choose, which checks the period and the
 * level and then asks for confirmation before the request goes out.
 */
#include "scene/channel/GreatDegreesPage.h"

#include "decor/BalancedLines.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/channel/GreatChannelHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "ui/KeepFresh.h"

#include "client/ClientHelpers.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Explanation = 4, List = 100 }; // nodes of greatDegrees.ccbi
enum RowPart { Picture = 1, Name, Limit, Power = 5, TapMenu = 8 }; // nodes of greatChannelItem.ccbi

std::string textOf(const char* prefix, int degree) { return Global::translate(prefix + std::to_string(degree)); }

// Decides both the red colour of a row's limit and whether choose accepts the degree, so the two
// agree.
bool isOpen(int degree) { return Global::player->getLevel() >= GreatChannelManager::getJoinLimitLevel(degree); }

void explain(Node& label)
{
    const GreatChannelManager& channel = GreatChannelManager::instance();
    bool isRunning = channel.isRunning();
    // Counts down to the flush time while the channel runs, and otherwise to the settle time. With
    // 5000 as the end and 4400 as the clock, 600 seconds are left; at 5010 the result is -10 and
    // is shown as 0.
    int wait = (isRunning ? channel.getFlushTime() : channel.getSettleTime()) - client::currentRectifiedTimeSeconds();
    // The cast is unchecked, so the node tagged Explanation has to be a Label.
    static_cast<Label&>(label).setString(Global::translate(
        isRunning ? "great_channel_chioce_desc1" : "great_channel_chioce_desc2", str_kit::getTimeString(std::max(wait, 0))));
}

void choose(int degree)
{
    if (!GreatChannelManager::instance().isRunning())
        return toast("great_channel_activity_noopen");
    if (!isOpen(degree))
        return toast("chioce_degree_level_limit");
    // The degree is captured by value, since the answer comes after this function has returned.
    PromptDialogLayer::ask(Global::translate("sure_chioce_degree", textOf("great_channel_chioce_name", degree)), "confirm",
        [degree](Object*) { make<GreatChannelHandler>()->chooseDegree(degree); });
}

} // namespace

bool GreatDegreesPage::init()
{
    Ref<Node> root = LayoutReader::read("greatDegrees.ccbi").root;
    addChild(root);
    keepFresh(Ref<Node>(root->getChildByTag(Explanation)), explain);
    ListItems degrees;
    // The list takes objects, so each number is wrapped here and unwrapped in createInfoNode.
    for (int degree : GreatChannelManager::pointDegreeArray)
        degrees.push_back(make<Integer>(degree));
    Node* place = root->getChildByTag(List);
    place->addChild(BuildScrollView::create(place->getContentSize(), degrees, this, 8));
    return true;
}

Ref<Node> GreatDegreesPage::createInfoNode(Object* item)
{
    int degree = as<Integer>(item)->value;
    Ref<Node> row = LayoutReader::read("greatChannelItem.ccbi").root;
    // The name of the picture's frame is looked up among the translations, just like the texts.
    row->getChildByTag<Sprite>(Picture)->setSpriteFrame(textOf("great_channel_chioce_png_", degree));
    setLabel(*row, Name, textOf("great_channel_chioce_name", degree));
    auto* limit = row->getChildByTag<Label>(Limit);
    limit->setString(textOf("great_channel_chioce_join_limit", degree));
    if (!isOpen(degree))
        limit->setColor(Global::globalRed);
    setLabel(*row, Power, textOf("great_channel_chioce_join_power", degree));
    balanceLines(*row->getChildByTag<Label>(Power));
    auto area = BuildScrollView::createMenuItem(row.get());
    area->setHandler([degree](Object*) { choose(degree); });
    row->getChildByTag(TapMenu)->addChild(area);
    return row;
}

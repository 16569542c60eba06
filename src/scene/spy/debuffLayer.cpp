/*
 * Lists the player's running debuffs, each with a countdown. All filling goes through
 * flushDebuffArray: once before the dialog shows, again when the services or the player change,
 * and when a row's countdown reaches zero.
 */
#include "scene/spy/debuffLayer.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "dialogs/OnTop.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<debuffLayer> debuffLayerClass("debuffLayer");

// Nodes of debuff_infoNode.ccbi
enum Part { Icon = 1, Name, First, Second, Left = 6 };

} // namespace

void debuffLayer::open(Object*)
{
    if (!init("debuffTips.ccbi"))
        return;
    m_list = BuildScrollView::create({ 548, 364 }, {}, this, 6);
    m_list->setPosition(16, 24);
    m_root->addChild(m_list);
    flushDebuffArray();
    show(zOnTop());
}

void debuffLayer::flushDebuffArray()
{
    std::vector<Ref<Service>> debuffs = Global::player->getServiceArray();
    // The vector is a local one, so erasing here leaves the player's own list as it is.
    std::erase_if(debuffs, [](const auto& service) { return !service->getDebuffShow() || !service->isRunning(); });
    // During open the dialog isn't running yet, so an empty list is simply shown. Later an empty
    // list closes the dialog.
    if (debuffs.empty() && isRunning())
        return close();
    m_list->reset(debuffs, this);
}

Ref<Node> debuffLayer::createInfoNode(Object* item)
{
    Ref<Service> service(as<Service>(item));
    Ref<Node> row = LayoutReader::read("debuff_infoNode.ccbi").root;
    auto text = [&row](int label, const std::string& key) { setLabel(*row, label, Global::translate(key)); };
    row->getChildByTag<Sprite>(Icon)->setSpriteFrame(service->getIcon());
    text(Name, service->getName());
    text(First, service->getdestruction_des1());
    text(Second, service->getdestruction_des2());
    keepFresh(row, [this, service](Node& node) {
        int left = service->getEndTime() - client::currentTimeSeconds();
        // An end at 100 seen at 103 would give -3; the text stops at 0.
        setLabel(node, Left, str_kit::getTimeString(std::max(left, 0)));
        // The refill goes through an action because it replaces rows, perhaps the very one whose
        // refresh is running now. A row that isn't in the running scene doesn't ask for it.
        if (left <= 0 && node.isRunning())
            runAction(call(this, &debuffLayer::flushDebuffArray));
    });
    return row;
}

void debuffLayer::change(Object*, int code)
{
    if (code == Player::eventServices || code == LoginHandle::eventPlayerReplaced)
        flushDebuffArray();
}

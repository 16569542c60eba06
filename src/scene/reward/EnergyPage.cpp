/*
 * Shows the store of energy and lets the player take it once it is full. init, and later the
 * energy push event, call flush, which sets the texts and the button and then starts one of two
 * animations: glow for a full store, gather for one still filling.
 */
#include "scene/reward/EnergyPage.h"

#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "sample/role/Player.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Buttons = 1, FirstText, SecondText, State, Store }; // nodes of support_center_charge_node.ccbi
// The sparks have consecutive tags from FirstSpark: with four sparks, 4 to 7.
enum StorePart { Light = 1, Charge, Bolt, FirstSpark };
constexpr int sparks = 4;

} // namespace

bool EnergyPage::init(Size size)
{
    if (!RewardPage::init(size))
        return false;
    m_root = LayoutReader::read("support_center_charge_node.ccbi").root;
    m_root->setPosition(0, size.height - m_root->getContentSize().height);
    m_root->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([](Object*) { make<DailyRewardHandler>()->charge(); });
    addChild(m_root);
    flush();
    return true;
}

void EnergyPage::change(Object* source, int code)
{
    RewardPage::change(source, code);
    if (code == PlayerPushes::eventEnergyGift)
        flush();
}

void EnergyPage::flush()
{
    const int energy = Global::player->getEnergyValue();
    const bool isFull = DailyRewards::hasEnergy();
    setLabel(*m_root, FirstText, Global::translate("support_center_charge_tip1", energy));
    setLabel(*m_root, SecondText, Global::translate("support_center_charge_tip2", energy));
    setLabel(*m_root, State, Global::translate(isFull ? "support_center_charge" : "support_center_gather"));
    m_root->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(isFull);
    Node* store = m_root->getChildByTag(Store);
    // The animations repeat for good, so those of the last flush are stopped first; otherwise they
    // would pile up or go on in the wrong state.
    for (const Ref<Node>& part : store->getChildren())
        part->stopAllActions();
    store->getChildByTag(Light)->setVisible(isFull);
    store->getChildByTag(Bolt)->setVisible(isFull);
    for (int spark = 0; spark < sparks; ++spark)
        store->getChildByTag(FirstSpark + spark)->setVisible(!isFull);
    isFull ? glow() : gather();
}

// Lets the amount of energy in the store sway, while sparks fall into the store.
void EnergyPage::gather()
{
    constexpr float height = 130;
    Node* store = m_root->getChildByTag(Store);
    Node* charge = store->getChildByTag(Charge);
    charge->setScaleY(0.34f);
    charge->runAction(repeatForever(sequence(scaleTo(1.6f, 1, 0.42f), scaleTo(1.6f, 1, 0.34f))));
    for (int number = 0; number < sparks; ++number) {
        Node* spark = store->getChildByTag(FirstSpark + number);
        const Point start { spark->getPositionX(), 200 };
        // Fading takes 0.3 + 1 + 0.5 = 1.8 seconds, the length of the fall, so a spark vanishes as
        // it arrives at 200 - 130 = 70.
        auto fall = together({ moveTo(1.8f, { start.x, start.y - height }), sequence(fadeIn(0.3f), delay(1), fadeOut(0.5f)) });
        spark->setOpacity(0);
        // The sparks start at 0, 0.45, 0.9 and 1.35 seconds, spread evenly over a fall of 1.8. The
        // delay must happen once, so the endless loop is started by a call after it.
        spark->runAction(sequence(delay(0.45f * static_cast<float>(number)),
            call([start, fall](Node* node) { node->runAction(repeatForever(sequence(place(start), fall))); })));
    }
}

void EnergyPage::glow()
{
    Node* store = m_root->getChildByTag(Store);
    // Undoes the low level that gather sets.
    store->getChildByTag(Charge)->setScaleY(1);
    store->getChildByTag(Light)->runAction(repeatForever(sequence(fadeTo(0.9f, 110), fadeTo(0.9f, 255))));
    store->getChildByTag(Bolt)->runAction(repeatForever(sequence(scaleTo(0.45f, 1.15f), scaleTo(0.45f, 1))));
}

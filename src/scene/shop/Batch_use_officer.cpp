/*
 * Shows a popup with a list of rewards. init() sorts its own copy of them and gives them to a
 * scroll view as objects, and the view gets its rows from createInfoNode(). The order comes from
 * valueOf(), which turns a reward into three numbers that are compared from left to right.
 */
#include "scene/shop/Batch_use_officer.h"

#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/prop/Equipment.h"
#include "ui/Anywhere.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

enum Part { Title = 3, Hint, ListPlace }; // nodes of Batch_use_officer.ccbi
enum RowPart { Name = 1, Icon, Badge, Frame = 10 }; // nodes of officerChipsInfo.ccbi

// The reward's place in the list, highest first: officers by their quality, then equipment, materials, props, and last
// all that has no sid
std::tuple<int, int, int> valueOf(const AwardObj& reward)
{
    int sid = reward.getPropSid();
    if (reward.getType() == AwardObj::Officer) {
        // An officer without a sample counts as quality 0, so he still stands above all equipment.
        const auto* who = OfficerFactory::instance()->getSample<OfficerInfo>(sid);
        return { 4, who ? who->getQuality() : 0, sid };
    }
    // This type covers pieces and materials. Only a piece has an Equipment sample, so it gets 3
    // and a material 2.
    if (reward.getType() == AwardObj::Equipment)
        return { EquipmentFactory::instance()->getSample<Equipment>(sid) ? 3 : 2, 0, sid };
    // The bool becomes 1 or 0, so { 1, 0, 500 } comes before { 0, 0, 900 } despite the lower sid.
    return { AwardObj::hasSid(reward.getType()), 0, sid };
}

} // namespace

void Batch_use_officer::open(const std::vector<AwardObj>& rewards)
{
    if (auto popup = createNode<Batch_use_officer>(rewards))
        popup->show(zOnTop(), Motion::Zoom);
}

bool Batch_use_officer::init(std::vector<AwardObj> rewards)
{
    if (!FormScreen::init("Batch_use_officer.ccbi"))
        return false;
    setText({ Title }, Global::translate("ALTER_VIEW_TITLE"));
    setText({ Hint }, Global::translate("lines_1"));
    addChild(createAnywhere(getContentSize(), { this, &Batch_use_officer::close }), -1);
    // At equal rank and quality the higher sid comes first; rewards with the same three numbers
    // keep the order in which they came.
    std::ranges::stable_sort(rewards, std::greater(), valueOf);
    Node* place = root().getChildByTag(ListPlace);
    place->addChild(BuildScrollView::create(true, 2, place->getContentSize(), AwardObj::asObjects(rewards), this, 10));
    return true;
}

Ref<Node> Batch_use_officer::createInfoNode(Object* item)
{
    const AwardObj& reward = as<AwardItem>(item)->value;
    RewardLook look = RewardLook::of(reward);
    Ref<Node> row = LayoutReader::read("officerChipsInfo.ccbi").root;
    setLabel(*row, Name, look.name + " x" + str_kit::getLongNumString(reward.getNum()));
    look.picture({ row->getChildByTag<Sprite>(Icon), row->getChildByTag<Sprite>(Frame), row->getChildByTag<Sprite>(Badge) }, 84, 36);
    return row;
}

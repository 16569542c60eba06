#include "scene/campaign/SweepList.h"

#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

constexpr int moreRewards[] { 2101, 2103 }; // services

Ref<Node> makeCaption(const std::string& text, float width)
{
    auto row = Node::create();
    row->setContentSize(width, 40);
    auto ground = NineSlice::createWithSpriteFrameName("ty_58.png");
    ground->setContentSize(row->getContentSize());
    ground->setPosition(width / 2, 20);
    row->addChild(ground);
    auto label = Label::create(text, "Helvetica-Bold", 22);
    label->setColor({ 255, 224, 138 });
    label->setPosition(width / 2, 20);
    row->addChild(label);
    return row;
}

bool isRaised()
{
    for (int sid : moreRewards)
        if (Service* service = Global::player->getService(sid); service && service->getRemainTime() > 0)
            return true;
    return false;
}

} // namespace

bool SweepList::init(Size size)
{
    if (!Node::init())
        return false;
    setContentSize(size);
    m_list = BuildScrollView::create(size, {}, this, 4);
    addChild(m_list);
    return true;
}

void SweepList::add(const SweepResult& result)
{
    for (std::size_t i = 0; i < result.awards.size(); ++i) {
        m_rows.push_back(make<String>(Global::translate("wipeout_award_time", static_cast<int>(i + 1))));
        m_rows.insert(m_rows.end(), result.awards[i].begin(), result.awards[i].end());
    }
    m_list->reset(m_rows, this);
}

Ref<Node> SweepList::createInfoNode(Object* item)
{
    float width = getContentSize().width;
    if (auto* caption = as<String>(item))
        return makeCaption(caption->value, width);
    auto* award = as<AwardObj>(item);
    Ref<Node> row = LayoutReader::read("sweep_reward.ccbi").root;
    RewardLook look = RewardLook::of(*award);
    look.picture({ row->getChildByTag<Sprite>(1) }, 46);
    row->getChildByTag<Label>(2)->setString(look.name);
    auto* amount = row->getChildByTag<Label>(3);
    amount->setString("x " + str_kit::getLongNumString(award->getNum()));
    if (isRaised() || award->getExpUp())
        amount->setColor({ 30, 220, 30 });
    return row;
}

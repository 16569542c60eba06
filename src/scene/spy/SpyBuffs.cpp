/*
 * Works out which spies' skills still help the player and shows their pictures in a row.
 * SpyBuff::running pairs each of the player's services with its skill and keeps the pairs that
 * have time or uses left. SpyBuffStrip asks for that list again and again, but builds new pictures
 * only when the skills differ from those in m_shown.
 */
#include "scene/spy/SpyBuffs.h"

#include "client/ClientHelpers.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "ui/KeepFresh.h"

using namespace engine;

std::vector<Ref<SpyBuff>> SpyBuff::running()
{
    std::vector<Ref<SpyBuff>> buffs;
    for (const Ref<Service>& service : Global::player->getServiceArray()) {
        Ref<spySkill> skill(spySkillFactory::instance()->getSample<spySkill>(service->getSpySkillSid()));
        auto buff = make<SpyBuff>(skill, service);
        // The check of the skill must come first, because getLeft reads the skill. Services that
        // belong to no spy skill drop out here.
        if (skill && buff->getLeft() > 0)
            buffs.push_back(buff);
    }
    return buffs;
}

int SpyBuff::getLeft() const
{
    // With an end at 500 and the clock at 440, a timed skill has 60 left.
    return skill->getIsShowTime() ? service->getEndTime() - client::currentTimeSeconds() : service->getRemainTime();
}

bool SpyBuffStrip::init()
{
    Node::init();
    m_root = LayoutReader::read("spy_buff_strip.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    for (const Ref<Node>& menu : m_root->getChildren())
        if (auto* item = menu->getChildByTag<MenuItem>(1))
            item->setHandler([](Object*) { openScreen("spyShowBuffScene"); });
    keepFresh(Ref<Node>(this), [this](Node&) { flush(); });
    return true;
}

void SpyBuffStrip::flush()
{
    constexpr int pictures = 2, nothing = 4;
    constexpr float distance = 54, scale = 0.46f;
    std::vector<Ref<SpyBuff>> buffs = SpyBuff::running();
    std::vector<int> skills;
    for (const auto& buff : buffs)
        skills.push_back(buff->skill->getSid());
    // Stands before the early return on purpose: m_shown starts out empty, so a first flush
    // without skills returns below and would otherwise never set this node.
    m_root->getChildByTag(nothing)->setVisible(skills.empty());
    // The comparison includes the order, so the same skills in another order are drawn anew.
    if (skills == m_shown)
        return;
    m_shown = skills;
    Node* place = m_root->getChildByTag(pictures);
    place->removeAllChildren();
    // Each picture sits in the middle of its slot: at 27, 81, 135 and so on.
    float x = distance / 2;
    for (const auto& buff : buffs) {
        auto picture = Sprite::createWithSpriteFrameName(buff->skill->getImageName());
        picture->setScale(scale);
        picture->setPosition(x, 0);
        place->addChild(picture);
        x += distance;
    }
}

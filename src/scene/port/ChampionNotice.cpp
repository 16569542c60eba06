/*
 * Shows a name on a banner that widens to fit it, and hides the whole banner while there is no
 * name. init loads the layout, adds the animation and calls flush, which takes its data from the
 * player and has to be called again whenever that changes.
 */
#include "scene/port/ChampionNotice.h"

#include "animatePacker/AnimatePacker.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int body = 1;
enum Part { Ground = 1, Rank, Title, Name }; // the body of challenge_info_notice.ccbi

} // namespace

bool ChampionNotice::init()
{
    Node::init();
    Ref<Node> root = LayoutReader::read("challenge_info_notice.ccbi").root;
    addChild(root);
    m_body = root->getChildByTag(body);
    m_body->setScale(0.75f);
    m_designedWidth = m_body->getChildByTag(Ground)->getContentSize().width;
    m_fight = Sprite::createWithSpriteFrameName("hq_tip_01.png");
    // Without the animation the sprite simply keeps its first picture.
    if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate("hqjy"))
        m_fight->runAction(repeatForever(frames));
    m_body->addChild(m_fight, 1);
    flush();
    return true;
}

void ChampionNotice::flush()
{
    constexpr float margin = 36;
    const std::string& name = Global::player->getChallenge_noname();
    setVisible(!name.empty());
    m_fight->setVisible(Global::player->getCLG_StartAction());
    auto* label = m_body->getChildByTag<Label>(Name);
    label->setString(name);
    auto* ground = m_body->getChildByTag<NineSlice>(Ground);
    // Starts from the designed width, not the present one, so the banner shrinks again after a
    // long name. If 200 is designed, a name of 180 makes it 216 and one of 100 leaves it at 200.
    float width = std::max(m_designedWidth, label->getContentSize().width + margin);
    ground->setContentSize(width, ground->getContentSize().height);
    m_fight->setPosition(width / 2, 24);
}

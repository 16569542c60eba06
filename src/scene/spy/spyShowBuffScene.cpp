/*
 * Fills a popup with one row for each running spy buff and shows a sign instead when there are
 * none. flushAll() rebuilds the list from SpyBuff::running(), and runs at the start, on two kinds
 * of event and when a row finds that its buff has run out.
 */
#include "scene/spy/spyShowBuffScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/spy/SpyBuffs.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<spyShowBuffScene> spyShowBuffSceneClass("spyShowBuffScene");

} // namespace

void spyShowBuffScene::open(Object*)
{
    if (init())
        show(zOnTop());
}

bool spyShowBuffScene::init()
{
    if (!PopupScreen::init("spy_show_buff_scene.ccbi"))
        return false;
    m_list = BuildScrollView::create({ 548, 564 }, {}, this, 6);
    m_list->setPosition(16, 24);
    m_root->addChild(m_list);
    m_emptySign = addEmptySign(*m_root, "spy_no_show_buff", { 290, 340 });
    // Needs both the list and the sign, so it comes after they are made.
    flushAll();
    return true;
}

void spyShowBuffScene::flushAll()
{
    ListItems buffs(SpyBuff::running());
    m_emptySign->setVisible(buffs.empty());
    m_list->reset(buffs, this);
}

void spyShowBuffScene::change(Object*, int code)
{
    if (code == Player::eventServices || code == LoginHandle::eventPlayerReplaced)
        flushAll();
}

Ref<Node> spyShowBuffScene::createInfoNode(Object* item)
{
    // The row's callback captures this reference, which keeps the buff alive as long as the
    // callback exists.
    Ref<SpyBuff> buff(as<SpyBuff>(item));
    const spySkill& skill = *buff->skill;
    Ref<Node> row = LayoutReader::read("spy_show_buff_node.ccbi").root;
    row->getChildByTag<Sprite>(Picture)->setSpriteFrame(skill.getImageName());
    row->getChildByTag(Clock)->setVisible(skill.getIsShowTime());
    setLabel(*row, Name, Global::translate(skill.getName()));
    row->getChildByTag<Label>(Name)->setColor(spySystem::getTalentSkillColorByQuality(skill.getQuality()));
    setLabel(*row, Description, Global::translate(skill.getDes()));
    keepFresh(row, [this, buff](Node& node) {
        // One number with two meanings: a time for skills that show a clock, otherwise a count of
        // uses. A time below zero is shown as zero.
        int left = buff->getLeft();
        setLabel(node, Left,
            buff->skill->getIsShowTime() ? str_kit::getTimeString(std::max(left, 0))
                                         : Global::translate("spy_skill_use_time") + std::to_string(left));
        // The refill runs as an action of the scene, so the list isn't rebuilt in the middle of
        // this row's own callback. A row that isn't running, such as one still being built,
        // doesn't ask for it.
        if (left <= 0 && node.isRunning())
            runAction(call(this, &spyShowBuffScene::flushAll));
    });
    return row;
}

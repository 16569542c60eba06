#include "classLoad/ClassLoader.h"
#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/campaign/CampaignHandler.h"
#include "game/campaign/CampaignRules.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "parser/Factories.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/role/Player.h"
#include "scene/PagedScreen.h"
#include "scene/PromptDialogLayer.h"
#include "scene/battle/FightScene.h"
#include "scene/building/SpeedUp.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/WipeOutScene.h"

using namespace engine;

namespace {

constexpr int allStars = 3;
enum Item { Attack = 1, Reset, SweepItem };

// Convoys that carry equipment: each can be taken so many times a day.
class EquipmentChapterScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(Object*) override
    {
        if (init())
            slideIn();
    }
    bool init() override
    {
        if (!PagedScreen::init())
            return false;
        setTitle(Global::translate("equipmentChapter_title"));
        m_list = addList(items(), this);
        return true;
    }
    void change(Object*, int code) override
    {
        if (code != FightScene::eventStarsChanged && code != CampaignHandler::eventSwept && code != LoginHandle::eventPlayerReplaced)
            return;
        m_list->reset(items(), this);
        Global::globalListenerList->change(nullptr, CampaignHandler::eventModes);
    }
    void changeO(Object* source, int code, Object*) override { change(source, code); }

    Ref<Node> createInfoNode(Object* item) override
    {
        int sid = as<Integer>(item)->value;
        const EQChallengePoint* point = recordOf(sid);
        if (!point)
            return nullptr;
        Ref<Node> row = LayoutReader::read("equipmentChapterItem.ccbi").root;
        auto* picture = row->getChildByTag<Sprite>(1);
        picture->setSpriteFrame(point->getStyle());
        picture->setScale(96 / std::max(1.f, picture->getContentSize().width));
        row->getChildByTag<Label>(5)->setString(Global::translate(point->getName()));
        row->getChildByTag<Label>(4)->setString(Global::translate("player_info_clear_skill"));
        row->getChildByTag<Label>(7)->setString(Global::translate("wipeOut"));
        row->getChildByTag<Label>(8)->setString(Global::translate("attackGo"));
        for (int star = 1; star <= allStars; ++star)
            row->getChildByPath({ 2, star })->setVisible(star <= point->getStar());
        const EQChallengePoint* before = recordOf(point->getPrevPoint());
        bool isLocked = before && before->getStar() == 0;
        bool isUsedUp = !isLocked && point->getChallengeCount() >= point->getLimitCount();
        row->getChildByTag(100)->setVisible(isLocked);
        row->getChildByTag<Label>(6)->setString(isLocked
                ? Global::translate("need_win_prePoint", Global::translate(before->getName()))
                : Global::translate("alliance_challenge_fight_num", point->getChallengeCount(), point->getLimitCount()));
        auto bind = [&](Item which, bool isShown, bool isEnabled, std::function<void()> tapped) {
            auto* button = row->getChildByPath<MenuItemSprite>({ 3, which });
            button->setDisabledImage(GraySprite::createWithSpriteFrameName(which == Attack ? "ty_91.png" : "ty_92.png"));
            button->setVisible(isShown);
            button->setEnabled(isEnabled);
            button->setHandler([tapped](Object*) { tapped(); });
        };
        bind(Attack, true, !isLocked && !isUsedUp, [sid] { CheckPointFightSetting::open(sid); });
        bind(SweepItem, !isUsedUp, !isLocked, [sid] { sweep(sid); });
        bind(Reset, isUsedUp, point->getResetCount() < point->getResetLimitCount(), [sid] { reset(sid); });
        row->getChildByTag(7)->setVisible(!isUsedUp);
        row->getChildByTag(4)->setVisible(isUsedUp);
        return row;
    }

private:
    static ListItems items()
    {
        ListItems all;
        for (int sid : EquipmentChapterSceneRules::chapterArray)
            all.push_back(make<Integer>(sid));
        return all;
    }
    // What the player has reached there, else the data
    static const EQChallengePoint* recordOf(int sid)
    {
        for (const Ref<EQChallengePoint>& record : Global::player->getEQChapterArray())
            if (record->getSid() == sid)
                return record.get();
        return CheckPointFactory::instance()->getSample<EQChallengePoint>(sid);
    }
    static void sweep(int sid)
    {
        if (recordOf(sid)->getStar() < allStars)
            PromptDialogLayer::tell(Global::translate("wipeOutNeed3star"));
        else
            WipeOutScene::open(sid);
    }
    static void reset(int sid)
    {
        EQChallengePoint& record = *Global::player->getEQChapterPoint(sid);
        SpeedUp::askForGems(Global::costAtIndex(record.getGemCost(), record.getResetCount()), "equipmentChapter_reset_prompt",
            "player_info_clear_skill", SpeedUp::NoKind, [sid] { make<CampaignHandler>()->resetPoint(sid); });
    }

    Ref<BuildScrollView> m_list;
};

Delegating<EquipmentChapterScene> equipmentChapterScene("EquipmentChapterScene");

} // namespace

/*
 * Plays the opening for a new player: a timed sequence lights up three pictures with their
 * captions, then builds a replay from the tutorials' data and opens the battle with it. When the
 * battle opens, the pictures give way to a curtain that stays in this layer. As the layer leaves
 * the stage with the main scene present, onExit hands the curtain on to the running scene. There
 * it waits for the event of the port's opening and removes itself.
 */
#include "classLoad/ClassLoader.h"
#include "common/FightKind.h"
#include "decor/CCActionLight.h"
#include "dialogs/OnTop.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/battle/FightManager.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/GuideManager.h"
#include "game/main/PlayerHandler.h"
#include "sample/role/Player.h"
#include "scene/GameScreen.h"
#include "scene/main/MainScene.h"

using namespace engine;

namespace {

constexpr float stageTime = 3;
constexpr Color3 dark { 15, 15, 15 };
constexpr Color3 lit { 255, 255, 255 };
enum Part { FirstPicture = 1, SecondPicture, ThirdPicture, Raider = 6, OtherRaider }; // nodes of startAnimation.ccbi
constexpr int firstCaption = 10;

// The outline is made of four black copies, each shifted by the stroke to one side and placed
// behind the white text with order -1. Children are placed in the label's own coordinates, hence
// the middle: for a label of 560 by 30 and a stroke of 1.5, the copies sit at heights 16.5 and
// 13.5 and at widths 278.5 and 281.5. The text of the returned label must not be changed later, as
// the copies would keep the old one.
Ref<Label> textAddStroke(const std::string& text, float size, float stroke, float width)
{
    auto make = [&](Color3 color) {
        auto label = Label::create(text, "Helvetica-Bold", size, { width, 0 });
        label->setColor(color);
        return label;
    };
    Ref<Label> label = make(lit);
    Point middle { label->getContentSize().width / 2, label->getContentSize().height / 2 };
    for (Point offset : { Point { 0, stroke }, Point { 0, -stroke }, Point { -stroke, 0 }, Point { stroke, 0 } }) {
        Ref<Label> edge = make({ 0, 0, 0 });
        edge->setPosition(middle + offset);
        label->addChild(edge, -1);
    }
    return label;
}

// A missing entry gives 0, as does text that doesn't start with a number. For the number of fight
// events this means a replay without events.
int numberOf(const char* id)
{
    const std::string* text = GuideDriver::data().getText(id);
    return text ? std::atoi(text->c_str()) : 0;
}

// Covers the screen from the end of the first battle until the port's opening begins, since the port takes a while to make.
class Curtain : public GameScreen<Node> {
public:
    bool init() override
    {
        if (!Node::init())
            return false;
        const Size size = Director::instance().getVisibleSize();
        addChild(ColorLayer::create({ 10, 32, 50, 255 }, size.width, size.height)); // the colour with which the port's opening begins
        Ref<Label> caption = textAddStroke(Global::translate("guide_animation_after"), 28, 1.5f, 560);
        caption->setPosition(size.width / 2, size.height / 3);
        addChild(caption);
        return true;
    }
    void change(Object*, int code) override
    {
        if (code == GuideManager::eventShowOpening)
            removeFromParent();
    }
};

// The first that a new player sees: three pictures, one after the other, tell what has happened. Then he is in the middle
// of a battle.
class GuideIntro : public Layer, public Openable {
public:
    void open(Object*) override
    {
        // The scene is replaced only after init has succeeded, so a failure leaves the present
        // scene as it is.
        if (init())
            Director::instance().replaceScene(Scene::createWith(Ref<Node>(this)));
    }

    bool init() override
    {
        if (!Layer::init())
            return false;
        make<PlayerHandler>()->saveGuideIndex("playGuideStartScene");
        if (AudioManager::instance()->isMusicEnabled())
            AudioManager::instance()->playMusic("backGround2", true);
        m_root = LayoutReader::read("startAnimation.ccbi").root;
        addChild(m_root);
        // The first picture is left out because the story starts with it, in the colour that the
        // layout gives it.
        tint({ SecondPicture, ThirdPicture, Raider, OtherRaider }, dark);
        for (int i = 0; i < 3; ++i) {
            // The node from the layout only marks the place. The outlined caption takes over its
            // position and its tag, which is how say finds it later.
            Ref<Node> place = m_root->removeChildByTag(firstCaption + i);
            auto caption = textAddStroke(Global::translate("guide_animation_labe" + std::to_string(i + 1)), 28, 1.5f, 560);
            caption->setPosition(place->getPosition());
            caption->setVisible(i == 0);
            m_root->addChild(caption, 10, firstCaption + i);
        }
        say(0);
        // The steps follow at 3, 6 and 9 seconds. They run as an action of this layer, not of the
        // pictures' root, which showFigth removes.
        runAction(sequence(delay(stageTime), call(this, &GuideIntro::changeAni1), delay(stageTime), call(this, &GuideIntro::changeAni2),
            delay(stageTime), call(this, &GuideIntro::showFigth)));
        return true;
    }

    void onExit() override
    {
        Layer::onExit();
        Scene* next = Director::instance().getRunningScene();
        // The curtain exists only once the battle has been started, so leaving earlier moves
        // nothing. It is taken out of this layer first, since a node can have only one parent, and
        // goes one step below the busy ring, which thus stays visible.
        if (m_curtain && next && onStage<MainScene>())
            next->addChild(m_curtain->removeFromParent(), ZOrder::busyRingAtHome - 1);
    }

private:
    void tint(std::initializer_list<int> pictures, Color3 color) const
    {
        for (int tag : pictures)
            m_root->getChildByTag(tag)->setColor(color);
    }

    void say(int caption) const
    {
        for (int i = 0; i < 3; ++i)
            m_root->getChildByTag(firstCaption + i)->setVisible(i == caption);
        // The caption swells to 1.12, returns to 1 and comes to rest at 1.06, so it stays slightly
        // larger than it was laid out.
        m_root->getChildByTag(firstCaption + caption)->runAction(sequence(scaleTo(0.3f, 1.12f), scaleTo(0.1f, 1), scaleTo(0.3f, 1.06f)));
    }

    void changeAni1()
    {
        CCActionLight::updateChildren(10, m_root->getChildByTag(FirstPicture));
        tint({ SecondPicture, Raider, OtherRaider }, lit);
        // The two moves cancel out, 60 to the right and 60 back in 3 seconds, so the picture
        // doesn't drift however long it repeats. The movement goes on through the third stage, as
        // changeAni2 only changes the colour.
        m_root->getChildByTag(Raider)->runAction(repeatForever(sequence(moveBy(1.5f, { 60, 0 }), moveBy(1.5f, { -60, 0 }))));
        say(1);
    }

    void changeAni2()
    {
        tint({ SecondPicture, Raider, OtherRaider }, dark);
        tint({ ThirdPicture }, { 235, 235, 235 });
        say(2);
    }

    // Shows the battle that is written down in the tutorials' file.
    void showFigth()
    {
        make<PlayerHandler>()->saveGuideIndex("playGuideFight");
        auto replay = make<FightReplay>();
        replay->info = make<Dictionary>();
        Dictionary& info = *replay->info;
        info.set("fightType", make<Integer>(BattleKind::Tutorial));
        info.set("attackName", make<String>(Global::player->getName()));
        info.set("attackLevel", make<Integer>(Global::player->getLevel()));
        info.set("attackBuff", make<Array>());
        // The enemy's name in the data is a text key and is translated here. If it is missing, the
        // name stays empty.
        const std::string* enemy = GuideDriver::data().getText("targetName");
        info.set("defenceName", make<String>(enemy ? Global::translate(*enemy) : ""));
        info.set("defenceLevel", make<Integer>(numberOf("targetLevel")));
        info.set("defenceBuff", make<Array>());
        // Events are stored as fight_0, fight_1 and so on; with a fightEventNum of 3 the last is
        // fight_2. An entry that is missing or not a FightEvent is skipped, and the others keep
        // their order.
        for (int i = 0; i < numberOf("fightEventNum"); ++i)
            if (Ref<FightEvent> event { as<FightEvent>(GuideDriver::data().get("fight_" + std::to_string(i)).get()) })
                replay->events.push_back(event);
        openScreen("FightScene", replay.get());
        // The pictures are dropped once the battle has been opened. The curtain takes their place
        // in this layer, ready for the moment when the battle is over.
        m_root->removeFromParent();
        m_curtain = createNode<Curtain>();
        addChild(m_curtain);
    }

    Ref<Node> m_root;
    // Null until showFigth has run, which onExit relies on.
    Ref<Node> m_curtain;
};

Delegating<GuideIntro> guideIntro("GuideIntro");

} // namespace

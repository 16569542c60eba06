#include "scene/campaign/CheckPointScene.h"

#include "decor/CCActionLight.h"
#include "decor/CCBlockMenu.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "parser/Factories.h"
#include "sample/campaign/CheckPoint.h"
#include "sample/role/Player.h"
#include "scene/NodeTranslator.h"
#include "scene/PromptDialogLayer.h"
#include "scene/campaign/CheckPointFightSetting.h"
#include "scene/campaign/ChestTip.h"
#include "scene/campaign/EnergyLine.h"

using namespace engine;

namespace {

constexpr int titleLabel = 3;
constexpr int rankPicture = 4;
constexpr int progressLabel = 6;
constexpr int descriptionLabel = 50;
constexpr int energyLabel = 201;
constexpr int chestPanel = 130;
constexpr int chests = 3;
constexpr int chestMenu = 1;
constexpr int firstLight = 10;
constexpr int firstThreshold = 20;
constexpr float top = 232; // of the points, from the upper edge

constexpr int battleClosed = 1063;
constexpr int leftForAnotherScreen = 1108;

int starsOf(const Chapter& chapter)
{
    auto mark = static_cast<unsigned>(Global::player->getChapterMark(chapter.getSid()));
    int sum = 0;
    for (int index = 0; index < 16; ++index)
        sum += starOf(mark, index);
    return sum;
}

} // namespace

bool CheckPointScene::init(int chapter)
{
    if (!GameScreen::init())
        return false;
    m_chapter = CheckPointFactory::instance()->create<Chapter>(chapter);
    if (!m_chapter)
        return false;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("checkPointBorder.ccbi", this).root;
    addChild(m_root);
    m_root->getChildByTag<Label>(titleLabel)->setString(Global::translate(m_chapter->getChapterName()));
    m_root->getChildByTag<Label>(descriptionLabel)->setString(Global::translate(m_chapter->getDescription()));
    m_root->getChildByTag<Sprite>(rankPicture)->setSpriteFrame(m_chapter->getStyle());
    m_grid = PointGrid::create([this](int point) { emigrated(point); });
    m_grid->setPosition((getContentSize().width - 4 * PointGrid::pitch) / 2, getContentSize().height - top);
    m_root->addChild(m_grid);
    for (int chest = 0; chest < chests; ++chest) {
        Node* panel = m_root->getChildByTag(chestPanel);
        panel->getChildByPath<MenuItem>({ chestMenu, chest })->setHandler([this, chest](Object*) { clickChest(chest); });
        panel->getChildByTag(firstLight + chest)->runAction(
            repeatForever(sequence(CCActionLight::create(0.5f, 100, 30), CCActionLight::create(0.5f, 30, 100))));
    }
    flush();
    return true;
}

MenuItem::Handler CheckPointScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &CheckPointScene::close } } });
}

void CheckPointScene::close()
{
    if (!std::exchange(m_isClosing, true))
        NodeTranslator::transDown(this, [this](Node*) { removeFromParent(); });
}

void CheckPointScene::flush()
{
    CheckPointInfo& record = *Global::player->getCheckPointInfo();
    std::vector<PointGrid::Point> points;
    for (int sid : m_chapter->getCheckPoint()) {
        const auto* data = CheckPointFactory::instance()->getSample<CheckPoint>(sid);
        if (!data)
            continue;
        const auto* before = CheckPointFactory::instance()->getSample<CheckPoint>(data->getPrevPoint());
        PointGrid::Point point { sid, data->getStyle(), record.getCheckPointStar(data->getChapter(), data->getIndex()) };
        point.isLocked = before && record.getCheckPointStar(before->getChapter(), before->getIndex()) == 0;
        point.isNext = sid == record.getCurrentPoint() && point.stars == 0;
        points.push_back(point);
    }
    m_grid->show(points);
    m_root->getChildByTag<Label>(progressLabel)->setString(Global::translate("scheduleChapter", starsOf(*m_chapter), 3 * static_cast<int>(points.size())));
    showEnergy(*m_root->getChildByTag<Label>(energyLabel));
    flashChestNode();
}

void CheckPointScene::flashChestNode()
{
    Node* panel = m_root->getChildByTag(chestPanel);
    const std::vector<int>& list = m_chapter->getChestArray(); // thresholds and bags
    for (int chest = 0; chest < chests; ++chest) {
        auto entry = static_cast<std::size_t>(2 * chest);
        bool exists = entry + 1 < list.size();
        panel->getChildByPath({ chestMenu, chest })->setVisible(exists);
        if (!exists)
            continue;
        bool isOpened = Global::player->getCheckPointInfo()->getChestMark(m_chapter->getSid(), chest) != 0;
        bool isReady = !isOpened && starsOf(*m_chapter) >= list[entry];
        std::string frame = (isOpened ? "chest_unvisible_" : isReady ? "chest_activity_" : "chest_lock_") + std::to_string(chest) + ".png";
        auto* button = panel->getChildByPath<MenuItemSprite>({ chestMenu, chest });
        button->setNormalImage(Sprite::createWithSpriteFrameName(frame));
        panel->getChildByTag(firstLight + chest)->setVisible(isReady);
        panel->getChildByTag<Label>(firstThreshold + chest)->setString(std::to_string(list[entry]));
    }
}

void CheckPointScene::emigrated(int sid)
{
    const auto* point = CheckPointFactory::instance()->getSample<CheckPoint>(sid);
    if (Global::player->getLevel() < point->getLevelLimit())
        return PromptDialogLayer::tell(Global::translate("checkPointLevelLimit", point->getLevelLimit(), Global::player->getLevel()));
    CheckPointFightSetting::create(sid)->show();
}

void CheckPointScene::clickChest(int chest)
{
    auto entry = static_cast<std::size_t>(2 * chest);
    const std::vector<int>& list = m_chapter->getChestArray();
    bool isOpened = Global::player->getCheckPointInfo()->getChestMark(m_chapter->getSid(), chest) != 0;
    ChestTip tip { Global::translate("check_point_chest_des", list[entry]), list[entry + 1], isOpened, starsOf(*m_chapter) >= list[entry] };
    tip.show([chapter = m_chapter->getSid(), chest] { make<CampaignHandler>()->openChest(chapter, chest); });
}

void CheckPointScene::change(Object*, int code)
{
    if (code == leftForAnotherScreen)
        removeFromParent();
    else if (code == battleClosed || code == LoginHandle::eventLoaded || code == Player::eventChanged)
        flush();
    else if (code == CampaignHandler::eventProgress && !Global::isFighting)
        flashChestNode();
}

void CheckPointScene::changeI(Object*, int code, int seconds)
{
    if (code == Player::eventEnergy)
        showEnergy(*m_root->getChildByTag<Label>(energyLabel), seconds);
}

/*
 * Shows the loading screen, brings the game's files up to date and loads the shared pictures
 * before the login opens. MyDownloadManager reports its findings through change(), which leads to
 * a dialog, to a download or straight to endDownloads(). From there the configuration is read
 * again, large pictures are loaded in the background, and sheets and animations follow in small
 * portions. Download and loading share one progress bar, split by m_downloadShare.
 */
#include "scene/core/LoadResourceScene.h"

#include "animatePacker/AnimatePacker.h"
#include "client/ClientHelpers.h"
#include "decor/TransMaker.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Settings.h"
#include "engine/scene/Director.h"
#include "game/core/Bulletin.h"
#include "game/core/Global.h"
#include "game/core/MyDownloadManager.h"
#include "game/core/Openable.h"
#include "scene/core/UpdateDemand.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* ownSheet = "loadingResource.plist";
constexpr int tipTag = 101;
constexpr double megabyte = 1'000'000;

// Each has a sheet of the same name in the list below, which is added only after all these
// pictures have been loaded.
constexpr const char* largePictures[]
    = { "prop_icon2.png", "buff_icon.png", "port_scene.png", "island_building.png", "world_scene_island.png", "airplane.png" };

// Sprite sheets and frame animations that the whole game uses, in the order of loading. An animation's file names the
// sheets that it needs.
constexpr const char* resources[] = { "scale9_pic.plist", "sunshine_effect.plist", "ship_smoke_and_remains_in_battle.plist",
    "island_in_battle.plist", "WeatherEffect.plist", "common.plist", "common2.plist", "Cloud.plist", "UIResource/public/Bird.plist",
    "UIResource/public/color_bird_on.xml", "UIResource/public/color_bird_under.xml", "UIResource/public/white_bird_before.xml",
    "UIResource/public/white_bird_after.xml", "UIResource/public/disk.xml", "UIResource/public/disk.plist", "airplane.plist",
    "UIResource/public/Island_action.plist", "UIResource/public/lighthouse.xml", "UIResource/public/seawaterA.xml",
    "UIResource/public/seawaterB.xml", "UIResource/public/seawaterC.xml", "UIResource/public/seawaterD.xml",
    "UIResource/public/seawaterD2.xml", "UIResource/public/seawaterD3.xml", "UIResource/public/seawaterE.xml",
    "UIResource/public/hq_tip.xml", "UIResource/public/Activity_Go.xml", "UIResource/public/rwani.xml", "port_building.plist",
    "warShip.plist", "mainUI.plist", "ship_icon.plist", "technology_icon.plist", "prop_icon.plist", "prop_icon2.plist", "buff_icon.plist",
    "port_scene.plist", "island_scene.plist", "port_group.plist", "island_group.plist", "Equipment3.plist", "island_building.plist",
    "world_scene_island.plist", "fight_scene_transition.plist", "01hd_images.plist", "area_flag1.plist", "officer_image.plist",
    "officer_image1.plist", "fleetSetting.plist", "officer_resource.plist", "officer_backGround_image.plist", "prosperous.plist",
    "playerHead.plist", "allianceBanner.plist", "escortMaterialResource.plist", "half_style.plist", "guide_recource.plist",
    "UIResource/public/round_effect.xml", "holiday_gifts_icon.plist", "horn_effects.plist", "UIResource/public/horn_effects.xml",
    "awake_ani.plist", "UIResource/public/awake_ani.xml", "ships.plist", "props.plist", "skills.plist", "services.plist", "places.plist",
    "heads.plist", "harbour.plist", "equipment.plist", "workshop.plist", "campaign.plist", "officers.plist", "officer_portraits.plist",
    "ranks.plist", "spies.plist", "events.plist" };

// Only the exact tall design size counts; any other window gets the usual picture.
bool isTallWindow() { return Director::instance().getVisibleSize() == Size { 640, 1136 }; }

// The anchor in the lower left corner lets the picture fill the screen from the origin without
// being positioned.
Ref<Sprite> fullPicture(const char* tall, const char* usual)
{
    auto picture = Sprite::create(isTallWindow() ? tall : usual);
    picture->setAnchorPoint(0, 0);
    return picture;
}

// Chooses by the ending: .xml is an animation, anything else is taken for a sprite sheet.
void loadResource(std::string_view name)
{
    if (name.ends_with(".xml"))
        Singleton<AnimatePacker>::getInstance()->loadAnimations(std::string(name));
    else
        SpriteFrameCache::instance().addSheet(std::string(name));
}

// The ship on the progress bar rolls to and fro, so that the player sees that the game is working however long the
// start takes.
Ref<Action> rolling() { return repeatForever(sequence(rotateTo(0.9f, 4), rotateTo(0.9f, -4))); }

} // namespace

std::span<const char* const> LoadResourceScene::sharedResources() { return resources; }

Ref<Scene> LoadResourceScene::scene() { return Scene::createWith(create()); }

// Sheet and picture lie in caches that outlive the scene, so they have to be removed explicitly.
LoadResourceScene::~LoadResourceScene()
{
    SpriteFrameCache::instance().removeSheet(ownSheet);
    TextureCache::instance().remove("loadingResource.png");
}

bool LoadResourceScene::init()
{
    Texture::setDefaultFormat(PixelFormat::Rgba8888);
    SpriteFrameCache::instance().addSheet(ownSheet);
    Bulletin::request();
    if (!Layer::init())
        return false;
    // In other languages the screen is built at once. In simplified Chinese the notice stands for
    // 1.5 seconds first, and until then neither bar nor status text exists.
    if (Settings::instance().getText(TransMaker::languageKey) != Global::CN_S) {
        init1();
        return true;
    }
    runLog();
    runAction(sequence(delay(1.5f), call(this, &LoadResourceScene::init1)));
    return true;
}

// Shows the notice with which the game begins in simplified Chinese.
void LoadResourceScene::runLog() { addChild(fullPicture("HG_tip_1136.png", "HG_tip_960.png"), 0, tipTag); }

void LoadResourceScene::init1()
{
    // Finds nothing to remove if no notice was shown.
    removeChildByTag(tipTag);
    float width = getContentSize().width;
    addChild(fullPicture("Default_1136.jpg", "Default_960.jpg"));

    // Centres a node: with its anchor at the left edge, a node 500 wide on a screen of 640 starts
    // at 70.
    auto place = [this, width](const Ref<Node>& node, float y) {
        node->setAnchorPoint(0, 0);
        node->setPosition(TransMaker::transPoint((width - node->getContentSize().width) / 2, y, 2));
        addChild(node);
    };
    place(Sprite::createWithSpriteFrameName("loading_back_border.png"), 130);
    m_bar = ProgressBar::createWithSpriteFrameName("loading_process_bar.png");
    place(m_bar, 143);
    m_mark = Sprite::createWithSpriteFrameName("loading_mark.png");
    m_mark->setAnchorPoint(0.3f, 0.3f);
    // The bar's anchor is its lower left corner, so the ship starts at the bar's left end, a
    // little above its lower edge.
    m_mark->setPosition(m_bar->getPosition() + Point { 0, 10 });
    m_mark->runAction(rolling());
    addChild(m_mark);

    m_status = Label::create(Global::translate("check_for_update", 0), Global::globalDefaultFont, 28, { 540, 0 });
    // Anchored at its upper edge, so a text that wraps grows downwards, away from the bar.
    m_status->setAnchorPoint(0.5f, 1);
    m_status->setPosition(TransMaker::transPoint(width / 2, 110, 2));
    addChild(m_status);
}

void LoadResourceScene::onEnterTransitionDidFinish()
{
    Layer::onEnterTransitionDidFinish();
    // Longer than the 1.5 seconds of the notice, so that bar and status text exist when the first
    // answer comes.
    scheduleOnce(&LoadResourceScene::beginGetDownloadInfo, 2);
}

void LoadResourceScene::beginGetDownloadInfo(float) { MyDownloadManager::sharedDownloadManager()->myGetTheDownloadInfoFromServer(); }

void LoadResourceScene::change(Object*, int code)
{
    switch (code) {
    // Comes from continueDownloading() too, once the player has agreed; from then on the bar
    // follows the download.
    case MyDownloadManager::Downloading:
        schedule(&LoadResourceScene::flushDownloadProcess, 0.05f);
        break;
    case MyDownloadManager::NothingToDo:
        // Nothing is downloaded, so loading gets the whole bar; after a finished download it gets
        // just the rest.
        m_downloadShare = 0;
        [[fallthrough]];
    case MyDownloadManager::Finished:
        endDownloads();
        break;
    case MyDownloadManager::ClientOutdated:
        showClientUpdatePopView();
        break;
    case MyDownloadManager::AskToDownload:
    case MyDownloadManager::AskToDownloadAll:
        // The player can decline only for AskToDownload; for AskToDownloadAll the dialog has a
        // single button.
        showDownloadConfirmView(code == MyDownloadManager::AskToDownload);
        break;
    default:
        break;
    }
}

// Takes a share from 0 to 1 and moves bar and ship together.
void LoadResourceScene::showProgress(float share)
{
    m_bar->setPercentage(share * 100);
    // width of the mark that lies right of its position: it has to stay inside the bar
    const float ahead = m_mark->getContentSize().width * (1 - m_mark->getAnchorPoint().x);
    const float way = m_bar->getContentSize().width;
    // With a bar 500 wide and a ship 40 wide, anchored at 0.3, 28 lie ahead of its position. Half
    // way it stands at 250, but at the end it stops at 472.
    m_mark->setPositionX(m_bar->getPositionX() + std::min(way * share, way - ahead));
}

void LoadResourceScene::flushDownloadProcess(float)
{
    auto* downloads = MyDownloadManager::sharedDownloadManager();
    double total = downloads->getTotalBytes();
    // The download fills only its part of the bar. If that part is 0.5, 30 of 40 MB give 0.5 * 30
    // / 40 = 0.375. While the total is still 0, the share is 0, which avoids a division by zero.
    double share = total > 0 ? m_downloadShare * downloads->getDownloadedBytes() / total : 0;
    m_status->setString(Global::translate("updating_resource")
        + formatText("(%.1fMB/%.1fMB)...%.0f%%", downloads->getDownloadedBytes() / megabyte, total / megabyte, share * 100));
    showProgress(static_cast<float>(share));
}

void LoadResourceScene::endDownloads()
{
    // Has to stop first, or the download's progress would go on overwriting that of the loading.
    unschedule(&LoadResourceScene::flushDownloadProcess);
    // Reads the configuration, texts and data again, since some may have been downloaded just now.
    Global::parseContext(false);
    Global::parseContextOnce(false);
    beginLoadResource();
}

void LoadResourceScene::beginLoadResource()
{
    // Set before the first request, so that every answer is compared with the full number.
    m_requested = static_cast<int>(std::size(largePictures));
    for (const char* picture : largePictures)
        TextureCache::instance().addInBackground(picture, { this, &LoadResourceScene::flushLoadProcess });
}

// Runs once for each large picture, in whatever order they arrive. The last one starts the work on
// sheets and animations.
void LoadResourceScene::flushLoadProcess(Texture*)
{
    ++m_loaded;
    showLoaded();
    if (m_loaded == m_requested)
        schedule(&LoadResourceScene::openLoginScene, 0.02f);
}

void LoadResourceScene::showLoaded()
{
    const float all = static_cast<float>(m_requested) + static_cast<float>(std::size(resources));
    const float loaded = static_cast<float>(m_loaded) + static_cast<float>(m_nextResource);
    // Begins where the download ended: if its part is 0.5 and half of the items are loaded, the
    // share is 0.5 + 0.5 * 0.5 = 0.75. Pictures, sheets and animations count alike, whatever their
    // size.
    const float share = m_downloadShare + (1 - m_downloadShare) * loaded / all;
    m_status->setString(Global::translate("loading_scene_tip", static_cast<int>(share * 100)));
    showProgress(share);
}

// Loads some sheets and animations in each frame, so that the screen keeps moving.
void LoadResourceScene::openLoginScene(float)
{
    // In milliseconds. The time is checked before an item, not during it: with items of 60 ms,
    // three begin at 0, 60 and 120, and the call ends after 180.
    constexpr std::int64_t longestWork = 150;
    for (std::int64_t begin = client::elapsedMillis(); client::elapsedMillis() - begin < longestWork;) {
        loadResource(resources[m_nextResource]);
        // Returning here keeps the index inside the list, and showLogin() stops the schedule, so
        // no further call can read past the end.
        if (++m_nextResource == std::size(resources))
            return showLogin();
    }
    showLoaded();
}

void LoadResourceScene::showLogin()
{
    unschedule(&LoadResourceScene::openLoginScene);
    AnimationLayer::instance();
    openScreen("RealLoginScene");
}

void LoadResourceScene::showClientUpdatePopView()
{
    // The update information, the addresses or the entry for this platform may be missing; without
    // the first two, UpdateDemand gets an empty address.
    const Dictionary* info = MyDownloadManager::sharedDownloadManager()->getClientUpdateInfo();
    auto* addresses = info ? info->get<Dictionary>("update_address") : nullptr;
    std::string address = addresses ? addresses->text(Global::productPlatformId) : "";
    UpdateDemand::show(address);
}

void LoadResourceScene::showDownloadConfirmView(bool withCancel)
{
    // The dialog names the size in megabytes of a million bytes, as flushDownloadProcess() does.
    double total = MyDownloadManager::sharedDownloadManager()->getTotalBytes() / megabyte;
    auto dialog = PromptDialogLayer::create({}, Global::translate("update_confirm_tip", total),
        { Global::translate("continue_update"), { this, &LoadResourceScene::continueDownloading }, nullptr },
        { Global::translate("cancel_update"), { this, &LoadResourceScene::cancelDownloading }, nullptr });
    if (!withCancel)
        dialog->showSingleButton();
    dialog->setSingleClickable(false);
    dialog->show();
}

void LoadResourceScene::continueDownloading()
{
    MyDownloadManager::sharedDownloadManager()->startDownLoadingFileUsingNewThread();
    // Sends this scene the same event as the manager would; change() then starts the regular
    // update of the bar.
    Global::globalListenerList->changeOnMainThread(this, MyDownloadManager::Downloading);
}

// Goes on with the files that are there. Without a download, loading fills the bar from 0.
void LoadResourceScene::cancelDownloading()
{
    m_downloadShare = 0;
    endDownloads();
}

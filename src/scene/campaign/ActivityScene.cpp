#include "animatePacker/AnimatePacker.h"
#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "decor/CCActionLight.h"
#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/campaign/CampaignHandler.h"
#include "game/campaign/FightMode.h"
#include "game/channel/GreatChannelManager.h"
#include "game/core/AudioManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentPort.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartPort.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "kit/str_kit.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "scene/PagedScreen.h"
#include "scene/campaign/ModeInfo.h"
#include "ui/BobbingMark.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <map>
#include <optional>

using namespace engine;

namespace {

// Nodes of activityInfoNode.ccbi
constexpr int iconSprite = 1;
constexpr int titleLabel = 2;
constexpr int statusLabel = 3;
constexpr int buttonMenu = 4;
constexpr int infoItem = 1;
constexpr int enterItem = 2;
constexpr int awardMark = 5;
constexpr int workMark = 123;
constexpr int frameTag = 10000;

constexpr int modesAudio = 101;

const Player& player() { return *Global::player; }
int now() { return client::currentRectifiedTimeSeconds(); }

bool hasChallengeAward() { return !player().getIsGetChallengeAward() && player().getChallengeRankYesterday() != 0; }

bool hasKingAward()
{
    const KingOfServerDataStruct* king = player().getKingOfServerData();
    const std::vector<int>& steps = KingOfServerDataStruct::processPointArray;
    for (std::size_t step = 0; king && step < steps.size(); ++step)
        if (!(king->getAwardState() >> (step + 1) & 1) && king->getAwardProcess() >= steps[step])
            return true;
    return false;
}

bool hasRuinsChest()
{
    return std::ranges::any_of(RuinsChapter::ruinsChapterList,
        [](int chapter) { return player().getRuinsPointInfo()->getChestMark(chapter) == RuinsPointInfo::Ready; });
}

bool hasEscortAward() { return ChargeDartDataManager::instance().getCurrentState() == ChargeDartDataManager::Arrived; }

bool hasChannelAward() { return GreatChannelManager::instance().isAnythingWaiting(); }

bool hasTournamentAward() { return CrossServerTournament::instance().isRewardWaiting(); }

bool never() { return false; }

template <const FightMode& mode> int levelOf() { return mode.level; }
int always() { return 0; }

// The time until the ruins begin anew
std::string ruinsTime()
{
    int left = player().getRuinsPointInfo()->getRuinsCityFlushTime() - now();
    return left > 0 ? Global::translate("remaining_time", str_kit::getTimeString(left)) : "";
}

std::string tournamentPhase()
{
    CrossServerTournament::Phase phase = CrossServerTournament::instance().getPhase();
    return phase.until ? phase.text + str_kit::getTimeString(phase.until - now()) : phase.text;
}

constexpr const char* ladderScreen = "ServerWarPer";
const CrossServerChallenge& ladder() { return CrossServerChallenge::instance(); }
int ladderLevel() { return CrossServerChallenge::challengeLevelLimit; }

int tournamentLevel() { return CrossServerTournament::instance().getLowestLevel(); }

// The modes in the order of the list, each with the tests for work and rewards that wait there
const struct Mode {
    const char* title;
    const char* icon;
    const char* screen;
    int (*level)();
    bool (*hasWork)();
    bool (*hasAward)();
    const char* locked; // a text key: tells at which level the mode opens
    const char* infoTitle;
    const char* info; // prefix of the text keys that explain the mode
    std::string (*status)() = nullptr; // what the row tells while the mode is open to the player
    int (*infoLevel)() = nullptr; // the level that the mode's explanation names
    bool (*isListed)() = nullptr; // whether the mode is in the list now; null: always
} modes[] = {
    { "challenge_scene_title", "arena_icon.png", "ChallengeScene", levelOf<FightMode::arena>, FightMode::arena.hasWork, hasChallengeAward,
        "activity_scene_challenge_level_limit", "challenge_scene_title", "arena_tip" },
    { "king_of_server", "kingOfServerIcon.png", "KingOfServerChallengeScene", levelOf<FightMode::king>, FightMode::king.hasWork,
        hasKingAward, "activity_scene_escort_level_limit", "king_of_server", "kingOfserver_tip" },
    { "equipmentChapter_title", "equipmentChapter.png", "EquipmentChapterScene", levelOf<FightMode::equipment>,
        FightMode::equipment.hasWork, never, "activity_scene_eqChallenge_level_limit", "equipmentChapter_title", "equipment_chapter_tip" },
    { "escortMaterial_title", "escort_icon.png", "EscortMaterialScene", [] { return ChargeDartRules::chargeDartLvLimit; },
        FightMode::escort.hasWork, hasEscortAward, "activity_scene_escort_level_limit", "escort_resource_title", "escort_tip" },
    { "World_boss_title", "world_boss_icon.png", "WorldBossTip", always, never, never, "", "World_boss_title", "World_boss_tip" },
    { "ruinsCity", "ruinsCity.png", "RuinsCityScene", levelOf<FightMode::ruins>, FightMode::ruins.hasWork, hasRuinsChest,
        "activity_scene_challenge_level_limit2", "ruinsCity", "ruinsCity_info_", ruinsTime },
    { "ladder_math", "ServerWarIcon.png", ladderScreen, ladderLevel, [] { return ladder().isFightLeft(); }, never,
        "activity_scene_challenge_level_limit2", "ServerWar_title", "ServerWar_tip", nullptr, ladderLevel,
        [] { return ladder().getCrossServerChallengeIsEnable(); } },
    { "crossServerWar_title", "tournament_icon.png", "CrossServerWarScene", always, FightMode::tournament.hasWork, hasTournamentAward, "",
        "crossServerWar_title", "CrossServerWar_tip", tournamentPhase, tournamentLevel,
        [] { return CrossServerTournament::instance().isRunning(); } },
    { "greatChannel_title", "great_channel_icon.png", "GreatChannelScene", [] { return GreatChannelRules::greatChannelLvLimit; },
        FightMode::greatChannel.hasWork, hasChannelAward, "activity_scene_great_level_limit", "grate_channel_title1", "grate_channel_tip" },
};

// Whether the player can do something in this mode; never if the program has no screen for it.
bool hasWork(const Mode& mode) { return ClassLoader::findClass(mode.screen) && mode.hasWork(); }
bool isListed(const Mode& mode) { return !mode.isListed || mode.isListed(); }
bool isOpen(const Mode& mode) { return player().getLevel() >= mode.level(); }

void showStatus(Label& label, const Mode& mode)
{
    constexpr float room = 264; // points between the status's left edge and the "?" behind it
    label.setString(mode.status());
    fit(label, room);
}

// The list of modes in which the player can fight besides the campaign
class ActivityScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    // `row` is an Integer, the place in `modes` of the row to point at, from 1; or null.
    void open(Object* row) override
    {
        if (auto* wanted = as<Integer>(row))
            m_pointedAt = static_cast<std::size_t>(wanted->value) - 1;
        if (!init())
            return;
        const bool wereSeen = std::exchange(FightMode::areSeen, true);
        showWhatWaits(wereSeen);
        slideIn();
        CampaignHandler::checkRuinsPeriod();
    }
    bool init() override
    {
        if (!PagedScreen::init("activity_scene_title"))
            return false;
        m_list = addList(rows(), this);
        AudioManager::instance()->playBuildingAudio(modesAudio);
        return true;
    }
    void onEnter() override
    {
        PagedScreen::onEnter();
        schedule(&ActivityScene::tick, 1);
    }
    void change(Object*, int code) override
    {
        if (code == MainRequests::eventWorld)
            close();
        if (code == CrossServerChallenge::eventLoaded)
            enterLadder();
        if (code == CampaignHandler::eventModes || code == CampaignHandler::eventRuinsPeriod || code == LoginHandle::eventPlayerReplaced
            || code == ChargeDartPort::eventState || code == CrossServerTournamentPort::eventBriefInfo
            || code == CrossServerTournamentPort::eventReplaced || code == CrossServerChallenge::eventReplaced
            || code == CrossServerChallenge::eventInfo)
            rebuild();
    }
    // The server has let the player into the ladder, or refused him.
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            tellFailure(event);
        else if (!isLeft(*this))
            openScreen(ladderScreen);
    }

    Ref<Node> createInfoNode(Object* item) override
    {
        auto index = static_cast<std::size_t>(as<Integer>(item)->value);
        const Mode& mode = modes[index];
        Ref<Node> row = LayoutReader::read("activityInfoNode.ccbi").root;
        row->setUserObject(Ref<Object>(item));
        row->getChildByTag<Sprite>(iconSprite)->setSpriteFrame(mode.icon);
        setLabel(*row, titleLabel, Global::translate(mode.title));
        row->getChildByPath<MenuItem>({ buttonMenu, infoItem })->setHandler([&mode](Object*) {
            ModeInfo::show(mode.infoTitle, mode.info, mode.infoLevel ? std::optional(mode.infoLevel()) : std::nullopt);
        });
        const bool canEnter = isOpen(mode);
        auto* button = row->getChildByPath<MenuItemSprite>({ buttonMenu, enterItem });
        button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_91.png"));
        button->setEnabled(canEnter);
        button->setHandler([this, &mode, index](Object*) {
            if (m_pointedAt == index) {
                m_pointedAt.reset();
                rebuild();
            }
            if (mode.screen == ladderScreen)
                openLadder();
            else
                openScreen(mode.screen);
        });
        auto* status = row->getChildByTag<Label>(statusLabel);
        status->setString(canEnter ? "" : Global::translate(mode.locked, mode.level()));
        if (canEnter && !mode.status)
            row->getChildByTag(titleLabel)->setPositionY(row->getContentSize().height / 2); // the title stands alone in this row
        status->setColor(canEnter ? Color3 { 200, 222, 235 } : Global::globalRed);
        if (canEnter && hasWork(mode))
            addActivityEffects(*row, button->getPosition());
        row->getChildByTag(awardMark)->setVisible(canEnter && mode.hasAward());
        bobMark(row->getChildByTag(awardMark));
        if (m_pointedAt == index)
            highlightTips(*row);
        if (canEnter && mode.status) {
            showStatus(*status, mode);
            m_statusLabels[index] = status;
        }
        return row;
    }

private:
    // Scrolls to the row that the player is led to, or else to the first one with a reward. If there is neither, and
    // the player has seen the list before, scrolls to the tournament: the mark that brought him here is about it.
    void showWhatWaits(bool wereSeen) const
    {
        auto hasAward = [](const Mode& mode) { return isListed(mode) && isOpen(mode) && mode.hasAward(); };
        const bool isRewarded = std::ranges::any_of(modes, hasAward);
        scrollToFirst(*m_list, [&](Node& row) {
            const auto index = static_cast<std::size_t>(row.getUserObject<Integer>()->value);
            const Mode& mode = modes[index];
            if (m_pointedAt)
                return m_pointedAt == index;
            return isRewarded ? hasAward(mode) : wereSeen && mode.status == tournamentPhase && mode.hasWork();
        });
    }
    // The ladder's opponents have to be known before the player enters.
    void openLadder()
    {
        if (ladder().getTheChallengerAIArray().empty())
            make<CrossServerChallengeHandler>()->getChallengeData();
        else
            enterLadder();
    }
    void enterLadder() { access(ServerPort::ladder, command(LadderRequest::Enter)); }
    static ListItems rows()
    {
        ListItems all;
        for (std::size_t i = 0; i < std::size(modes); ++i)
            if (isListed(modes[i]))
                all.push_back(make<Integer>(static_cast<int>(i)));
        return all;
    }
    void rebuild()
    {
        m_work = work();
        m_statusLabels.clear();
        m_list->reset(rows(), this);
    }
    static std::vector<bool> work()
    {
        std::vector<bool> all;
        for (const Mode& mode : modes)
            all.insert(all.end(), { hasWork(mode), mode.hasAward(), isListed(mode), isOpen(mode) });
        return all;
    }
    // Puts light around the button of a mode in which the player can do something.
    static void addActivityEffects(Node& row, Point place)
    {
        auto light = Sprite::createWithSpriteFrameName("Activity_Go_01.png");
        light->setPosition(place);
        light->setScale(0.85f, 0.8f); // the light is drawn for larger buttons
        if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate("Activity_Go"))
            light->runAction(repeatForever(frames));
        row.addChild(light, 1, workMark);
    }
    static void highlightTips(Node& row)
    {
        auto frame = NineSlice::createWithSpriteFrameName("guide_click_border.png");
        Size size = row.getContentSize();
        frame->setContentSize(size);
        frame->setPosition(size.width / 2, size.height / 2);
        frame->runAction(repeatForever(sequence(CCActionLight::create(1, 100, 40), CCActionLight::create(1, 40, 100))));
        row.addChild(frame, 100, frameTag);
    }
    // Keeps rows and waiting times up to date while the list is open.
    void tick()
    {
        if (m_work != work())
            rebuild();
        for (const auto& [index, label] : m_statusLabels)
            showStatus(*label, modes[index]);
        if (player().getLevel() >= FightMode::ruins.level)
            CampaignHandler::watchRuinsPeriod();
    }

    Ref<BuildScrollView> m_list;
    std::map<std::size_t, Ref<Label>> m_statusLabels; // by the mode's index
    std::vector<bool> m_work = work(); // for each mode: whether it has work and a reward, is listed, and is open
    std::optional<std::size_t> m_pointedAt; // index in `modes` of what the player is led to
};

Delegating<ActivityScene> activityScene("ActivityScene");

} // namespace

// The parts of Player that draw his portrait, and tell where something waits for him

#include "client/ClientHelpers.h"
#include "common/AllianceLimits.h"
#include "common/ItemSid.h"
#include "common/OfficerRules.h"
#include "common/OpeningLevels.h"
#include "engine/draw/Sprite.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/channel/GreatChannelManager.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/officer/OfficerSystem.h"
#include "game/spy/spySystem.h"
#include "sample/Factories.h"
#include "sample/campaign/Challenge.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/officer/OfficerBox.h"
#include "sample/role/Bubble.h"
#include "sample/role/Frame.h"
#include "sample/role/HeadIcon.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int frameTag = 1;
constexpr int headTag = 2;
// The frame's order is higher than the head's, so the frame is drawn over the picture although it
// is added first.
constexpr int frameOrder = 33;
constexpr int headOrder = 2;
// The scale is relative to this width: a node 50 wide shows the background and the head at 0.5.
constexpr float pictureWidth = 100;
// Passed as the head's sid, it makes createRoleHeadNode() stop after the frame.
constexpr int frameOnly = -1;

// An unknown sid falls back to the type's usual template. That may be absent too, so the callers
// still check for null.
template <class T> T* templateOr(SampleFactory* factory, int sid)
{
    T* found = factory->getSample<T>(sid);
    return found ? found : factory->getSample<T>(T::usual);
}

Ref<Sprite> picture(const std::string& frame, Size size, float scale)
{
    auto sprite = Sprite::createWithSpriteFrameName(frame);
    sprite->setPosition(0, -size.height / 2);
    sprite->setScale(scale);
    return sprite;
}

} // namespace

Ref<Node> Player::createRoleHeadNode(int headSid, int frameSid, Size size)
{
    auto node = Node::create();
    node->setAnchorPoint(0.5f, 0);
    node->setContentSize(size);
    if (auto* frame = templateOr<Frame>(FrameFactory::instance(), frameSid)) {
        auto sprite = picture(frame->getStyle(), size, 1);
        // Stretches the frame to 2 more than the node's width: for a node of 100 and a sprite of
        // 204, the scale is 102 / 204 = 0.5. A width of 0 would divide by zero, so such a sprite
        // keeps its scale of 1.
        if (float width = sprite->getContentSize().width)
            sprite->setScale((size.width + 2) / width);
        node->addChild(sprite, frameOrder, frameTag);
    }
    if (headSid == frameOnly)
        return node;
    float scale = size.width / pictureWidth;
    node->addChild(picture("player_head_bg.png", size, scale));
    if (auto* head = templateOr<HeadIcon>(HeadIconFactory::instance(), headSid))
        node->addChild(picture(head->getIcon(), size, scale), headOrder, headTag);
    return node;
}

// Whether the player can claim a reward of the arena, of the king of the seas or of the ruins
static bool hasRewards(const Player& player)
{
    const KingOfServerDataStruct& king = *player.getKingOfServerData();
    const std::vector<int>& points = KingOfServerDataStruct::processPointArray;
    // Bit i + 1 of the award state tells that reward i is claimed; bit 0 isn't looked at. With a
    // state of 2, reward 0 is taken, and reward 1 counts as soon as the progress reaches
    // points[1].
    for (std::size_t i = 0; i < points.size(); ++i)
        if ((static_cast<unsigned>(king.getAwardState()) >> (i + 1) & 1) == 0 && king.getAwardProcess() >= points[i])
            return true;
    // A rank of 0 or less for yesterday means there is no arena award to claim.
    return (!player.getIsGetChallengeAward() && player.getChallengeRankYesterday() > 0)
        || std::ranges::any_of(RuinsChapter::ruinsChapterList,
            [&player](int chapter) { return player.getRuinsPointInfo()->getChestMark(chapter) == RuinsPointInfo::Ready; });
}

static bool hasEscortArrived() { return ChargeDartDataManager::instance().getCurrentState() == ChargeDartDataManager::Arrived; }

// Whether the alliance has beaten any stage, which gives each member a chest.
static bool hasBeaten(const Alliance::Challenges& challenges)
{
    // A progress of 0 is what counts as beaten here, and an empty list has no such stage.
    return std::ranges::find(challenges, 0, &Challenge::getProgress) != challenges.end();
}

static bool hasAllianceNews(Alliance& alliance, int code, const Alliance::Challenges* challenges)
{
    // A list from the caller is judged alone; without one, both the normal and the advanced
    // challenges of the alliance are searched.
    bool hasChest
        = challenges ? hasBeaten(*challenges) : hasBeaten(alliance.getChallengeArray()) || hasBeaten(alliance.getAdvanceChallengeArray());
    bool canDonate = alliance.getLevel() >= OpeningLevels::allianceForWars && AllianceWar::instance().isDonationWaiting();
    switch (code) {
    case Alliance::eventChallenges:
        return hasChest;
    case Alliance::eventPaychecks:
        return alliance.getPaychecksManager().isWaiting();
    case AllianceWar::eventDonated:
        return canDonate;
    }
    return (hasChest || canDonate) && !alliance.getPaychecksManager().isWaiting(); // waiting red envelopes show their own mark instead
}

static bool isShelfFree(const Player& player, int sid)
{
    OfficerSystem& officers = OfficerSystem::instance();
    const BookShelfInfo* shelf = officers.getBookShelfInfo(sid);
    // The shelf is free from the very second its reading ends. A shelf that the officers' system
    // doesn't know is never free.
    return shelf && shelf->getEndTime() <= client::currentTimeSeconds() && player.getLevel() >= shelf->getLimiteLevel()
        && officers.getCurExpInPool() < OfficerSystem::theExpLimit(); // a full pool would lose the merits of another reading
}

static bool isFreeBoxLeft()
{
    constexpr int freeBox = 1;
    auto* box = OfficerBoxFactory::instance()->getSample<OfficerBox>(freeBox);
    // The limit must exceed the number kept for this box; when the two are equal, no free box is
    // left.
    return box && box->getTimeLimit() > OfficerSystem::instance().getTimeofTheOfficerBoxSidsAndTimeArray(freeBox);
}

// Whether something waits in the officers' house. The code tells behind which door, or on which shelf.
static bool hasOfficerNews(const Player& player, int code)
{
    const OfficerSystem& officers = OfficerSystem::instance();
    // Recruiting starts at level 11. This holds back the warrants and the free box, but not the
    // shelves, awakening, equipment or formations.
    const bool mayRecruit = player.getLevel() > 10;
    // These checks are lambdas so that only those the code asks for are run.
    auto holds = [&](int item) { return mayRecruit && player.getPropNum(item) > 0; };
    auto isAnyShelfFree = [&] { return isShelfFree(player, 101) || isShelfFree(player, 102) || isShelfFree(player, 103); };
    // Once the awakening scene has been marked as opened, its bubble stays away even if officers
    // can still awake. The equipment check below works the same way.
    auto canAwake = [&] { return !OfficerSystem::isOpenedOfficerAwakeScene && !officers.getTheOfficerArrayCanAwake().empty(); };
    auto canEquip = [&] { return !OfficerSystem::isOpenedOfficerEquipmentScene && officers.getIsHaveOfficerCanEquip(); };
    auto canHire = [&] {
        const auto letters = officers.getTheOfficerChipsArray(); // chips that are enough for an officer come first
        // A full house hides the news however many chips there are. The test for an empty list
        // must come before front().
        return officers.getTheOfficersArray().size() < OfficerRules::mostOfficers && !letters.empty()
            && letters.front()->getChipsNumber() >= letters.front()->getChipsNumberNeededToGetOfficer();
    };
    static constexpr int searches[] = { OfficerBubble::Search, OfficerBubble::HighSearch, OfficerBubble::TenSearches };
    auto canActivate = [&] { return officers.getOfficerFormationState() == OfficerFormation::CanActivate; };
    switch (code) {
    case OfficerBubble::Library:
        return isAnyShelfFree();
    case OfficerBubble::Search:
        return holds(ItemSid::recruitingWarrant);
    case OfficerBubble::Awakening:
        return canAwake();
    case OfficerBubble::SuperChips:
        return canEquip();
    case OfficerBubble::Formations:
        return canActivate();
    case OfficerBubble::AnySearch:
        // Calls this function again for each of the three searches. None of them is AnySearch, so
        // it goes no deeper than one level.
        return std::ranges::any_of(searches, [&player](int search) { return hasOfficerNews(player, search); });
    case OfficerBubble::HighSearch:
        return holds(ItemSid::sealedWarrant);
    case OfficerBubble::FreeBox:
        return mayRecruit && isFreeBoxLeft();
    case OfficerBubble::TenSearches:
        // The ten searches also show a bubble without any bundle, as long as
        // getIsFirstGetAdvanceSearch() holds.
        return holds(ItemSid::bundleOfWarrants) || (mayRecruit && officers.getIsFirstGetAdvanceSearch());
    case OfficerBubble::ReadyToJoin:
        return canHire();
    // These codes are the sids of the shelves, so they are passed on as they are.
    case 101:
    case 102:
    case 103:
        return isShelfFree(player, code);
    default:
        // Any other code asks for the house as a whole, which leaves out the searches, the free
        // box and officers ready to join.
        return isAnyShelfFree() || canAwake() || canEquip() || canActivate();
    }
}

// The area picks the system to ask, and the code narrows the question within it. The challenges
// matter only to the alliance's area and may be null. An unknown area shows nothing.
bool Player::isShowBubble(int area, int code, const std::vector<Ref<Challenge>>* challenges) const
{
    switch (area) {
    case Bubble::alliance:
        // This bubble has its own flag and its own alliance level, and never gets to
        // hasAllianceNews().
        if (code == NewAllianceWarManager::eventBubble)
            return m_newAllianceWar_BubbleShow && Alliance::own() && Alliance::own()->getLevel() >= AllianceLimits::hegemonyLevel;
        return Alliance::own() && hasAllianceNews(*Alliance::own(), code, challenges);
    case Bubble::officers:
        return hasOfficerNews(*this, code);
    case Bubble::rewards:
        // The escort can be asked for alone; every other code gets the sum of all rewards, the
        // escort's among them.
        if (code == Bubble::escortReward)
            return hasEscortArrived();
        return hasRewards(*this) || hasEscortArrived() || GreatChannelManager::instance().isAnythingWaiting()
            || CrossServerTournament::instance().isRewardWaiting();
    case Bubble::spies:
        return spySystem::instance().hasMark();
    }
    return false;
}

// Reads roles, portraits and titles, and the rules in the element "roleFactory".

#include "sample/role/RoleFactory.h"

#include "classLoad/ClassLoader.h"
#include "game/alliance/AllianceRules.h"
#include "game/alliancewar/AllianceWarRules.h"
#include "game/building/BuildingRules.h"
#include "game/channel/GreatChannelRules.h"
#include "game/crossserver/CrossServerRules.h"
#include "game/escort/ChargeDartRules.h"
#include "game/mail/MailRules.h"
#include "game/settings/SettingsRules.h"
#include "game/shop/ShopRules.h"
#include "game/social/SocialRules.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Ship.h"
#include "sample/role/Frame.h"
#include "sample/role/HeadIcon.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "sample/role/TittleInfo.h"

#include <cstdlib>

namespace {

// Exists for its constructor alone, which runs during static initialisation and passes on the
// element name that RoleFactory answers to. Nothing else in the code refers to the object.
Delegating<RoleFactory> _RoleFactory(RoleFactory::CLASS_NAME);

// Each step has five numbers in the order kind, number, points, amount, gems. Changing the order
// in the data or in the binding below would mix up prices and rewards without any error.
void readDonations(RoleFactory&, const char* text)
{
    std::vector<std::array<int, 5>> steps;
    attribute::convert(text, steps);
    // Emptied first, so that reading the rules again replaces the steps and doesn't append them a
    // second time. The sixth value of each entry isn't in the text and starts at 0.
    AllianceRules::DonateArray.clear();
    for (auto [kind, number, points, amount, gems] : steps)
        AllianceRules::DonateArray.push_back({ kind, number, points, amount, gems, 0 });
}

// Reads which buildings the game suggests, such as "3,12,build_a_shipyard": level of the command centre, site, and key
// of the text.
void readBuildTips(RoleFactory&, const char* text)
{
    std::vector<std::string> parts = str_kit::split(text, ",");
    PortSceneRules::buildTips.clear();
    // Takes the parts in threes and drops an incomplete group at the end:
    // "3,12,build_a_shipyard,5,7" has five parts and gives one tip, as i = 3 would need a part 5.
    // The text key must not contain a comma, or the groups after it shift.
    for (std::size_t i = 0; i + 2 < parts.size(); i += 3)
        PortSceneRules::buildTips.push_back({ std::atoi(parts[i].c_str()), std::atoi(parts[i + 1].c_str()), parts[i + 2] });
}

// Reads the colours of alliance banners by number, such as "1%255,0,0:2%0,0,255".
void readBannerColors(RoleFactory&, const char* text)
{
    for (const std::string& entry : str_kit::split(text, ":")) {
        // Splitting at "%" leaves the commas of the colour alone: "2%0,0,255" becomes "2" and
        // "0,0,255", and the second part is converted as a whole into the colour of banner 2.
        std::vector<std::string> parts = str_kit::split(entry, "%");
        // An entry without "%" has no colour to convert, and reading parts[1] would run past the
        // end.
        if (parts.size() < 2)
            continue;
        attribute::convert(parts[1].c_str(), Player::allianceBannerColor[std::atoi(parts[0].c_str())]);
    }
}

// Reads the pictures of alliance banners by number, such as "1,lion.png:2,eagle.png".
template <auto banner> void readBanner(RoleFactory&, const char* text)
{
    // One function serves several tables, because the table is a template argument and the
    // signature stays the one that the rules need. The table isn't emptied first: a number that
    // occurs again overwrites its picture, and other numbers keep theirs. Entries without a comma
    // are skipped.
    for (const std::string& entry : str_kit::split(text, ":"))
        if (std::vector<std::string> parts = str_kit::split(entry, ","); parts.size() > 1)
            (*banner)[std::atoi(parts[0].c_str())] = parts[1];
}

// Pairs each attribute name with the function that takes its text. Most go straight into a static
// variable through into; texts with a format of their own have a reader above. The names must
// match the data letter for letter, odd spellings such as "great_channel_point_limit_lvel"
// included. The amounts of "gem4vip" must rise, since Player::setMaxGemNum takes the index of the
// first amount above the player's total as his VIP level.
constexpr Attribute<RoleFactory> rules[] = {
    { "level_exps", into<&Role::getExpArray> },
    { "honors", into<&Player::playerReputationArray> },
    { "troops", into<&Player::troopTakeArray> },
    { "rank_up_level_req", into<&Player::rankUpLevelArray> },
    { "rank_up_money_req", into<&Player::rankUpMoneyArray> },
    { "daily_honor", into<&Player::dailyHonorArray> },
    { "commander_troops", into<&Player::commanderTroopsArray> },
    { "commander_success", into<&Player::commanderSuccessArray> },
    { "actionFleets", into<&Player::ACTION_FLEETS> },
    { "gem4vip", into<&Player::GEM_FOR_VIP> },
    { "vip4BuildQueue", into<&Player::VIP4BUILD_QUEUE> },
    { "buildQueuePrice", into<&Player::BUILD_QUEUE_PRICE> },
    { "vip4TaskRestQueue", into<&Player::VIP4TASK_REST_QUEUE> },
    { "allianceExp", into<&AllianceRules::exps> },
    { "allianceDonate", readDonations },
    { "allianceSkill", into<&AllianceRules::SKILL_LIST> },
    { "allianceMember", into<&AllianceRules::MEMBER_COUNT> },
    { "dailyAwardList", into<&DailySceneRules::m_pAward> },
    { "firstChargeArray", into<&DailySceneRules::m_pFirstChargeArray> },
    { "vipToFleetArr", into<&DailySceneRules::m_pVipToFleetArray> },
    { "alliancetroops", into<&AllianceRules::troopArray> },
    { "tipsBuilding_indexArr", readBuildTips },
    { "boomLevelArray", into<&Player::boomConfigerArray> },
    { "boomProductBuffLevelArray", into<&Player::boomProductBuffConfigerArray> },
    { "boomFightBuffLevelArray", into<&Player::boomFightBuffConfigerArray> },
    { "boomGemCostOnePoint", into<&Player::boomGemCostOnePoint> },
    { "boomGemCostLimit", into<&Player::boomGemCostLimit> },
    { "allianceBannerPrice", into<&Player::changeAllianceBannerPrice> },
    { "allianceBannerColorArray", readBannerColors },
    { "allianceBannerModelArray", readBanner<&Player::allianceBannerModel> },
    { "allianceBannerMinModelArray", readBanner<&Player::allianceBannerMinModel> },
    { "allianceBannerPictureArray", readBanner<&Player::allianceBannerPicture> },
    { "allianceBannerMinPictureArray", readBanner<&Player::allianceBannerMinPicture> },
    { "CSCflushChallengeListGemCost", into<&CrossServerChallengeRules::flushChallengerListGemCost> },
    { "CSCfreeFlushChallengeListCount", into<&CrossServerChallengeRules::freeFlushChallengerListCount> },
    { "CSCfreeChallengeCount", into<&CrossServerChallengeRules::freeChallengeCount> },
    { "CSCaddChallengeCountGemCostArray", into<&CrossServerChallengeRules::addChallengeCountGemCostArray> },
    { "CSCchallengeLevelLimit", into<&CrossServerChallengeRules::challengeLevelLimit> },
    { "CDfreeFlushGoodsTypeCount", into<&ChargeDartRules::freeFlushGoodsTypeCount> },
    { "CDflushGoodsTypeGemCost", into<&ChargeDartRules::flushGoodsTypeGemCost> },
    { "CDplunderLimitCount", into<&ChargeDartRules::plunderLimitCount> },
    { "CDchargeDartLimitCount", into<&ChargeDartRules::chargeDartLimitCount> },
    { "CDchargeDartLvLimit", into<&ChargeDartRules::chargeDartLvLimit> },
    { "CDhighTypeGemCostArray", into<&ChargeDartRules::highTypeGemCostArray> },
    { "allianceDeclareWarPrice", into<&Player::allianceDeclareWarPrice> },
    { "activity_scene_great_level_limit", into<&GreatChannelRules::greatChannelLvLimit> },
    { "king_of_server_process_point_array", into<&KingOfServerDataStruct::processPointArray> },
    { "king_of_server_award_array", into<&KingOfServerDataStruct::awardBagArray> },
    { "king_of_server_airSupport_gem_cost", into<&KingOfServerDataStruct::airSupportGemCost> },
    { "great_channel_point_degree", into<&GreatChannelRules::pointDegreeArray> },
    { "great_channel_point_limit_lvel", into<&GreatChannelRules::pointLimitLevelArray> },
    { "vipDailyFreePackageAwardObjBag", into<&VipPackageRules::m_iVipDailyFreePackageAwardBagSid> },
    { "hornNum", into<&UseHornLayerRules::hornLimitNum> },
    { "newAllianceWar_airSupport_gem_cost", into<&NewAllianceWarInfo::airSupportGemsCost> },
    { "productMaxLimit_2", into<&NormalProp::m_NewMaxproduceNum> },
    { "productMaxLimit_1", into<&Ship::m_NewMaxproduceNum> },
    { "honorGift", into<&GiveGiftSceneRules::giveGiftArray> },
    { "honorConversionGem", into<&ExchangeGemRules::m_iHonourCoinExchangeGemRate> },
    { "conversionMaxLimit", into<&ExchangeGemRules::m_iHonourCoinExchangeGemMax> },
    { "honorPriceChange1", into<&BuildingConvertSceneRules::resourcesBuildingConvertConst> },
    { "honorPriceChange2", into<&BuildingConvertSceneRules::buildingConvertConst> },
};

// Passes itself to TableParser as a template argument, together with the type it fills, and
// supplies the element name, the message for a wrong object and the table of attributes. The
// parsers below follow the same pattern, so a new attribute needs only a line in the table and a
// setter.
struct RoleParser : TableParser<RoleParser, Role> {
    static constexpr const char* CLASS_NAME = "role";
    static constexpr const char* wrongObject = "RoleParser role==null";
    static constexpr Attribute<Role> attributes[] = {
        { "name", into<&Role::setName> },
    };
};

// Reads a table, unless "roleFactory" has provided it already.
template <auto levels> void readMissing(Player&, const char* text)
{
    // The table is static and shared by all players, so the text of a player element must not
    // replace one that is already filled. If "honors" has been read, "reputationArray" is ignored;
    // if not, the first player element that has it fills the table. The Player parameter is there
    // only to fit the attribute table.
    if (levels->empty())
        attribute::convert(text, *levels);
}

// The attribute "name" is missing from this table because it belongs to RoleParser, which is given
// as the third argument.
struct PlayerParser : TableParser<PlayerParser, Player, RoleParser> {
    static constexpr const char* CLASS_NAME = "player";
    static constexpr const char* wrongObject = "PlayerParser player==null";
    // The values pass through the player's setters with all their effects: "money" is floored at 0
    // and fires an event, and "maxGemNum" also sets the VIP level. That level depends on
    // GEM_FOR_VIP, so "gem4vip" has to be read before a player is; with an empty table the level
    // would come out as 0.
    static constexpr Attribute<Player> attributes[] = {
        { "level", into<&Player::setLevel> },
        { "exp", into<&Player::setExp> },
        { "money", into<&Player::setMoney> },
        { "metal", into<&Player::setMetal> },
        { "oil", into<&Player::setOil> },
        { "silicon", into<&Player::setSilicon> },
        { "uranium", into<&Player::setUranium> },
        { "gemNum", into<&Player::setGemNum> },
        { "maxGemNum", into<&Player::setMaxGemNum> },
        { "bundleLength", into<&Player::setBundleLength> },
        { "style", into<&Player::setStyle> },
        { "expArray",
            [](Player&, const char* text) {
                // Follows the same rule as readMissing, where "level_exps" takes precedence. It is
                // written out because readMissing needs the address of a table, and Role offers
                // only a function that returns its private one.
                if (Role::getExpArray().empty())
                    attribute::convert(text, Role::getExpArray());
            } },
        { "reputationArray", readMissing<&Player::playerReputationArray> },
    };
};

struct FrameParser : TableParser<FrameParser, Frame> {
    static constexpr const char* CLASS_NAME = "frame";
    static constexpr const char* wrongObject = "FrameParser frame==null";
    static constexpr Attribute<Frame> attributes[] = {
        { "style", into<&Frame::setStyle> },
        { "describe", into<&Frame::setDescribe> },
        { "openVipLevel", into<&Frame::setOpenVipLevel> },
        { "sortId", into<&Frame::setSortId> },
    };
};

struct HeadIconParser : TableParser<HeadIconParser, HeadIcon> {
    static constexpr const char* CLASS_NAME = "headIcon";
    static constexpr const char* wrongObject = "HeadIconParser head==null";
    static constexpr Attribute<HeadIcon> attributes[] = {
        { "icon", into<&HeadIcon::setIcon> },
        { "describe", into<&HeadIcon::setDescribe> },
        { "sortId", into<&HeadIcon::setSortId> },
    };
};

// Fills only what is the same for every player. Whether the title is won or in use, its end time
// and the current progress are absent here and keep their defaults in the template. Where
// "totalProgresses" is left out, it stays 0, which means that nothing is counted.
struct TittleSystemParser : TableParser<TittleSystemParser, TittleInfo> {
    static constexpr const char* CLASS_NAME = "tittleSystem";
    static constexpr const char* wrongObject = "TittleSystemParser pTittleInfo==null";
    static constexpr Attribute<TittleInfo> attributes[] = {
        { "name", into<&TittleInfo::setTittleName> },
        { "get", into<&TittleInfo::setGetMethod> },
        { "buff", into<&TittleInfo::setBuffDes> },
        { "quality", into<&TittleInfo::setQuality> },
        { "totalProgresses", into<&TittleInfo::setTotalProgresses> },
        { "isneedshow", into<&TittleInfo::setIsNeedShow> },
        { "isDelayVisible", into<&TittleInfo::setIsDelayVisitble> },
        { "isShowReceiving", into<&TittleInfo::setIsShowReciving> },
    };
};

// Like _RoleFactory, these objects matter only for their construction, which passes on the element
// name of each parser. A new parser needs its own object here as well as its struct.
Delegating<RoleParser> _RoleParser(RoleParser::CLASS_NAME);
Delegating<PlayerParser> _PlayerParser(PlayerParser::CLASS_NAME);
Delegating<FrameParser> _FrameParser(FrameParser::CLASS_NAME);
Delegating<HeadIconParser> _HeadIconParser(HeadIconParser::CLASS_NAME);
Delegating<TittleSystemParser> _TittleSystemParser(TittleSystemParser::CLASS_NAME);

// These settings stand on the element that encloses the frames, not on a single frame, so they are
// kept apart from FrameParser's table. They go into static variables of the head setting rules,
// and the factory itself is not changed.
constexpr Attribute<FrameFactory> frameAttributes[] = {
    { "sids", into<&HeadSettingSceneRules::frameSids> },
    { "defSid", into<&HeadSettingSceneRules::defaultSid> },
};

// Again a setting for the whole list of titles, stored outside the factory; the attributes of a
// single title are in TittleSystemParser.
constexpr Attribute<TittleSystemFactory> titleAttributes[] = {
    { "showTittleSidArray", into<&TittleSystemRules::showTittleSidArray> },
};

} // namespace

// Works on the attributes of the factory's own element and needs neither the context nor the
// object. The factory is passed along because the readers' signature asks for it; the readers
// above leave it unused and write to static data.
void RoleFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*) { readAttributes(element, rules, *this); }

void FrameFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, frameAttributes, *this);
}

void TittleSystemFactory::parserAttribute(const XmlElement& element, XmlContext*, engine::Object*)
{
    readAttributes(element, titleAttributes, *this);
}

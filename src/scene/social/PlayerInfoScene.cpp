/*
 * Shows the player's own values on three pages: the head with rows for title, rank, leadership and
 * honour, then the skills, then the social page. Each row is described by a Row object, whose fill
 * function writes the current values into the node and whose raise function runs on a tap.
 * makePage collects the list items and createInfoNode turns them into nodes. These nodes refresh
 * themselves through keepFresh, and flushRows refreshes the rows in addition after events that
 * alter prices. The functions read Global::player anew on each call, so no row holds values of its
 * own.
 */
#include "scene/social/PlayerInfoScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/Prices.h"
#include "common/TaskSid.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "engine/base/Format.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/Leadership.h"
#include "game/main/PlayerHandler.h"
#include "game/main/PlayerPushes.h"
#include "game/main/Rank.h"
#include "game/main/SkillHandler.h"
#include "game/reward/RewardLook.h"
#include "game/settings/HeadHandler.h"
#include "game/shop/Cashier.h"
#include "game/social/TittleSystemManager.h"
#include "kit/str_kit.h"
#include "parser/ProfileTexts.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/ShowTips.h"
#include "scene/building/SpeedUp.h"
#include "scene/fleet/FleetSetting.h"
#include "scene/shop/PropScene.h"
#include "scene/social/SocialPage.h"
#include "scene/social/TittleSystemScene.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<PlayerInfoScene> playerInfoScene("PlayerInfoScene");

enum OfRow { Name = 1, Text, RowMenu = 4, Badge, Caption, Price, BarPlace, Bonus = 1005 }; // nodes of player_rank_item.ccbi
enum OfRowMenu { Raise = 1, Explain };
enum OfBar { BarNumber = 1, Bar }; // `showBar` adds the bar
enum OfHead { HeadName = 2, HeadMenu, Level, Experience = 6, Energy, Honour = 11, Power = 21 }; // nodes of player_info_item.ccbi
// The head's places for bars, and the nodes that makeHead adds
enum OfBars { ExperiencePlace = 31, EnergyPlace, Picture = 1001, ExperienceBar, EnergyBar };
enum HeadButton { BuyEnergy = 1, ChooseHead, TellPower };
enum PointsButton { ForgetSkills = 1, OpenMarket };
enum OfFoot { Points = 1, FootMenu }; // nodes of player_change_role.ccbi and player_skill_points.ccbi
constexpr float badgeWidth = 84;

// A row for something that can rise, such as the player's rank: a tap on the picture or the "?" explains it, the button raises it.
struct Row : Object {
    using Fill = void (*)(const Node& row, MenuItem& button, int sid);

    Row(const char* tip, int sid, Fill fill, void (*raise)(int sid), const char* caption = "player_raise")
        : tip(tip)
        , sid(sid)
        , fill(fill)
        , raise(raise)
        , caption(caption)
    {
    }
    const char* const tip;
    const int sid; // the skill's sid; 0 in rows about something else
    // Runs again on every refresh of the same node, so it must set everything that can change,
    // also back to its plain state, and must not add a child twice.
    const Fill fill;
    void (*const raise)(int sid);
    const char* const caption; // the key of the button's caption
};

// Sets what all rows have in common. It also empties the price, so a fill function must call
// tellPrice after it, and a row without a price shows none.
void tell(const Node& row, const std::string& badge, const std::string& name, const std::string& text)
{
    auto* picture = row.getChildByTag<Sprite>(Badge);
    picture->setSpriteFrame(badge);
    // Brings badges of different sizes to one width: a picture 120 wide gets the scale 84 / 120 =
    // 0.7.
    picture->setScale(badgeWidth / std::max(picture->getContentSize().width, 1.f));
    setLabel(row, Name, name);
    setLabel(row, Text, text);
    setLabel(row, Price, {});
}

// Shows under the button the level that the player hasn't reached yet, or else the price.
void tellPrice(const Node& row, int level, const std::string& price, bool canPay)
{
    constexpr Color3 plain { 255, 224, 138 }, lacking { 255, 120, 100 };
    // Callers with nothing to require pass level 0, which makes the row ready at once, as for
    // "MaxLevel". While the level is lacking, its text takes the place of the price, even if the
    // player could pay.
    bool isReady = Global::player->getLevel() >= level;
    auto* label = row.getChildByTag<Label>(Price);
    label->setString(isReady ? price : Global::translate("tip_levelRequire", level));
    label->setColor(isReady && canPay ? plain : lacking);
}

void showTitle(const Node& row, MenuItem&, int)
{
    constexpr Color3 plain { 255, 224, 138 };
    const auto& titles = TittleSystemManager::instance();
    const TittleInfo* title = titles.getOneTittleBySid(titles.getUsingSid());
    // A title that is chosen but not marked as in use counts as none, so the row falls back to the
    // picture for quality 0 and the texts for an unset title.
    if (title && !title->getIsUsing())
        title = nullptr;
    tell(row, formatText("tittle_medal_%d.png", title ? title->getQuality() : 0),
        Global::translate(title ? title->getTittleName() : "tittle_system_not_setting"),
        Global::translate(title ? title->getBuffDes() : "tittle_tip_des"));
    auto* name = row.getChildByTag<Label>(Name);
    // The colour of an earlier title would otherwise stay on the label once the player has none.
    name->setColor(plain);
    if (title)
        TittleSystemScene::setTittleLabelColor(*name, title->getQuality());
}

void showRank(const Node& row, MenuItem& button, int)
{
    constexpr int highest = 19;
    const Player& player = *Global::player;
    int rank = player.getPlayerRank();
    tell(row, "ui_ruins_" + std::to_string(rank) + ".png", Rank::nameOf(rank), Global::translate("rankInfo", player.getDailyHonor()));
    // At rank 19 the button disappears, showRow hides its caption with it, and the price stays
    // empty as tell has left it.
    button.setVisible(rank < highest);
    button.setEnabled(player.checkPromoteRank());
    int money = player.getRankUpMoneyRequire();
    if (rank < highest)
        tellPrice(row, player.getRankUpLevelRequire(), Global::translate("player_price_money", str_kit::getNumString(money)),
            player.getMoney() >= money);
}

// Shows behind the squadron's size how many ships the leadership adds.
void tellBonus(const Node& row, int ships)
{
    constexpr float gap = 8;
    const auto* size = row.getChildByTag<Label>(Text);
    // A fresh label with the same text and font gives the width of the text itself. If the size
    // stands at 200 and its text is 90 wide, the bonus goes to 200 + 90 + 8 = 298.
    auto line = Label::create(size->getString(), size->getFontName(), size->getFontSize());
    auto* bonus = row.getChildByTag<Label>(Bonus);
    bonus->setVisible(ships > 0);
    bonus->setString("+" + std::to_string(ships));
    bonus->setPosition(size->getPositionX() + line->getContentSize().width + gap, size->getPositionY());
}

// A quick double tap raises the rank only once.
void raiseRank(int)
{
    const Player& player = *Global::player;
    if (!MenuItem::isSecondTap
        && Cashier::maySpend(
            player.getRankUpMoneyRequire(), RewardLook::of(AwardObj::Money).name, Rank::nameOf(player.getPlayerRank() + 1)))
        make<PlayerHandler>()->promoteRank();
}

void showLeadership(const Node& row, MenuItem& button, int)
{
    const Player& player = *Global::player;
    int level = player.getCommanderLevel();
    tell(row, "prop_leader_medal.png", Global::translate("leaderLevel", level),
        Global::translate("player_leader_troop_num", player.getTroopTakeNum()));
    tellBonus(row, level > 0 ? player.getCommanderTroops() : 0);
    // The array's length is the highest level that leadership can reach.
    bool isHighest = level >= static_cast<int>(Player::commanderSuccessArray.size());
    // Leadership can't rise above the player's own level. With both at 30, the button is off and
    // tellPrice names level 31 as the requirement, because it gets level + 1.
    button.setEnabled(!isHighest && level < player.getLevel());
    if (isHighest)
        return tellPrice(row, 0, Global::translate("MaxLevel"), true);
    const auto* medal = PropFactory::instance()->getSample<Prop>(ItemSid::leadersMedal);
    // A medal in the bag is used before gems are spent. The second condition also keeps the code
    // below from reading the cost of a medal that the factory doesn't know.
    if (player.getPropNum(ItemSid::leadersMedal) > 0 || !medal)
        return tellPrice(row, level + 1, Global::translate("player_price_medal", Leadership::chance()), true);
    tellPrice(row, level + 1, Global::translate("player_price_new_medal", medal->getGemCost(), Leadership::chance()),
        player.getGemNum() >= medal->getGemCost());
}

void raiseLeadership(int)
{
    if (MenuItem::isSecondTap)
        return;
    // Used for both ways below. It decides between using and buying a medal when it runs, which
    // after the question may be much later than the tap.
    auto promote = [] {
        if (Global::player->getPropNum(ItemSid::leadersMedal) > 0) // also if it has come while the player was asked
            make<PlayerHandler>()->promoteLeader();
        else
            make<PlayerHandler>()->buyAndPromoteLeader();
    };
    // With a medal in the bag there is nothing to buy, so the player isn't asked.
    if (Global::player->getPropNum(ItemSid::leadersMedal) > 0)
        return promote();
    // Below a chance of 100 the attempt may fail, so the question has a different text then.
    const char* question = Leadership::chance() < 100 ? "sureBuyAndUse" : "sureBuyAndUse_certain";
    // Without a sample there is no cost to ask for, and the tap does nothing.
    if (const auto* order = PropFactory::instance()->getSample<Prop>(ItemSid::leadersMedal))
        SpeedUp::askForGems(order->getGemCost(), question, "confirm", SpeedUp::Leadership, promote);
}

void showBar(const Node& row, int percentage, const std::string& number)
{
    Node* place = row.getChildByTag(BarPlace);
    place->setVisible(true);
    setLabel(*place, BarNumber, number);
    // The bar is added on the first call only. Later refreshes find it by its tag and just move
    // its percentage.
    if (!place->getChildByTag(Bar))
        place->addChild(ProgressBar::createWithSpriteFrameName("player_info_label_1.png"), 0, Bar);
    place->getChildByTag<ProgressBar>(Bar)->setPercentage(static_cast<float>(percentage));
}

void showHonour(const Node& row, MenuItem& button, int)
{
    const Player& player = *Global::player;
    bool isHighest = player.getReputationLevel() >= static_cast<int>(Player::playerReputationArray.size());
    // The text stays empty because the bar shows the progress with its own number.
    tell(row, "player_shengwang.png", Global::translate("honorLevel", player.getReputationLevel()), {});
    const int reputation = player.getReputation(), needed = player.getReputationRequire();
    if (isHighest)
        showBar(row, 100, Global::translate("MaxLevel"));
    else
        showBar(row, static_cast<int>(reputation * 100LL / std::max(needed, 1)), formatText("%d/%d", reputation, needed));
    const bool isClaimed = player.getCombTaskMark(TaskSid::reputation) != 0;
    button.setEnabled(!isHighest && !isClaimed);
    // Explains why the button is off although the level can still rise. At the highest level the
    // bar already says so, and the price stays empty.
    if (isClaimed && !isHighest)
        tellPrice(row, 0, Global::translate("player_earned"), true);
}

// A skill that the player hasn't learned is described by the factory's sample. The result is null
// if neither exists; showSkill and learn don't check for that and rely on shownSkills, which lets
// through only sids with a sample.
const Skill* skillOf(int sid)
{
    const Skill* learned = Global::player->getSkill(sid);
    return learned ? learned : SkillFactory::instance()->getSample<Skill>(sid);
}

void showSkill(const Node& row, MenuItem& button, int sid)
{
    const Player& player = *Global::player;
    const Skill* known = skillOf(sid);
    tell(row, known->getStyle(), Global::translate("player_skill_name", Global::translate(known->getName()), known->getLevel()),
        Global::translate(known->getDescription1(), std::to_string(known->getValue()) + "%"));
    bool isHighest = known->getLevel() >= known->getMaxLevel();
    // Skill books are the currency here, so this compares their number in the bag with the number
    // the next level costs.
    bool canPay = player.getPropNum(ItemSid::skillBook) >= known->getPropRequire();
    button.setEnabled(!isHighest && player.getLevel() >= known->getLevelRequire() && canPay);
    // Must return before the next level is worked out, as there is none beyond the highest.
    if (isHighest)
        return tellPrice(row, 0, Global::translate("MaxLevel"), true);
    // The level is raised on a copy, because known points to the player's real skill or to the
    // shared sample. If the value is 10 now and 12 one level higher, the price line names a gain
    // of 2.
    Ref<Skill> next(as<Skill>(known->copy().get()));
    next->setLevel(known->getLevel() + 1);
    int gain = next->getValue() - known->getValue();
    tellPrice(row, known->getLevelRequire(), Global::translate("player_price_books", known->getPropRequire(), gain), canPay);
}

// A double tap raises the skill only once.
void learn(int sid)
{
    const Skill& skill = *skillOf(sid);
    if (!MenuItem::isSecondTap
        && Cashier::maySpend(skill.getPropRequire(), RewardLook::ofSid(ItemSid::skillBook).name, Global::translate(skill.getName())))
        make<SkillHandler>(sid)->levelUpSkill();
}

// Reads the sids of the skill page from a text separated by commas, in the order of the page. Sids
// without a sample are dropped, since a row couldn't show them.
std::vector<int> shownSkills()
{
    std::vector<int> sids;
    str_kit::setIntArrayContent(sids, profileText("skillSid"), ",");
    std::erase_if(sids, [](int sid) { return !SkillFactory::instance()->getSample<Skill>(sid); });
    return sids;
}

void forgetSkills()
{
    // Checked before the question, so that nobody pays gems for nothing. An empty array ends here
    // too.
    if (std::ranges::none_of(Global::player->getSkillArray(), [](const Ref<Skill>& skill) { return skill->getLevel() > 0; }))
        return showDialog("no_skill_to_clear");
    SpeedUp::askForGems(
        Prices::forgettingSkills, "player_info_clear_skill_tip", "confirm", SpeedUp::NoKind, [] { make<PlayerHandler>()->clearSkill(); });
}

// Writes all values of the head that change while it is open. The two bars must already be
// children of the head, which is why makeHead adds them first.
void showPlayer(const Node& head)
{
    const Player& player = *Global::player;
    setLabel(head, HeadName, player.getName());
    setLabel(head, Level, "Lv." + std::to_string(player.getLevel()));
    auto* name = head.getChildByTag<Label>(HeadName);
    const Node* level = head.getChildByTag(Level);
    // Needs both texts in place: the room for the name ends 12 points before the level's left
    // edge, found from its right edge and its width.
    fit(*name, level->getPositionX() - level->getContentSize().width - 12 - name->getPositionX());
    setLabel(head, Power, std::to_string(player.getFightScore()));
    setLabel(head, Honour, std::to_string(player.getHonorScore()));
    constexpr float roomForHonour = 74; // points between the honour's left edge and the "?" behind it
    fit(*head.getChildByTag<Label>(Honour), roomForHonour);
    const float share = PlayerInfoScene::getExpShare();
    // getExpShare gives exactly 100 at the highest level, so a share below that is shown as a
    // whole number, cut off rather than rounded: 37.9 becomes 37%.
    setLabel(head, Experience, share < 100 ? std::to_string(static_cast<int>(share)) + "%" : Global::translate("MaxLevel"));
    // Seconds until the energy time: with 1000 there and 940 now, 60 remain. The countdown is left
    // out when the energy is full or the time has already passed, so no negative time appears.
    int wait = player.getEnergyTime() - client::currentTimeSeconds();
    bool isFull = player.getEnergy() >= Player::getMaxEnergy();
    setLabel(head, Energy,
        std::to_string(player.getEnergy()) + "/" + std::to_string(Player::getMaxEnergy())
            + (isFull || wait <= 0 ? std::string() : " (" + str_kit::getTimeString(wait) + ")"));
    head.getChildByTag(Energy)->setColor(player.getEnergy() > 0 ? Color3 { 255, 255, 255 } : Color3 { 255, 0, 0 });
    head.getChildByTag<ProgressBar>(ExperienceBar)->setPercentage(share);
    head.getChildByTag<ProgressBar>(EnergyBar)->setPercentage(
        static_cast<float>(player.getEnergy()) * 100 / static_cast<float>(Player::getMaxEnergy()));
}

void showPicture(Node& head)
{
    const Player& player = *Global::player;
    auto picture = Player::createRoleHeadNode(player.getCurrHeadSid(), player.getCurrFrameSid(), { 120, 120 });
    picture->setPosition(140, 158); // the node draws its pictures to the lower left of its position
    // The picture is built anew for each change of head or frame, so the old one has to go first,
    // or both would lie on top of each other.
    head.removeChildByTag(Picture);
    head.addChild(picture, 0, Picture);
}

Ref<Node> makeHead()
{
    Ref<Node> head = LayoutReader::read("player_info_item.ccbi").root;
    showPicture(*head);
    for (auto [frame, tag, mark] :
        { std::tuple("player_info_label_1.png", ExperienceBar, ExperiencePlace), { "player_info_label_2.png", EnergyBar, EnergyPlace } }) {
        auto bar = ProgressBar::createWithSpriteFrameName(frame);
        // The layout only marks the places of the bars; each bar takes over the position of its
        // mark and gets its own tag, by which showPlayer finds it.
        bar->setPosition(head->getChildByTag(mark)->getPosition());
        head->addChild(bar, 0, tag);
    }
    head->getChildByPath<MenuItem>({ HeadMenu, BuyEnergy })->setHandler([](Object*) { FleetSetting::buyEnergy(); });
    head->getChildByPath<MenuItem>({ HeadMenu, ChooseHead })->setHandler([](Object*) { openScreen("HeadSettingScene"); });
    ShowTips::attach(*head->getChildByPath({ HeadMenu, TellPower }), "powerHonor.ccbi");
    // Comes after the bars are added, because showPlayer looks them up without checking that they
    // exist.
    keepFresh(head, [](Node& shown) { showPlayer(shown); });
    return head;
}

void showRow(const Node& node, const Row& row)
{
    auto* button = node.getChildByPath<MenuItem>({ RowMenu, Raise });
    row.fill(node, *button, row.sid);
    // Read after fill, which may have hidden the button, as showRank does at the highest rank.
    // Otherwise the caption would stay behind without a button.
    node.getChildByTag(Caption)->setVisible(button->isVisible());
}

Ref<Node> makeRow(const Ref<Row>& shown)
{
    const Row& row = *shown;
    Ref<Node> node = LayoutReader::read("player_rank_item.ccbi").root;
    setLabel(*node, Caption, Global::translate(row.caption));
    auto* button = node->getChildByPath<MenuItemSprite>({ RowMenu, Raise });
    // Gives the button a grey picture for the times when a fill function disables it.
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_46.png"));
    button->setHandler([raise = row.raise, sid = row.sid](Object*) { raise(sid); });
    // Lets flushRows get from the node back to its Row. The node thereby also keeps the Row alive
    // for as long as it needs it.
    node->setUserObject(shown);
    keepFresh(node, [shown](Node& node) { showRow(node, *shown); });
    // Both the picture and the "?" open the same tip, which gets the row's sid so that one layout
    // can serve all skills.
    for (Node* explains : { node->getChildByTag(Badge), node->getChildByPath({ RowMenu, Explain }) })
        ShowTips::attach(*explains, row.tip, make<Integer>(row.sid));
    return node;
}

} // namespace

// Gives the experience as a percentage of what the next level needs: 250 out of 1000 is 25. It is
// 100 at the highest level and also when nothing is needed, which avoids dividing by zero.
float PlayerInfoScene::getExpShare()
{
    const Player& player = *Global::player;
    const auto needed = static_cast<float>(player.getExpRequire());
    const bool isHighest = player.getLevel() >= static_cast<int>(Player::getExpArray().size());
    return isHighest || needed <= 0 ? 100 : static_cast<float>(player.getExp()) * 100 / needed;
}

Ref<PlayerInfoScene> PlayerInfoScene::createWithSkills()
{
    auto screen = create();
    // init has already chosen a page from m_start by now, so the skill page is chosen on top of
    // that. A screen that couldn't be created is passed on as null.
    if (screen)
        screen->choiceSkill();
    return screen;
}

void PlayerInfoScene::open(Object* start)
{
    // Must happen before initAndSlideIn, because init and makePage read m_start. If start is no
    // Integer, m_start keeps the value it has.
    if (auto* wanted = as<Integer>(start))
        m_start = static_cast<Start>(wanted->value);
    initAndSlideIn(zOnTop());
}

bool PlayerInfoScene::init()
{
    if (!PagedScreen::init("playerRole", { "playerInfo", "skillTab", "player_info_social" }))
        return false;
    // A start value above Social is brought down to it, so that the cast gives a page that exists.
    // m_start itself stays as it is, and makePage uses it to open the social page at Commended.
    choose(static_cast<Page>(std::min<int>(m_start, Social)));
    keepFresh(Ref<Node>(this), [this](Node&) { showMark(ThirdPage, SocialPage::isPowerWaiting()); });
    return true;
}

Ref<Node> PlayerInfoScene::makePage(Page page)
{
    if (page == ThirdPage) {
        auto friends = SocialPage::create(pageSize(), m_start == Commended ? SocialPage::Commended : SocialPage::Friends);
        friends->setPosition(listLeft, 10);
        return friends;
    }
    auto node = Node::create();
    ListItems items;
    if (page == FirstPage) {
        items.push_back(make<Object>()); // stands for the head, which shows the player himself
        items.push_back(make<Row>(
            "player_tittle_tip.ccbi", 0, showTitle, [](int) { openScreen("TittleSystemScene"); }, "player_choose"));
        items.push_back(make<Row>("player_rank_tip.ccbi", 0, showRank, raiseRank));
        items.push_back(make<Row>("player_leader_tip.ccbi", 0, showLeadership, raiseLeadership));
        items.push_back(make<Row>(
            "player_honor_tip.ccbi", 0, showHonour, [](int) { openScreen("ReputationScene"); }, "player_earn"));
    } else {
        for (int sid : shownSkills())
            items.push_back(make<Row>("player_skill_tip.ccbi", sid, showSkill, learn, "player_learn"));
    }
    float foot = 0;
    // The first page has no foot if the account has a single role. In that case foot stays 0 and
    // the list takes the full height.
    if (Ref<Node> below = makeFoot(page)) {
        below->setPosition(listLeft, 10);
        node->addChild(below, 1);
        foot = below->getContentSize().height + 6;
    }
    Size size = pageSize();
    // With a foot 80 high, foot is 86: the list becomes 86 lower than the page and starts at 96,
    // which leaves 6 points between the two.
    auto list = BuildScrollView::create({ size.width, size.height - foot }, items, this, 3);
    list->setPosition(listLeft, 10 + foot);
    node->addChild(list);
    return node;
}

// Makes what stands below a page: the way to the account's other roles, or to more skill points.
Ref<Node> PlayerInfoScene::makeFoot(Page page) const
{
    if (page == FirstPage) {
        // One entry is not enough for a choice, so the way to the other roles is left out.
        if (Global::playersInfo.size() < 2)
            return nullptr;
        Ref<Node> roles = LayoutReader::read("player_change_role.ccbi").root;
        roles->getChildByPath<MenuItem>({ FootMenu, 1 })->setHandler([](Object*) { openScreen("ChangePlayerBorder"); });
        return roles;
    }
    Ref<Node> points = LayoutReader::read("player_skill_points.ccbi").root;
    points->getChildByPath<MenuItem>({ FootMenu, ForgetSkills })->setHandler([](Object*) { forgetSkills(); });
    points->getChildByPath<MenuItem>({ FootMenu, OpenMarket })->setHandler([](Object*) {
        auto tab = make<Integer>(PropScene::Market);
        // openScreen gets a bare pointer, while tab holds the object for the length of the call.
        openScreen("PropScene", tab.get());
    });
    // Learning or forgetting skills changes the number of books, so the text is refreshed while
    // the page is open.
    keepFresh(points, [](Node& shown) {
        setLabel(shown, Points, Global::translate("player_skill_points", Global::player->getPropNum(ItemSid::skillBook)));
    });
    return points;
}

// Items that are a Row become rows, and the plain Object that makePage puts first becomes the
// head. Both nodes are remembered weakly, so this screen doesn't keep them alive after they leave
// the list.
Ref<Node> PlayerInfoScene::createInfoNode(Object* item)
{
    if (auto* row = as<Row>(item)) {
        Ref<Node> node = makeRow(Ref<Row>(row));
        m_rows.emplace_back(node.get());
        return node;
    }
    Ref<Node> head = makeHead();
    m_head = head;
    return head;
}

// Shows new prices at once, since the player's next tap would pay them.
void PlayerInfoScene::flushRows()
{
    // Rows whose node is gone give null and are passed over. The cast of the user object relies on
    // makeRow having stored a Row in every node listed here.
    for (const Weak<Node>& row : m_rows)
        if (const Node* node = row.get())
            showRow(*node, *node->getUserObject<Row>());
}

void PlayerInfoScene::change(Object*, int code)
{
    // What the prices and buttons depend on: medals and books in the bag, money, gems and the
    // player's level.
    constexpr int changes[] { Player::eventBag, Player::eventMoney, Player::eventGems, PlayerPushes::eventLevelRisen };
    if (std::ranges::count(changes, code))
        // The rows change after the event, when the player has both the new level and what is left of his money.
        scheduleOnce(&PlayerInfoScene::flushRows, 0);
    // Tested separately from the events above, which only touch the rows. A replaced player counts
    // as well, since he may have another picture.
    if (code != HeadHandler::eventHead && code != HeadHandler::eventFrame && code != LoginHandle::eventPlayerReplaced)
        return;
    // The head is null until the first page has built it, and again once its node is gone.
    if (Node* head = m_head.get())
        showPicture(*head);
}

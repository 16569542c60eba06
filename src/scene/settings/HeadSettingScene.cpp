/*
 * Fills two pages of a paged screen, one with heads and one with frames, and lets the player put
 * either to use. Each page is a scroll view whose items are sample objects, sorted by what the
 * player wears, has unlocked or lacks. For each item the list asks createInfoNode for a row, which
 * describe() first turns into an Entry, so that one makeRow serves both kinds. Pressing a row's
 * button only calls HeadHandler. The lists change when its event, or one about the player's
 * rights, reaches change(), which has the page concerned sorted and built anew.
 */
#include "scene/settings/HeadSettingScene.h"

#include "classLoad/ClassLoader.h"
#include "common/FrameSid.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/settings/HeadHandler.h"
#include "game/settings/SettingsRules.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/role/Frame.h"
#include "sample/role/HeadIcon.h"
#include "sample/role/Player.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

Delegating<HeadSettingScene> headSettingScene("HeadSettingScene");

constexpr int secretHead = 50012; // a head that the list only shows once the player has it
// Stands in the place of a head's sid when createRoleHeadNode is to draw a frame by itself.
constexpr int frameOnly = -1;
constexpr Size headSize { 100, 100 };

// Nodes of head_node.ccbi
enum Part { Name = 1, Buttons, State, Detail, Shade };
constexpr int useButton = 3;

// What a row shows for a head or for a frame
struct Entry {
    Ref<Node> picture;
    std::string text; // the name, a line break ("#n"), and where the head or frame comes from
    bool isInUse;
    bool isLocked;
    // Run when the row's button is pressed, which can be long after the Entry itself is gone.
    std::function<void()> use;
};

// A head that is missing from the dictionary counts as locked, just like one that is stored there
// as false.
bool isUnlocked(int headSid)
{
    const auto& heads = Global::player->getHeadSidDic();
    auto found = heads.find(headSid);
    return found != heads.end() && found->second;
}

bool needsHigherVip(const Frame& frame) { return frame.getOpenVipLevel() > Global::player->getUser_state(); }

// For the month card's frame only the card counts, whatever VIP level the frame names. For the
// others a level equal to the required one is enough.
bool isLocked(const Frame& frame)
{
    return frame.getSid() == FrameSid::monthCard ? !Global::player->hasMonthCard() : needsHigherVip(frame);
}

auto placeOf(const HeadIcon& head)
{
    // Tuples compare from left to right and false sorts before true. The worn head (false, false,
    // 7) thus precedes an unlocked one (true, false, 3), and that precedes a locked one (true,
    // true, 1), although its sort id is the lowest.
    return std::tuple(head.getSid() != Global::player->getCurrHeadSid(), !isUnlocked(head.getSid()), head.getSortId());
}

// The month card's frame comes before the locked frames if the player has such a card.
auto placeOf(const Frame& frame)
{
    bool isPromised = frame.getSid() == FrameSid::monthCard && Global::player->hasMonthCard();
    bool isHigher = needsHigherVip(frame);
    // If the VIP level is too low, a card holder's month card frame gives (true, true, false, id).
    // That puts it behind the frames whose level he has reached (true, false, false, id) and
    // before the rest (true, true, true, id).
    return std::tuple(frame.getSid() != Global::player->getCurrFrameSid(), isHigher, isHigher && !isPromised, frame.getSortId());
}

// Sids for which the factory has no sample are dropped, so the list can be shorter than sids. The
// factory must be the one that holds samples of type T.
template <class T> ListItems sorted(SampleFactory* factory, const std::vector<int>& sids)
{
    std::vector<Ref<T>> samples;
    for (int sid : sids)
        if (T* sample = factory->getSample<T>(sid))
            samples.emplace_back(sample);
    std::ranges::stable_sort(samples, {}, [](const Ref<T>& sample) { return placeOf(*sample); });
    return samples;
}

ListItems heads()
{
    std::vector<int> sids;
    for (auto [sid, isOpen] : Global::player->getHeadSidDic())
        if (isOpen || sid != secretHead)
            sids.push_back(sid);
    return sorted<HeadIcon>(HeadIconFactory::instance(), sids);
}

// The frames that everybody can have, and those that the player has won
ListItems frames()
{
    // A copy, because the sids that the player has won are appended to it. The search below keeps
    // a frame that is in both lists from showing twice.
    std::vector<int> sids = HeadSettingSceneRules::frameSids;
    for (int sid : Global::player->getHeadFrameSid())
        if (std::ranges::find(sids, sid) == sids.end())
            sids.push_back(sid);
    return sorted<Frame>(FrameFactory::instance(), sids);
}

Entry describe(const HeadIcon& head)
{
    int sid = head.getSid();
    // The handler captures the sid by value and so does not depend on the head living on.
    return { Player::createRoleHeadNode(sid, HeadSettingSceneRules::defaultSid, headSize), Global::translate(head.getDescribe()),
        sid == Global::player->getCurrHeadSid(), !isUnlocked(sid), [sid] { make<HeadHandler>()->useHead(sid); } };
}

Entry describe(const Frame& frame)
{
    int sid = frame.getSid();
    return { Player::createRoleHeadNode(frameOnly, sid, headSize), Global::translate(frame.getDescribe()),
        sid == Global::player->getCurrFrameSid(), isLocked(frame), [sid] { make<HeadHandler>()->useFrame(sid); } };
}

// Puts a mark into the picture's lower right corner.
void addMark(Node& picture, const char* frame, float scale)
{
    constexpr int above = 999;
    auto mark = Sprite::createWithSpriteFrameName(frame);
    const Size size = mark->getContentSize();
    mark->setScale(scale);
    // A mark of 40 by 40 at scale 1 lands at (30, -80). This fits a picture that reaches from -50
    // to 50 across and from 0 down to -100, with the mark placed by its centre.
    mark->setPosition((headSize.width - size.width * scale) / 2, size.height * scale / 2 - headSize.height);
    picture.addChild(mark, above);
}

Ref<Node> makeRow(const Entry& entry)
{
    Ref<Node> row = LayoutReader::read("head_node.ccbi").root;
    entry.picture->setPosition(110, 110);
    row->addChild(entry.picture);
    // Being in use goes before being locked, so a picture gets one mark at most.
    if (entry.isInUse)
        addMark(*entry.picture, "ty_02.png", 1);
    else if (entry.isLocked)
        addMark(*entry.picture, "ty_61.png", 0.7f);
    std::vector<std::string> lines = str_kit::split(entry.text, "#n");
    setLabel(*row, Name, lines.front());
    setLabel(*row, Detail, lines.size() > 1 ? lines[1] : "");
    setLabel(*row, State, Global::translate(entry.isInUse ? "head_in_use" : "head_use"));
    row->getChildByTag(Shade)->setVisible(entry.isLocked);
    auto* button = row->getChildByPath<MenuItemSprite>({ Buttons, useButton });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_46.png"));
    // What is in use needs no button. What is locked keeps its button, but disabled and with the
    // gray picture set above.
    button->setVisible(!entry.isInUse);
    button->setEnabled(!entry.isLocked);
    button->setHandler([use = entry.use](Object*) { use(); });
    return row;
}

} // namespace

void HeadSettingScene::open(Object*) { initAndSlideIn(zOnTop()); }

bool HeadSettingScene::init()
{
    if (!PagedScreen::init("head_title", { "player_head", "player_head_frame" }))
        return false;
    choose(FirstPage);
    return true;
}

Ref<Node> HeadSettingScene::makePage(Page page)
{
    m_lists[page] = BuildScrollView::create(pageSize(), page == FirstPage ? heads() : frames(), this, 3, {}, 5);
    m_lists[page]->setPosition(listLeft, 10);
    return m_lists[page];
}

void HeadSettingScene::flush(Page page)
{
    // A page that has not been shown has no list yet. It needs no update, since makePage reads the
    // player's state when it builds one.
    if (m_lists[page])
        m_lists[page]->reset(page == FirstPage ? heads() : frames(), this);
}

void HeadSettingScene::change(Object*, int code)
{
    switch (code) {
    case HeadHandler::eventHead:
    case PlayerPushes::eventHeadUnlocked:
        return flush(FirstPage);
    case HeadHandler::eventFrame:
    case PlayerPushes::eventChampion:
    case PlayerPushes::eventFrames:
    case PlayerPushes::eventMonthCard:
    // The VIP level decides both which frames are locked and how they are sorted, so a new level
    // means a new list.
    case Player::eventVipLevel:
        return flush(SecondPage);
    case LoginHandle::eventPlayerReplaced:
        flush(FirstPage);
        flush(SecondPage);
    }
}

Ref<Node> HeadSettingScene::createInfoNode(Object* sample)
{
    if (const auto* head = as<HeadIcon>(sample))
        return makeRow(describe(*head));
    const auto* frame = as<Frame>(sample);
    // An item that is neither a head nor a frame gives no row.
    return frame ? makeRow(describe(*frame)) : nullptr;
}

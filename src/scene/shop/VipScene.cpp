/*
 * Shows the player's VIP state above a list that describes his level and the ones above it. The
 * screen slides in only when init succeeds; init lets VipProgress fill the panel, puts its own
 * texts over that, and feeds the list with Line objects, which createInfoNode turns into cells.
 * The button closes the screen and runs the callback that was given to open.
 */
#include "scene/shop/VipScene.h"

#include "dialogs/OnTop.h"
#include "engine/draw/NineSlice.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/shop/ServerCashier.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/shop/VipProgress.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int listPlace = 3, caption = 13; // tags in vip.ccbi

struct Line : Object {
    Line(std::string text, bool isHeading)
        : text(std::move(text))
        , isHeading(isHeading)
    {
    }
    const std::string text;
    const bool isHeading;
};

// Gives a heading for each level, then one line for each part of its description between the "|"
// signs. From level 9 the list covers levels 9 and 10; from a level above the highest it is empty.
ListItems linesFrom(int level)
{
    ListItems lines;
    for (; level <= VipProgress::highestLevel; ++level) {
        std::string number = std::to_string(level);
        lines.push_back(make<Line>(Global::translate("vip_" + number), true));
        for (std::string& line : str_kit::split(Global::translate("VIP" + number), "|"))
            lines.push_back(make<Line>(std::move(line), false));
    }
    return lines;
}

} // namespace

void VipScene::open(Callback<> buyVip)
{
    auto screen = make<VipScene>();
    if (screen->init(std::move(buyVip)))
        screen->slideIn(zOnTop());
}

bool VipScene::init(Callback<> buyVip)
{
    if (!PagedScreen::init("vip_scene_title"))
        return false;
    m_buyVip = std::move(buyVip);
    Ref<Node> panel = LayoutReader::read("vip.ccbi", this).root;
    addChild(panel);
    showLevel(*panel);
    Node* place = panel->getChildByTag(listPlace);
    place->addChild(BuildScrollView::create(place->getContentSize(), linesFrom(Global::player->getUser_state()), this, 10));
    return true;
}

void VipScene::showLevel(Node& panel)
{
    constexpr int text = 5, highestText = 6;
    // This must run first, because it writes to the same labels whose text is replaced below.
    // Under the highest level the new text holds the gems still needed: a cost of 500 and 200 gems
    // give 300, with level + 1 as the goal.
    VipProgress::flushVipProgress(panel);
    const Player& player = *Global::player;
    int level = player.getUser_state();
    const bool isHighest = level >= VipProgress::highestLevel;
    std::string next = isHighest
        ? Global::translate("richMan")
        : Global::translate("nextVip", static_cast<long long>(Player::getVipCost(level) - player.getMaxGemNum()), level + 1);
    setLabel(panel, isHighest ? highestText : text, Global::translate("currentVip", level, next));
    setLabel(panel, caption, Global::translate(isHighest ? "muchMoreMoney" : "moreMoney"));
}

MenuItem::Handler VipScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "buyVip", { this, &VipScene::buyVip } } }, PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void VipScene::buyVip()
{
    close();
    m_buyVip();
}

void VipScene::change(Object* source, int code)
{
    // A change of resources from another source leaves the screen open.
    if (code == Island::eventResources && as<ServerCashier>(source))
        close();
}

Ref<Node> VipScene::createInfoNode(Object* item)
{
    constexpr float margin = 20, padding = 8;
    const auto* line = as<Line>(item);
    if (!line)
        return nullptr;
    // A heading gets no set width, while the other lines wrap within the list's width less a
    // margin on both sides. The cell's height depends on that wrapping, so it is read from the
    // finished label.
    auto label = line->isHeading ? Label::create(line->text, Global::globalDefaultFontBold, 26)
                                 : Label::create(line->text, Global::globalDefaultFont, 23, { listWidth - 2 * margin, 0 });
    label->setColor(line->isHeading ? Global::globalBlue : Global::globalOrange);
    float height = label->getContentSize().height + (line->isHeading ? 2 * padding : 0);
    auto cell = Node::create();
    cell->setContentSize(listWidth, height);
    label->setPosition(listWidth / 2, height / 2);
    cell->addChild(label, 1);
    if (line->isHeading) {
        auto band = NineSlice::createWithSpriteFrameName("ty_58.png");
        band->setContentSize(listWidth, height);
        band->setPosition(listWidth / 2, height / 2);
        // The band has order 0 and the label 1, so the band lies behind the text though it is
        // added later.
        cell->addChild(band);
    }
    return cell;
}

/*
 * Builds a popup with the reasons to join an alliance and two ways to the alliance list screen,
 * one of them straight to its founding page. The layout file gives the fixed parts, and addReasons
 * then adds a line for each reason and fits the panel's height to them. The popup also closes by
 * itself when a change event says that a membership has begun.
 */
#include "scene/chat/AllianceOffer.h"

#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Openable.h"
#include "kit/str_kit.h"
#include "scene/alliance/AllianceListScene.h"

using namespace engine;

namespace {
enum Part { Title = 1, Ground = 2, Closing = 9, Intro = 12 }; // nodes of alliance_about.ccbi
constexpr const char* screen = "AllianceListScene";
} // namespace

bool AllianceOffer::init()
{
    if (!PopupScreen::init("alliance_about.ccbi"))
        return false;
    setText(Title, Global::translate("chat_dialog_title"));
    addReasons();
    return true;
}

// Lists the reasons to join an alliance, and makes the panel as high as the list needs.
void AllianceOffer::addReasons()
{
    constexpr float indent = 44, textWidth = 420, gap = 16, buttons = 104;
    // The first part is the introduction and each later part gets a star: "A|B|C" gives the
    // introduction A and the two lines B and C.
    std::vector<std::string> reasons = str_kit::split(Global::translate("chat_dialog_tip"), "|");
    auto* intro = part<Label>({ Intro });
    intro->setString(reasons.front());
    std::vector<Node*> upper { part({ Title }), part({ Closing }), intro };
    // From here on y is the upper edge of the next line, as the anchor (0, 1) lets each text hang
    // down from its position.
    float y = intro->getPositionY() - intro->getContentSize().height - gap;
    for (std::size_t i = 1; i < reasons.size(); ++i) {
        auto text = Label::create(reasons[i], "Helvetica", 24, { textWidth, 0 }, HorizontalAlignment::Left);
        text->setAnchorPoint(0, 1);
        text->setPosition(intro->getPositionX() + indent, y);
        auto star = Sprite::createWithSpriteFrameName("special_flag.png");
        star->setPosition(intro->getPositionX() + indent / 2 - 4, y - 15);
        y -= text->getContentSize().height + gap;
        for (const Ref<Node>& node : { Ref<Node>(text), Ref<Node>(star) }) {
            m_root->addChild(node);
            upper.push_back(node.get());
        }
    }
    // What is left between the list's end and the 104 points kept for the buttons. With y = 150
    // spare is 46: the upper nodes move down by 46 and the panel loses 46 in height. A long list
    // makes spare negative, and the same lines then raise the nodes and the panel. Nodes that
    // aren't in upper keep their place above the lower edge.
    float spare = y - buttons;
    for (Node* node : upper)
        node->setPositionY(node->getPositionY() - spare);
    Size size { m_root->getContentSize().width, m_root->getContentSize().height - spare };
    m_root->setContentSize(size);
    part({ Ground })->setContentSize(size);
}

MenuItem::Handler AllianceOffer::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "closeItem", { this, &AllianceOffer::close } }, { "joinAlliance", { this, &AllianceOffer::joinAlliance } },
            { "createAlliance", { this, &AllianceOffer::createAlliance } } });
}

void AllianceOffer::change(Object*, int code)
{
    if (AllianceMembership::hasBegun(code))
        close();
}

void AllianceOffer::joinAlliance()
{
    // The function captures nothing, so it doesn't need the popup to be there still when it runs.
    closeThen([] { openScreen(screen); });
}

void AllianceOffer::createAlliance()
{
    closeThen([] { openScreen(screen, make<Integer>(AllianceListScene::foundingPage).get()); });
}

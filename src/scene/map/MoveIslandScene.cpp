#include "scene/map/MoveIslandScene.h"

#include "classLoad/ClassLoader.h"
#include "common/MapGrid.h"
#include "dialogs/OnTop.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/shop/IslandMoveHandle.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

Delegating<MoveIslandScene> moveIslandScene("MoveIslandScene");

constexpr Size fieldSize { 110, 60 };
constexpr int fieldFont = 38;
constexpr int placeX = 4;
constexpr int placeY = 5;

constexpr struct {
    int label;
    const char* text;
} captions[] = { { 1, "moveIslandPropTitle" }, { 2, "moveIslandMiaoshu1" }, { 3, "moveIslandMiaoshu2" }, { 6, "moveIslandGo" } };

} // namespace

void MoveIslandScene::open(Object*)
{
    if (init())
        show(zOnTop());
}

bool MoveIslandScene::init()
{
    if (!PopupScreen::init("islandMoveNode.ccbi"))
        return false;
    for (auto [label, text] : captions)
        setText(label, Global::translate(text));
    m_x = addField(placeX);
    m_y = addField(placeY);
    return true;
}

// The items from which the panel was opened close with it.
void MoveIslandScene::keyBackSingleClicked()
{
    close();
    CustomLayer::keyBackSingleClicked();
}

Ref<CoordinateField> MoveIslandScene::addField(int place)
{
    auto field = CoordinateField::create(fieldSize, fieldFont, NineSlice::createWithSpriteFrameName("ty_82.png"));
    field->setAnchorPoint(0.5f, 0.5f);
    field->setPosition(part({ place })->getPosition());
    m_root->addChild(field);
    return field;
}

MenuItem::Handler MoveIslandScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &MoveIslandScene::close } }, { "go", { this, &MoveIslandScene::go } } });
}

void MoveIslandScene::go()
{
    if (Global::player->getIsland()->getCurrentActionFleetNum(Global::player.get()) != 0) {
        showDialog("randomMoveIslandError1");
        return close();
    }
    const int column = m_x->getLast(); // reads the last numbers, since this tap closes the keyboard and empties the fields
    const int row = m_y->getLast();
    if (column == 0 || row == 0)
        return showDialog("islandMoveInputError");
    m_ordered = MapGrid::indexOf(column - 1, row - 1);
    make<IslandMoveByLocationHandle>()->moveTo(m_ordered, false);
}

// Closes the panel after a new login if the island has moved: the connection may have broken before the answer.
void MoveIslandScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced && Global::player->getIsLandIndex() == m_ordered)
        removeFromParent();
}

// Closes the panel only if the island has moved, so that the player can type another cell if this one is taken. The
// panel doesn't slide out, or a second tap would still reach its button.
void MoveIslandScene::changeI(Object*, int code, int)
{
    if (code == IslandMoveHandle::eventMoved)
        removeFromParent();
}

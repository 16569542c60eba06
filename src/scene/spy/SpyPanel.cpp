/*
 * Stacks a spy's panel from rows: a head read from a layout, then his skills by rising quality,
 * then a free row if SpySkillRow returns one. create() makes an empty node and leaves the filling
 * to flush(), which can run again on the same node because it first removes the old children. The
 * head is filled step by step with values, HP, equipment and buttons. Handlers and the HP refresh
 * keep the spy's id, not a reference to him, since they run long after the building is done.
 */
#include "scene/spy/SpyPanel.h"

#include "common/OpeningLevels.h"
#include "engine/draw/ProgressBar.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/spy/spySystem.h"
#include "scene/spy/SpySkillRow.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of spyDetailInfoNode.ccbi
enum Part {
    Buttons = 1,
    Slots = 3,
    Values = 4,
    Track = 7,
    HpText = 8,
    Ground = 9,
    Portrait = 10,
    TrainingText = 11,
    TrainingMark = 12,
    RankMark = 13
};
enum Value { Attack = 1, Hp, Speed, Experience, MoreAttack, MoreHp, MoreSpeed };
enum Button { Career = 1, Training, PortraitArea, Equipment };

constexpr Color3 white { 255, 255, 255 };
constexpr Color3 cyan { 0, 252, 255 }; // colour of values that skills or training raise
constexpr float gap = 5;

void openFor(const char* screen, int spyId) { openScreen(screen, make<Integer>(spyId).get()); }

// Each label shows the value with its percentage added, and what the suitcase adds stands apart.
// Integer division drops fractions: a value of 250 with 15 percent gives 3750 / 100 = 37, so the
// label reads 287.
void showValues(Node& root, const spyInfo& spy)
{
    static constexpr struct {
        SpyStat stat;
        int label;
        int more; // label for what the suitcase adds
    } places[] { { SpyStat::Attack, Attack, MoreAttack }, { SpyStat::Hp, Hp, MoreHp }, { SpyStat::Speed, Speed, MoreSpeed } };
    Node* values = root.getChildByTag(Values);
    for (const auto& place : places) {
        int value = spy.getValue(place.stat);
        int bonus = value * spy.getPercent(place.stat) / 100;
        // The suitcase's percentage applies to the equipment's value alone, not to the spy's
        // total: 90 from equipment at 25 percent gives "+22".
        int packed = spy.getEquipmentValue(place.stat) * spy.getSuitcasePercent() / 100;
        auto* label = values->getChildByTag<Label>(place.label);
        label->setString(std::to_string(value + bonus));
        // The colour follows the rounded bonus, not the percentage. With a value of 10 and 5
        // percent the bonus is 0, so the label stays white.
        label->setColor(bonus ? cyan : white);
        auto* more = values->getChildByTag<Label>(place.more);
        more->setString(packed ? "+" + std::to_string(packed) : "");
        placeBehind(*more, *label, 4);
    }
    setLabel(*values, Experience, formatText("%d/min", spy.getGainExp()));
}

void fillHp(ProgressBar& bar, Label& text, const spyInfo& spy)
{
    // At least 1, so that the division below can't be by zero.
    int most = std::max(spy.getHpWithSkillBuff(), 1);
    // 100LL makes the product 64 bits wide, so large HP don't overflow. The clamp keeps a sliver
    // visible: 1 of 400 HP gives 0 and is shown as 1%, and so is a spy without HP.
    int percent = std::clamp(static_cast<int>(100LL * spy.getCurHP() / most), 1, 100);
    bar.setPercentage(static_cast<float>(percent));
    text.setString(std::to_string(percent) + "%");
}

// Shows the spy's HP and keeps it up to date, since he may heal while the panel is open.
void showHp(Node& root, const spyInfo& spy)
{
    // The picture is chosen once, while the refresh changes only the length and the text. It stays
    // the same until flush() builds the panel again.
    auto bar = ProgressBar::createWithSpriteFrameName(spy.isWhole() ? "ty_29.png" : "jindu_ty_2.png");
    bar->setPosition(root.getChildByTag(Track)->getPosition());
    bar->setScale(320 / bar->getContentSize().width, 0.8f * 20 / bar->getContentSize().height);
    root.addChild(bar, 1);
    // The bar must already be in root, because the callback reaches the HP label through the bar's
    // parent. If the spy is no longer found, the last values stay.
    keepFresh(Ref<Node>(bar), [id = spy.getTheId()](Node& node) {
        if (const spyInfo* shown = spySystem::instance().getOneSpyById(id))
            fillHp(*as<ProgressBar>(&node), *node.getParent()->getChildByTag<Label>(HpText), *shown);
    });
}

void showEquipment(Node& root, const spyInfo& spy)
{
    constexpr float first = 286, distance = 86, y = 132;
    Node* menu = root.getChildByTag(Slots);
    // Slots run from left to right in the order of the array: the third piece stands at 286 + 2 *
    // 86 = 458.
    float x = first;
    for (const auto& piece : spy.getTheEquipmentArray()) {
        auto floor = Sprite::createWithSpriteFrameName("spy_equipment_public_floor_" + std::to_string(piece->getRank()) + ".png");
        Size size = floor->getContentSize();
        auto picture = Sprite::createWithSpriteFrameName(piece->getImageName());
        picture->setPosition(size.width / 2, size.height / 2 + 4);
        picture->setScale(0.8f);
        floor->addChild(picture);
        auto level = Label::create("Lv." + std::to_string(piece->getLevel()), Global::globalDefaultFontBold, 16);
        level->setPosition(size.width / 2, 11);
        floor->addChild(level);
        auto slot = MenuItemSprite::create(floor, floor, nullptr, [id = spy.getTheId()](Object*) { openFor("spyEquipmentScene", id); });
        slot->setPosition(x, y);
        menu->addChild(slot);
        x += distance;
    }
}

// Looks the spy up at the tap, so a rank gained since the panel was built counts. A spy who is
// gone leads to the same tip as one whose rank is too low.
void train(int spyId)
{
    const spyInfo* spy = spySystem::instance().getOneSpyById(spyId);
    if (spy && spy->getRank() >= OpeningLevels::spyForTraining)
        return openFor("spyTrainingMainScene", spyId);
    showDialog("spy_train_limit_tip");
}

void showButtons(Node& root, const spyInfo& spy)
{
    constexpr int lowestRank = 2;
    int id = spy.getTheId();
    // bind() is used only within this call, so it may hold root by reference. The handlers outlive
    // the call and therefore copy the id.
    auto bind = [&root](Button button, MenuItem::Handler handler) {
        root.getChildByPath<MenuItem>({ Buttons, button })->setHandler(std::move(handler));
    };
    bind(Career, [id](Object*) { openFor("spyInfoDetailScene", id); });
    bind(PortraitArea, [id](Object*) { openFor("spyInfoDetailScene", id); });
    bind(Equipment, [id](Object*) { openFor("spyEquipmentScene", id); });
    bind(Training, [id](Object*) { train(id); });
    // This limit decides only what is visible; train() checks OpeningLevels::spyForTraining for
    // itself.
    root.getChildByPath({ Buttons, Training })->setVisible(spy.getRank() >= lowestRank);
    root.getChildByTag(TrainingText)->setVisible(spy.getRank() >= lowestRank);
    root.getChildByTag(TrainingMark)->setVisible(spy.IsHaveTrainingNoChoice());
    root.getChildByTag(RankMark)->setVisible(spySystem::canRise(spy));
    for (int mark : { TrainingMark, RankMark })
        bobMark(root.getChildByTag(mark));
}

Ref<Node> createHead(const spyInfo& spy)
{
    Ref<Node> root = LayoutReader::read("spyDetailInfoNode.ccbi").root;
    root->getChildByTag<Sprite>(Ground)->setSpriteFrame("spy_big_image_bg_" + std::to_string(spy.getRank()) + ".png");
    root->getChildByTag<Sprite>(Portrait)->setSpriteFrame(spy.getBigImageName());
    showValues(*root, spy);
    showHp(*root, spy);
    showEquipment(*root, spy);
    showButtons(*root, spy);
    return root;
}

} // namespace

Ref<Node> SpyPanel::create(const spyInfo& spy)
{
    auto panel = Node::create();
    flush(*panel, spy);
    return panel;
}

void SpyPanel::flush(Node& panel, const spyInfo& spy)
{
    panel.removeAllChildren();
    std::vector<Ref<Node>> rows { createHead(spy) };
    std::vector<Ref<spySkill>> skills = spy.getTheSkillArray();
    // Sorts a local vector, so the spy's own array keeps its order. Skills of equal quality stay
    // in the order in which he has them.
    std::ranges::stable_sort(skills, {}, [](const auto& skill) { return skill->getQuality(); });
    for (const auto& skill : skills)
        rows.push_back(SpySkillRow::create(spy, *skill));
    if (Ref<Node> free = SpySkillRow::createFree(spy))
        rows.push_back(free);
    // The total is needed first, because y grows upwards and the rows are placed from the top
    // down. Rows of 300 and 80 give 305 + 85 = 390; the first then stands at y = 90 and the second
    // at y = 5, which leaves a gap below each.
    float height = 0;
    for (const Ref<Node>& row : rows)
        height += row->getContentSize().height + gap;
    panel.setContentSize(rows.front()->getContentSize().width, height);
    for (const Ref<Node>& row : rows) {
        height -= row->getContentSize().height + gap;
        row->setPosition(0, height + gap);
        panel.addChild(row);
    }
}

#pragma once

#include "game/core/Openable.h"
#include "game/ship/EquipmentItem.h"
#include "scene/PagedScreen.h"

#include <optional>

namespace engine {
class Label;
class Sprite;
} // namespace engine

// The base of the screens that train a piece of equipment or lift it to its next tier: a tab for each type of ships, and the
// piece that the player has chosen
class PieceScreen : public PagedScreen, public Openable {
public:
    // The parameter is an Integer: the index of a type of ships, 0 to 4.
    void open(engine::Object* parameter) override;
    void onEnter() override;
    void onExit() override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void changeFleetType(int index);

protected:
    static constexpr engine::Color3 better { 10, 255, 10 }; // of what a piece would gain
    using PagedScreen::init;
    bool init(const char* title, const char* document);
    // Whether an order is on its way, or its success is being shown. While this is so, the player can't change anything.
    virtual bool isBusy() const = 0;
    virtual void choosePiece() = 0;
    virtual void showPiece() = 0;

    void take(std::optional<EquipmentItem> item);
    engine::Ref<Equipment> getPiece() const { return m_piece ? m_piece->piece() : nullptr; }
    int getFleetType() const { return m_fleetType; }
    // Plays an animation once. With a loopTag, it repeats until the node with this tag is removed.
    void play(const char* animation, engine::Point place, int loopTag = 0, float scale = 1);
    engine::Point placeOfSlot(int slot) const; // the slot is 1 to 5
    // Flashes the filled slots one after another, until they are emptied. Returns how many seconds that takes.
    float flashSlots();
    void showCost(int props);
    static void showGrowth(engine::Label& text, const std::string& growth);
    static void addGains(
        engine::Node& place, const Equipment& piece, int level, const Equipment* compared = nullptr, int comparedLevel = 0);

    // Tags of equipAdvance.ccbi and equipUpSteps.ccbi
    enum Part { SlotMenu = 8, SlotContents, Cost, Buttons };
    static constexpr int orderButton = 1;
    static constexpr int slots = 5;

    engine::Ref<engine::Node> m_content;

private:
    void mark(const engine::Ref<Equipment>& piece); // so that nothing offers the chosen piece for another use

    engine::Ref<engine::Node> m_tabs;
    int m_fleetType = 1;
    std::optional<EquipmentItem> m_piece;
    engine::Weak<Equipment> m_marked;
};

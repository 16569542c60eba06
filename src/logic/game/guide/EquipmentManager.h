#pragma once

#include "client/ChangeListener.h"
#include "game/guide/EquipmentEvent.h"
#include "game/guide/GuideDriver.h"

// The tutorial of the workshop: the player puts on a piece of equipment, trains it and lifts it to its next tier.
//
// The player practises with lent things, which only the game's copy of him has. The server hears how far he is, and sends
// what he really owns at the end.
class EquipmentManager : public GuideDriver, public client::ChangeListener {
public:
    enum Lesson { Wear, Train, LiftUp, lessons };
    // Fired by changeO with `true`, both as the tutorial begins and as it ends, so that the screens of its lessons close
    static constexpr int eventOver = 1311;

    // Opens the workshop, and begins the tutorial unless that is over.
    static void openWorkshop();
    // Begins the tutorial. Returns false if nothing is left to teach.
    static bool equipmentAction();
    static bool isFinish();
    // Ends the tutorial when the game is entered anew or left. The next visit to the workshop goes on with it.
    static void leave() { equipmentManager = nullptr; }
    // Whether the tutorial runs. The server's news of the player's things are ignored then, or they would take the lent
    // things away.
    static bool isGuide() { return equipmentManager != nullptr; }
    // Carries out a lesson instead of sending an order. Returns false if no tutorial runs, so that the order has to be
    // sent.
    static bool practise(Lesson lesson);
    // Name of the device's setting that holds a role's progress in the tutorial
    static std::string markKey(const std::string& role);

    EquipmentManager();
    ~EquipmentManager() override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    void nextGuide() override;
    void corner() override { skipEvent(); }
    void lost() override { begin(); }

private:
    static int getMark();
    static int getEventNum();
    static void saveEquipmentIndex(int index, bool finished);
    static void finish();

    void begin();
    void showEquipmentTips(int pane);
    void skipEvent();

    static engine::Ref<EquipmentManager> equipmentManager;
};

#pragma once

#include "client/ChangeListener.h"
#include "game/guide/EquipmentEvent.h"
#include "game/guide/GuideDriver.h"

// The tutorial of the workshop: a piece of equipment is worn, trained and lifted to its next tier.
//
// It is played with lent things on the game's copy of the player. The server only hears how far he is, and tells anew at the
// end what he owns.
class EquipmentManager : public GuideDriver, public client::ChangeListener {
public:
    enum Lesson { Wear, Train, LiftUp, lessons };
    static constexpr int eventOver = 1311; // changeO with a Bool: the screens of the lessons close

    // Opens the workshop, with the tutorial where that isn't over.
    static void openWorkshop();
    // False where there is nothing left to teach.
    static bool equipmentAction();
    static bool isFinish();
    // A main screen without the workshop comes. The next visit to the workshop goes on there.
    static void leave() { equipmentManager = nullptr; }
    // The server's news about what the player owns would take the lent things away.
    static bool isGuide() { return equipmentManager != nullptr; }
    // In place of an order; false where no tutorial runs, and the order is to be sent.
    static bool practise(Lesson lesson);
    // Where the device keeps how far a role is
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

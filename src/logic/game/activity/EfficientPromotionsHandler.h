#pragma once

#include "common/PromotionKind.h"
#include "engine/base/Object.h"
#include "game/activity/EfficientPromotion.h"
#include "game/core/DataAccessCallBack_.h"

#include <vector>

namespace engine {
class Node;
}

// Asks the server for what is on now, and keeps the lists: promotions, each with its end, and the server's bulletins.
class EfficientPromotionsHandler : public engine::Object, public DataAccessCallBack_ {
public:
    // The main screen's icon shows one of these three: there is something new, the player has seen all that is on, or nothing
    // is on.
    static constexpr int eventNews = 1189;
    static constexpr int eventKnown = 1190;
    static constexpr int eventNothing = 1191;
    static constexpr int eventBulletins = 1198;
    static constexpr int eventReplaced = 1195; // fired when promotions have come or gone

    static constexpr int limitedOffers = PromotionKind::WhileStocksLast;
    static constexpr int sale = PromotionKind::Sale;
    static constexpr int doubleDonation = PromotionKind::DoubleDonations;

    static inline std::vector<engine::Ref<EfficientPromotion>> m_promotionArray;
    static inline std::vector<engine::Ref<EfficientPromotion>> m_bulletinArray; // newest first
    static inline engine::Ref<EfficientPromotion> luckDrawPromotion; // the lottery for gems; null while it isn't on
    static inline int luckDrawCountLimit = -1;
    static inline int luckyLottoCountLimit = -1;

    void getEfficientPromotionsFromServer();
    void action(client::ActionEvent& event) override;

    // `byteReadData` replaces the list of promotions, `byteReadBulletinData` the list of bulletins.
    static void byteReadData(client::IoBuffer* buffer);
    static void byteReadBulletinData(client::IoBuffer* buffer);
    // Notes on this device that the player has read a bulletin that came with its text, since the server isn't told.
    static void noteRead(EfficientPromotion& bulletin);
    static bool areBulletinsRead(); // false while there are no bulletins
    // Takes promotions that are over from the list, and tells the screens that show them. Some kinds stay until the server sends
    // a new list.
    static void dropEnded();
    // Takes ended sales and rebates from the list when the server has sent the player anew, since dropEnded would end his new ones
    // with them.
    static void forgetEndedOffers();
    // Lists the activities that have a record anew, after the records have changed.
    static void renewActivities();
    // Inserts a bulletin by the time when it was sent, unless the list already has it.
    static void fluseSort(const engine::Ref<EfficientPromotion>& bulletin);
    static void flushIconStatic();
    // Whether the player has yet to see this promotion on this device. A later round of an activity counts as new again.
    static bool isNew(const EfficientPromotion& promotion);
    static bool hasNew();
    // Whether the player can claim a reward of the promotion now, as far as the game has been told
    static bool hasClaim(const EfficientPromotion& promotion);
    static bool hasClaim();
    // Notes that the player sees the list of promotions now, so that none in it counts as new any more.
    static void noteSeen();
    // Tells the screens that the list has changed although the game hasn't asked for it.
    static void tellNews();

    static EfficientPromotion* find(int id);
    // Seconds until the promotion ends; 0 if it isn't on
    static int secondsLeft(int id);

    // Lets the lights on an activity's screen flash up as it opens.
    static void enterSceneAction(engine::Node* screen);
};

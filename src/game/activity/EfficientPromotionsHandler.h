#pragma once

#include "common/PromotionKind.h"
#include "engine/base/Object.h"
#include "game/activity/EfficientPromotion.h"
#include "game/core/DataAccessCallBack_.h"

#include <vector>

namespace engine {
class Node;
}

// What is on now: promotions, each with its end, and the server's bulletins.
class EfficientPromotionsHandler : public engine::Object, public DataAccessCallBack_ {
public:
    // The main screen's icon: something new is on, the player knows it already, nothing is on.
    static constexpr int eventNews = 1189;
    static constexpr int eventKnown = 1190;
    static constexpr int eventNothing = 1191;
    static constexpr int eventBulletins = 1198;
    static constexpr int eventReplaced = 1195; // the list of what is on

    // Promotions that the shop follows
    static constexpr int limitedOffers = PromotionKind::WhileStocksLast;
    static constexpr int sale = PromotionKind::Sale;
    static constexpr int doubleDonation = PromotionKind::DoubleDonations; // to alliances

    static inline std::vector<engine::Ref<EfficientPromotion>> m_promotionArray;
    static inline std::vector<engine::Ref<EfficientPromotion>> m_bulletinArray; // newest first
    static inline engine::Ref<EfficientPromotion> luckDrawPromotion; // null while there is none
    static inline int luckDrawCountLimit = -1;
    static inline int luckyLottoCountLimit = -1;

    void getEfficientPromotionsFromServer();
    void action(client::ActionEvent& event) override;

    // Each replaces its list.
    static void byteReadData(client::IoBuffer* buffer);
    static void byteReadBulletinData(client::IoBuffer* buffer);
    // One that was pushed comes with its text, so the server never hears that he has read it.
    static void noteRead(EfficientPromotion& bulletin);
    static bool areBulletinsRead(); // all of the list, which is there
    // What is over goes, with what belongs to it. Some rows stay until the server lists anew.
    static void dropEnded();
    // The rows of the player's own activities, after their records have changed
    static void renewActivities();
    // Leaves out one that is there already.
    static void fluseSort(const engine::Ref<EfficientPromotion>& bulletin);
    static void flushIconStatic();
    // That this one is on the player hasn't seen yet, on this device. A later round of an activity is new again.
    static bool isNew(const EfficientPromotion& promotion);
    static bool hasNew();
    // Whether he can claim something there now, as far as the game has been told
    static bool hasClaim(const EfficientPromotion& promotion);
    static bool hasClaim();
    // He sees the list now.
    static void noteSeen();
    // The list has changed without having been asked for.
    static void tellNews();

    static EfficientPromotion* find(int id);
    // Seconds until it ends; 0 where it isn't on.
    static int secondsLeft(int id);

    // The lights that flash up on an activity's screen as it opens.
    static void enterSceneAction(engine::Node* screen);
};

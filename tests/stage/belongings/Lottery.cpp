#include "stage/Belongings.h"

#include "game/activity/LotteryROA_Manager.h"
#include "sample/role/Player.h"

static Owned lottery([](Player& player, Belongings& all) {
    all["small draws that wait"] = player.getLowLottoFlag();
    all["grand draws that wait"] = player.getHighLottoFlag();
    all["lucky draws"] = player.getLuckDrawCount();
    all["lucky lottos"] = player.getLuckyLottoCount();
    all["own wheel's spins"] = LotteryROA_Manager::instance().getCurLotteryTime();
});

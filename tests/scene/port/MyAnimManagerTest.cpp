/*
 * Starts the rain over a port wider than the screen, moves the port, and counts bright pixels in
 * each quarter of the picture.
 */
#include "scene/port/MyAnimManager.h"
#include "stage/GameStage.h"
#include "stage/Picture.h"

using namespace engine;

using MyAnimManagerTest = GameStage;

TEST_F(MyAnimManagerTest, ItRainsWhereverThePlayerLooks)
{
    auto port = Node::create();
    port->setContentSize(1800, 1500);
    scene->addChild(port);
    MyAnimManager::sharedAnimManager()->addWeatherEffect(1, port.get(), 1);
    pass(3);
    // At -1160, the right edge of the port lies at 1800 - 1160 = 640.
    for (float x : { 0.f, -600.f, -1160.f }) {
        port->setPosition(x, -300);
        Image picture = currentPicture();
        for (int column = 0; column < picture.width; column += picture.width / 4) {
            int drops = 0;
            // A pixel has four values, and the first one decides whether it counts.
            for (int y = 0; y < picture.height; ++y)
                for (int i = column; i < column + picture.width / 4; ++i)
                    drops += picture.pixels[(static_cast<std::size_t>(y) * picture.width + i) * 4] > 40;
            EXPECT_GT(drops, 20) << x << " " << column;
        }
    }
}

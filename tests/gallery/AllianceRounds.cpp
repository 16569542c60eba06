// Pages about the war that two alliances fight in rounds

#include "gallery/GamePage.h"

#include "client/IoBuffer.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "game/alliancewar/Player_AllianceWar.h"
#include "game/core/Openable.h"
#include "scene/alliancewar/NewAllianceWarFleet.h"
#include "scene/alliancewar/NewAllianceWarMemberShow.h"
#include "scene/alliancewar/NewAllianceWarPkScene.h"
#include "scene/alliancewar/NewAllianceWar_RankLayer.h"

using namespace engine;
using client::IoBuffer;
using War = NewAllianceWarManager;

namespace {

// The id of the player's alliance in all the data below; the enemy is own + 1, which is 8.
constexpr int own = 7;
constexpr const char* names[] { "Admiral Practice", "Captain Practice", "Morwenna Pascoe", "Dunstan Veracruz", "Ines Calder" };

// number is an index into names, so it must be 0 to 4. The byte falls by 7 with each, from 60 to
// 32.
void writeFighter(IoBuffer& buffer, int number)
{
    buffer.writeByte(60 - 7 * number);
    buffer.writeUtf(names[number]);
}

void writeHead(IoBuffer& buffer, int number)
{
    buffer.writeInt(50001 + number);
    buffer.writeInt(51001 + number);
}

// Writes one fight between the fighters number - 1 and number. Five names therefore allow the
// fights 1 to 4, and 0 would reach before the start of the array. Only the second fight writes
// false for its boolean.
void writeFight(IoBuffer& buffer, int number, bool isOwnAttack)
{
    for (int value : { 2, number })
        buffer.writeByte(value);
    buffer.writeInt(1);
    // Names the attacking side: 7 if the player's alliance attacks, 8 if the enemy does.
    buffer.writeInt(isOwnAttack ? own : own + 1);
    writeFighter(buffer, number - 1);
    buffer.writeBoolean(number != 2);
    writeHead(buffer, number - 1);
    writeFighter(buffer, number);
    writeHead(buffer, number);
}

// Writes both alliances, the player's first, then the state of the rounds and the fights. The last
// value of the first group of integers, own + 1, already belongs to the enemy.
void writeWar(IoBuffer& buffer, int round)
{
    buffer.writeInt(own);
    buffer.writeUtf("");
    buffer.writeUtf("Port Royal");
    for (int value : { 12, 1234567, own + 1 })
        buffer.writeInt(value);
    buffer.writeUtf("Tar and Feathers");
    buffer.writeUtf("Black Reef");
    for (int value : { 11, 1198000 })
        buffer.writeInt(value);
    buffer.writeBoolean(false);
    for (int value : { 5, 7 })
        buffer.writeInt(value);
    // False only in round 4, the last of the four that the next line announces.
    buffer.writeBoolean(round != 4);
    for (int value : { round, 4 })
        buffer.writeInt(value);
    // This count and the loop's condition must agree. Before the first round both give no fights,
    // and from round 1 on both give four, of which 1 and 3 are the player's attacks.
    buffer.writeByte(round > 0 ? 4 : 0);
    for (int number = 1; round > 0 && number <= 4; ++number)
        writeFight(buffer, number, number % 2 == 1);
}

// Brings the war's manager to a stage by feeding it a message. Without enrolment the message ends
// after three fields; with it, the stage decides what follows: two values for enrolment, three for
// matching, the whole war for any other. The manager is a single shared instance, so its state
// stays until the next call.
void goTo(HegemonyStage::Stage stage, bool hasEnrolled, int round = 0)
{
    IoBuffer buffer;
    buffer.writeByte(stage);
    buffer.writeInt(0);
    buffer.writeBoolean(hasEnrolled);
    if (hasEnrolled) {
        buffer.writeInt(own);
        if (stage == War::Enrolment) {
            buffer.writeBoolean(round > 0);
            buffer.writeInt(3);
        } else if (stage == War::Matching) {
            for (int value : { 12, 1234567 })
                buffer.writeInt(value);
            buffer.writeUtf("Port Royal");
        } else
            writeWar(buffer, round);
    }
    War::getInstance().bytesReadData(&buffer);
}

void openWar() { openScreen("NewAllianceWarScene"); }

// Makes a page function that sets the war's stage and then calls show, in that order, because the
// screens read the manager. All arguments are captured by value, since the page is opened long
// after at() has returned.
std::function<void(Layer&)> at(HegemonyStage::Stage stage, bool hasEnrolled, int round, void (*show)())
{
    return [=](Layer& page) {
        asAdmiral(page, [=](Node&) {
            goTo(stage, hasEnrolled, round);
            show();
        });
    };
}

void showRanks()
{
    constexpr int fighters = 23;
    IoBuffer buffer;
    for (int side : { 0, 1 }) {
        buffer.writeByte(fighters);
        for (int i = 0; i < fighters; ++i) {
            // The two sides start at different names: the first begins with names[0], the second
            // with names[1]. From the sixth fighter on, the names are numbered.
            buffer.writeUtf(i < 5 ? names[(i + side) % 5] : "Fighter " + std::to_string(i));
            // All three values fall down the list. The last is an integer division: 3 for the
            // first six fighters, then 2, 1, and 0 for the final five.
            for (int value : { 480000 - 11000 * i, 900 - 30 * i, (fighters - i) / 6 })
                buffer.writeInt(value);
        }
    }
    // The ranks must be read before the layer is shown, as show() is given no data itself.
    War::getInstance().bytesReadRanks(&buffer);
    NewAllianceWar_RankLayer::show();
}

void showTeam()
{
    NewAllianceWarMemberShow::Fighters fighters;
    for (int i = 0; i < 14; ++i) {
        // Each fighter reads a message of its own, so the buffer starts afresh on every pass. Five
        // names serve 14 fighters in turn, and the boolean is true for 2, 6 and 10.
        IoBuffer buffer;
        buffer.writeUtf(names[i % 5]);
        for (int value : { 480000 - 11000 * i, 60 - i, 50001 + i % 6, 51001 + i % 4 })
            buffer.writeInt(value);
        buffer.writeBoolean(i % 4 == 2);
        fighters.push_back(make<Player_AllianceWar>());
        fighters.back()->bytesRead(&buffer);
    }
    NewAllianceWarMemberShow::create("Tar and Feathers", fighters)->show();
}

Page enrolment("Alliances' war: enrolment", at(War::Enrolment, false, 0, openWar));
Page joining("Alliances' war: joining in", at(War::Enrolment, true, 0, openWar));
Page matching("Alliances' war: an enemy is looked for", at(War::Matching, true, 0, openWar));
Page result("Alliances' war: the result", at(War::Finished, true, 4, openWar));
Page fleet("Alliances' war: the player's fleet", at(War::Enrolment, true, 0, [] { NewAllianceWarFleet::create()->show(); }));
Page rounds("Alliances' war: rounds", at(War::Fighting, true, 2, NewAllianceWarPkScene::show));
// Round 0 means that the war is matched but has no fights yet.
Page firstRound("Alliances' war: before the first round", at(War::Fighting, true, 0, NewAllianceWarPkScene::show));
Page ranks("Alliances' war: rankings", at(War::Finished, true, 4, showRanks));
Page team("Alliances' war: fighters", at(War::Finished, true, 4, showTeam));

} // namespace

#include "game/login/GameVerificationManager.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/DownloadUtilities.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/random_kit.h"
#include "sample/role/Player.h"

#include <string_view>

using namespace engine;

namespace {

// Letters and digits without those that look alike
constexpr std::string_view alphabet = "abcdefghijkmnpqrstuvwxyzABCDEFGHIJKMNPQRSTUVWXYZ23456789";
constexpr std::size_t codeLength = 4;

char anyCharacter() { return alphabet[static_cast<std::size_t>(randomBelow(static_cast<int>(alphabet.size())))]; }

void changeCharacter(std::string& code, std::size_t place)
{
    char former = code[place];
    while (code[place] == former)
        code[place] = anyCharacter();
}

// Makes a wrong answer that looks like the code: one or two of its characters are others.
std::string nearly(std::string code)
{
    int first = randomBelow(codeLength);
    changeCharacter(code, static_cast<std::size_t>(first));
    if (randomBelow(2))
        changeCharacter(code, static_cast<std::size_t>(first + 1 + randomBelow(codeLength - 1)) % codeLength);
    return code;
}

} // namespace

GameVerificationManager::Question GameVerificationManager::myGenerateOneNewQuestion()
{
    Question question;
    for (std::size_t i = 0; i < codeLength; ++i)
        question.code += anyCharacter();
    for (std::string& option : question.options)
        option = nearly(question.code);
    question.right = randomBelow(static_cast<int>(question.options.size()));
    question.options[static_cast<std::size_t>(question.right)] = question.code;
    return question;
}

void GameVerificationManager::bytesRead(client::IoBuffer& demand)
{
    m_countRequired = demand.readInt();
    m_timeForAnswer = demand.readInt();
    demand.readInt(); // skips the most right answers that the server ever demands
}

void GameVerificationManager::transmit(client::Connect&, client::IoBuffer& push)
{
    if (!Global::player || push.readUnsignedByte() != VerificationPush::Demand)
        return;
    bytesRead(push);
    if (!Global::hasCreatedMainScene)
        waiting = this;
    fire(eventDemanded, this);
}

void GameVerificationManager::sendGameVerificationResultToServer(bool passed)
{
    order(ServerPort::verification,
        command(VerificationRequest::ReportResult)
            .byte(passed)
            .text(DownloadUtilities::myGetMd5CodeWithString(std::to_string(Global::player->getId()) + (passed ? "1" : "0"))));
}

void GameVerificationManager::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    bytesRead(*event.reply());
    fire(eventReported, this);
}

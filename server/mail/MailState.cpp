/*
 * Builds mails and writes them for the game's client in two parts. writeHead() writes the fields
 * that come first, in a layout that depends on the mail's type, while writeDetails() writes the
 * stored bytes of a report. No field names go along, so the order of the writes is the format
 * itself.
 */
#include "server/mail/MailState.h"

#include "server/LocalTime.h"

#include <utility>

namespace practice {

MailState MailState::notice(std::string title, std::string text, int sentAt)
{
    return { .type = MailType::SystemMail, .title = std::move(title), .sender = "Headquarters", .text = std::move(text), .sentAt = sentAt };
}

void MailState::writeHead(client::IoBuffer& buffer) const
{
    buffer.writeByte(type);
    buffer.writeInt(id);
    buffer.writeInt(sentAt);
    if (type == MailType::Report) {
        buffer.writeByte(kind);
        buffer.writeByte(isRead);
        buffer.writeByte(fightType);
        buffer.writeShort(islandSid);
        return buffer.writeUtf(target);
    }
    if (type == MailType::TorpedoReport) {
        buffer.writeByte(kind);
        buffer.writeByte(isRead);
        return buffer.writeUtf(target);
    }
    if (isDuel()) {
        buffer.writeByte(isRead);
        buffer.writeByte(fightType);
        buffer.writeUtf(target);
        // An arena report ends here, after the target; only a plunder report carries isWon as
        // well.
        if (type == MailType::PlunderReport)
            buffer.writeBoolean(isWon);
        return;
    }
    buffer.writeUtf(title);
    buffer.writeUtf(sender);
    buffer.writeUtf(receiver);
    buffer.writeByte(isRead);
    buffer.writeUtf(""); // the text comes when the player opens the mail
    buffer.writeInt(isForAll);
    if (type == MailType::WarDeclaration) {
        // Sends the time left instead of the moment, so the number turns negative once endsAt has
        // passed.
        buffer.writeInt(endsAt - now());
        buffer.writeBoolean(isTaken);
    }
    if (type != MailType::SystemMail && type != MailType::SystemMail2)
        return;
    buffer.writeBoolean(isTaken);
    writeRewards(buffer, rewards);
}

// Keeps only what is still unread, so whatever the caller has read from the buffer before is
// missing from the details.
void MailState::setDetails(const client::IoBuffer& buffer) { details = digitsOf(buffer.unread()); }
std::string MailState::getDetails() const { return bytesOf(details); }

void MailState::writeDetails(client::IoBuffer& buffer) const
{
    std::string bytes = getDetails();
    buffer.write(bytes.data(), static_cast<int>(bytes.size()));
}

} // namespace practice

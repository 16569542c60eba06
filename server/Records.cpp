/*
 * Turns bytes and rewards into or out of text, and writes fleets and rewards as lists with a
 * leading count byte.
 */
#include "server/Records.h"

#include "kit/str_kit.h"

namespace practice {

using client::IoBuffer;

std::string digitsOf(std::string_view bytes)
{
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (char byte : bytes) {
        // Where char is signed, bytes from 128 up would otherwise give a negative index.
        auto value = static_cast<unsigned char>(byte);
        text += { digits[value >> 4], digits[value & 15] };
    }
    return text;
}

std::string bytesOf(std::string_view digits)
{
    std::string bytes;
    // Drops an odd last digit: "2f7" gives the single byte 0x2f. std::stoi throws if a pair
    // doesn't start with a hexadecimal digit.
    for (std::size_t i = 0; i + 1 < digits.size(); i += 2)
        bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}

std::vector<RewardState> rewardsIn(const std::string& text)
{
    std::vector<RewardState> rewards;
    for (const std::string& entry : str_kit::split(text, ":")) {
        std::vector<int> numbers;
        str_kit::setIntArrayContent(numbers, entry, ",");
        // The amount comes last in the text but second in RewardState: "8,2051,1" becomes type 8,
        // amount 1, sid 2051. Entries with any other count of numbers are skipped.
        if (numbers.size() == 2)
            rewards.push_back({ numbers[0], numbers[1], 0 });
        else if (numbers.size() == 3)
            rewards.push_back({ numbers[0], numbers[2], numbers[1] });
    }
    return rewards;
}

void writeFleets(IoBuffer& buffer, const std::vector<FleetState>& fleets)
{
    writeList(buffer, &IoBuffer::writeByte, fleets, [&](const FleetState& fleet) {
        buffer.writeShort(fleet.sid);
        buffer.writeShort(fleet.count);
        buffer.writeByte(fleet.slot);
    });
}

void writeRewards(IoBuffer& buffer, const std::vector<RewardState>& rewards)
{
    writeList(buffer, &IoBuffer::writeByte, rewards, [&](const RewardState& reward) {
        buffer.writeByte(reward.type);
        // Entries vary in length. The flag and the sid are written only under these conditions, so
        // a reader has to apply the same ones.
        if (reward.type == RewardType::Experience)
            buffer.writeBoolean(reward.isRaised);
        buffer.writeLongLong(reward.amount);
        if (reward.amount != 0 && RewardType::hasSid(reward.type))
            buffer.writeShort(reward.sid);
    });
}

} // namespace practice

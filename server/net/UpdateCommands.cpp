#include "client/ClientHelpers.h"
#include "server/Area.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int versionPort = 301;
constexpr int filePort = 302;
constexpr std::size_t chunkSize = 4096;

// The update from any other version to this one: it brings every file anew.
std::string recordOf(const UpdateFolder& folder)
{
    std::string record;
    for (const auto& [name, file] : folder.files())
        record += name + "," + std::to_string(file.content.size()) + "," + file.md5 + ",a|";
    return record;
}

void answerVersion(CommandRequest& request)
{
    request.reply.writeUtf(request.world.files.version());
    request.reply.writeShort(filePort);
}

void describeRecord(CommandRequest& request)
{
    std::string record = recordOf(request.world.files);
    request.reply.writeUtf(client::md5(record));
    request.reply.writeLongLong(static_cast<long long>(record.size()));
}

// Sends a part of a file. A name that no file has stands for the record of the update: it is the client's old version.
void sendChunk(CommandRequest& request)
{
    std::string name = request.body.readUtf();
    auto offset = static_cast<std::size_t>(std::max(request.body.readLongLong(), 0LL));
    const UpdateFolder::File* file = request.world.files.find(name);
    std::string content = file ? file->content : recordOf(request.world.files);
    if (offset > content.size())
        throw Refusal("no such part of the file");
    std::string chunk = content.substr(offset, chunkSize);
    client::IoBuffer& reply = request.reply;
    reply.writeUtf(name);
    reply.writeLongLong(0);
    reply.writeLongLong(0);
    reply.writeByte(0);
    reply.writeLongLong(static_cast<long long>(offset));
    reply.writeInt(0);
    reply.write(chunk.data(), static_cast<int>(chunk.size()));
}

} // namespace

extern const Area updateArea {
    .name = "update",
    .commands = {
        { { versionPort, 1 }, answerVersion },
        { { versionPort, 2 }, describeRecord },
        { { filePort }, sendChunk },
    },
};

} // namespace practice

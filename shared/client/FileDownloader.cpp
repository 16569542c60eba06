#include "client/FileDownloader.h"

#include "client/ActionEvent.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "engine/file/Files.h"

#include <filesystem>
#include <fstream>

namespace client {

namespace fs = std::filesystem;

namespace {

constexpr int actionChunk = 402;

// The beginning of a temporary file: the whole file's length, an unused number and the digest.
std::string tmpHeader(const UpdateFile& file)
{
    IoBuffer header;
    header.writeLongLong(file.length);
    header.writeLongLong(0);
    header.writeUtf(file.md5);
    return std::string(header.unread());
}

} // namespace

void FileDownloader::configure()
{
    HOME = engine::Files::instance().getWritablePath() + "update/";
    engine::logInfo("%s", HOME.c_str());
}

std::optional<std::string> FileDownloader::pathOf(const std::string& name)
{
    if (staysInFolder(name))
        return HOME + name;
    engine::logError("the update names a file outside its folder");
    return {};
}

FileDownloader::FileDownloader(UpdateFile file, int unitPort, DataSender* sender, ChangeListener* listener)
    : m_file(std::move(file))
    , m_path(pathOf(m_file.name).value_or(""))
    , m_unitPort(unitPort)
    , m_sender(sender)
    , m_listener(listener)
{
}

void FileDownloader::clear() { dataAccessHandler()->clearCallBack(this); }

void FileDownloader::runDownload()
{
    if (!m_path.empty() && (resume() || createTmpFile()))
        goOn();
}

void FileDownloader::goOn()
{
    if (m_done == m_file.length)
        complete();
    else
        askForChunk();
}

bool FileDownloader::resume()
{
    std::string header = tmpHeader(m_file);
    std::string held(header.size(), '\0');
    std::ifstream file(tmpPath(), std::ios::binary);
    if (!file.read(held.data(), static_cast<std::streamsize>(held.size())) || held != header)
        return false; // there is no temporary file, or it belongs to another version of the file
    m_done = static_cast<std::int64_t>(fs::file_size(tmpPath()) - header.size());
    return m_done <= m_file.length;
}

bool FileDownloader::createTmpFile()
{
    m_done = 0;
    return engine::Files::write(tmpPath(), tmpHeader(m_file));
}

void FileDownloader::askForChunk()
{
    IoBuffer request;
    request.writeUtf(m_file.name);
    request.writeLongLong(m_done);
    dataAccessHandler()->access(m_sender.get(), m_unitPort, &request, this, actionChunk);
}

void FileDownloader::action(ActionEvent& event)
{
    if (event.code == ActionEvent::failed) // the download continues after the next version check
        return;
    IoBuffer& reply = *event.reply();
    reply.readUtf(); // skips the file's name
    reply.readLongLong();
    reply.readLongLong();
    reply.readByte();
    std::int64_t offset = reply.readLongLong();
    reply.readInt();
    if (reply.length() == 0 || offset != m_done || m_done + reply.length() > m_file.length) {
        engine::logError("%s: the server sent another piece than was asked for", m_file.name.c_str());
        return startAgain();
    }
    if (save(reply))
        goOn();
}

bool FileDownloader::save(IoBuffer& chunk)
{
    std::ofstream file(tmpPath(), std::ios::binary | std::ios::app);
    if (!file.write(chunk.unread().data(), chunk.length()).flush()) {
        engine::logError("%s can't be written", tmpPath().c_str());
        return false;
    }
    m_done += chunk.length();
    return true;
}

void FileDownloader::complete()
{
    std::string content = engine::Files::instance().read(fs::absolute(tmpPath())).value_or("");
    content.erase(0, tmpHeader(m_file).size());
    std::string digest = md5(content);
    engine::logInfo("%s", m_file.md5.c_str());
    engine::logInfo("%s", digest.c_str());
    if (digest != m_file.md5)
        return startAgain();
    if (!engine::Files::write(m_path, content))
        return;
    std::error_code ignored;
    fs::remove(tmpPath(), ignored);
    tell(eventComplete);
}

void FileDownloader::startAgain()
{
    tell(eventDamaged);
    if (createTmpFile() && --m_attemptsLeft > 0)
        askForChunk();
}

void FileDownloader::tell(int code)
{
    if (engine::Ref<ChangeListener> listener = m_listener.lock())
        listener->change(this, code);
}

} // namespace client

/*
 * Runs an update as a chain of requests and callbacks. The reply to versionCheck() creates the
 * unit factory and leads, directly or through the listener, to configureUpdateInfo(); that reply
 * decides whether the record on the device can be used or must be fetched first. The record is
 * then turned into units, which next() starts one at a time, while change() resumes the chain
 * whenever a unit finishes. After the last unit, the new version is stored and checked again, so
 * the chain ends only when the server names the same version or a step fails or waits.
 */
#include "client/UpdateCenter.h"

#include "client/ActionEvent.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "engine/file/Files.h"
#include "kit/str_kit.h"

#include <algorithm>
#include <fstream>
#include <iterator>

namespace client {

using engine::make;
using engine::Ref;

namespace {

constexpr int commandVersion = 1;
constexpr int commandRecord = 2;
constexpr int actionRecord = 453;
constexpr const char* versionFile = "version";

// Returns an empty string if the file doesn't exist.
std::string readUpdateFile(const std::string& name)
{
    std::ifstream file(FileDownloader::pathOf(name).value_or(""), std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

void writeUpdateFile(const std::string& name, const std::string& content)
{
    if (auto path = FileDownloader::pathOf(name))
        engine::Files::write(*path, content);
}

} // namespace

UpdateCenter::UpdateCenter(int versionPort)
    : m_versionPort(versionPort)
{
    if (FileDownloader::HOME.empty())
        FileDownloader::configure();
}

std::string UpdateCenter::readCurrentVersion() { return readUpdateFile(versionFile); }
void UpdateCenter::writeCurrentVersion(const std::string& version) { writeUpdateFile(versionFile, version); }

bool UpdateCenter::configure(const std::string& url)
{
    m_currentVersion = readCurrentVersion();
    if (m_versionPort == 0 || m_currentVersion.empty())
        return false;
    m_sender = make<TcpConnectProducer>(url);
    versionCheck();
    return true;
}

void UpdateCenter::clear() { dataAccessHandler()->clearCallBack(this); }

void UpdateCenter::versionCheck()
{
    IoBuffer request;
    request.writeByte(commandVersion);
    // The version travels with the request as its action, so that the reply is compared with the
    // version that was asked about, even if m_currentVersion has changed since.
    dataAccessHandler()->access(m_sender.get(), m_versionPort, &request, this, make<engine::String>(m_currentVersion));
}

// Asks the server for the record's digest even if there is a record on the device: that one may lead to an outdated
// version.
void UpdateCenter::configureUpdateInfo()
{
    IoBuffer request;
    request.writeByte(commandRecord);
    request.writeUtf(m_currentVersion);
    dataAccessHandler()->access(m_sender.get(), m_versionPort, &request, this, actionRecord);
}

void UpdateCenter::action(ActionEvent& event)
{
    if (event.code == ActionEvent::failed) // the update continues after the next version check
        return;
    // The action's type tells the two replies apart: versionCheck() passes a String,
    // configureUpdateInfo() a number.
    if (const auto* checkedVersion = engine::as<engine::String>(event.action()))
        readVersion(*event.reply(), checkedVersion->value);
    else
        readRecordInfo(*event.reply());
}

void UpdateCenter::readVersion(IoBuffer& reply, const std::string& checkedVersion)
{
    m_serverVersion = reply.readUtf();
    int unitPort = reply.readShort();
    if (reply.hasFailed())
        return;
    // Must exist before the listener is told, since the listener may go on to
    // configureUpdateInfo(), whose reply needs the factory.
    m_factory = std::make_unique<UpdateUnitFactory>(unitPort, m_sender.get());
    if (m_serverVersion == checkedVersion)
        tell(eventUpToDate);
    else if (m_listener)
        tell(eventNewVersion);
    else
        configureUpdateInfo();
}

void UpdateCenter::readRecordInfo(IoBuffer& reply)
{
    UpdateFile record { m_currentVersion, 0, reply.readUtf() };
    record.length = reply.readLongLong();
    if (reply.hasFailed() || !m_factory)
        return;
    // A record that an earlier run has already fetched is used at once if its digest matches.
    // Otherwise a unit fetches it, and change() continues with readUpdateRecord().
    if (md5(readUpdateFile(m_currentVersion)) == record.md5)
        return readUpdateRecord();
    startUnit(m_factory->createUnit(std::move(record), UpdateUnit::OPERATOR_A));
}

void UpdateCenter::readUpdateRecord()
{
    m_units.clear();
    // Entries for which createUnit() returns null are left out.
    for (const std::string& entry : str_kit::split(readUpdateFile(m_currentVersion), "|"))
        if (Ref<UpdateUnit> unit = m_factory->createUnit(entry))
            m_units.push_back(std::move(unit));
    next();
}

void UpdateCenter::writeUpdateRecord() const
{
    std::string record;
    // The separator follows the last unit too: two units saved as a and b give a|b|.
    for (const auto& unit : m_units)
        record += unit->save() + "|";
    writeUpdateFile(m_currentVersion, record);
}

void UpdateCenter::startUnit(Ref<UpdateUnit> unit)
{
    // Detaches the unit before, so that it can't call change() any more and advance the update a
    // second time.
    if (m_currentUnit)
        m_currentUnit->setListener(nullptr);
    m_currentUnit = std::move(unit);
    m_currentUnit->setListener(this);
    // The unit may finish within start() and lead to another startUnit(), which replaces
    // m_currentUnit. This reference keeps the unit alive until its start() has returned.
    Ref<UpdateUnit> held = m_currentUnit;
    held->start();
}

// A unit may finish within start(), which calls next() again. That inner call returns at once, and this loop goes on
// with the next unit.
void UpdateCenter::next()
{
    if (m_isStarting)
        return;
    m_isStarting = true;
    auto isOpen = [](const auto& unit) { return !unit->isFinish(); };
    auto unit = m_units.begin();
    // Resumes at the unit just started: if it's finished by now, the search moves past it. An
    // empty list goes straight to finishUpdate().
    while ((unit = std::find_if(unit, m_units.end(), isOpen)) != m_units.end()) {
        startUnit(*unit);
        // The unit is still working; when it finishes, change() calls next() again, which searches
        // from the beginning.
        if (!(*unit)->isFinish())
            break;
    }
    m_isStarting = false;
    if (unit == m_units.end())
        finishUpdate();
}

void UpdateCenter::finishUpdate()
{
    // Comes before the new version is assigned, because m_currentVersion is still the name of the
    // record's file here.
    writeUpdateRecord();
    m_currentVersion = m_serverVersion;
    writeCurrentVersion(m_currentVersion);
    // Asks again with the new version: the listener learns that all is up to date, or the next
    // update begins if the server has moved on meanwhile.
    versionCheck();
}

void UpdateCenter::change(engine::Object* unit, int code)
{
    if (code != UpdateUnit::eventFinished)
        return;
    if (std::find(m_units.begin(), m_units.end(), unit) != m_units.end())
        next();
    else // the unit that has finished was the download of the update record
        readUpdateRecord();
}

void UpdateCenter::tell(int code)
{
    if (Ref<ChangeListener> listener = m_listener.lock())
        listener->change(this, code);
}

std::int64_t UpdateCenter::getUpdateSize() const
{
    std::int64_t size = 0;
    // Units that don't download count as 0. The sum is also 0 until readUpdateRecord() has filled
    // m_units.
    for (const auto& unit : m_units)
        size += unit->isDownload() ? unit->getLength() : 0;
    return size;
}

int UpdateCenter::getFileQuantity() const
{
    return static_cast<int>(std::count_if(m_units.begin(), m_units.end(), [](const auto& unit) { return unit->isDownload(); }));
}

// While the update record itself is being fetched, this and the file name describe the record.
// After the update they still describe the last unit started, since m_currentUnit isn't reset.
std::int64_t UpdateCenter::getUpdatingFileSize() const { return m_currentUnit ? m_currentUnit->getLength() : 0; }
std::string UpdateCenter::getUpdatingFileName() const { return m_currentUnit ? m_currentUnit->getFileName() : std::string(); }

} // namespace client

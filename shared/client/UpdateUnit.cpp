#include "client/UpdateUnit.h"

#include "engine/base/Log.h"
#include "kit/str_kit.h"

#include <cstdlib>
#include <filesystem>

namespace client {

using engine::make;
using engine::Ref;

std::string UpdateUnit::save() const
{
    return m_file.name + "," + std::to_string(m_file.length) + "," + m_file.md5 + "," + m_operation + (m_isFinished ? ",1" : "");
}

void UpdateUnit::finish()
{
    m_isFinished = true;
    if (Ref<ChangeListener> listener = m_listener.lock())
        listener->change(this, eventFinished);
}

DownloadUnit::DownloadUnit(UpdateFile file, std::string operation, int unitPort, DataSender* sender)
    : UpdateUnit(std::move(file), std::move(operation))
    , m_unitPort(unitPort)
    , m_sender(sender)
{
}

DownloadUnit::~DownloadUnit()
{
    if (m_downloader)
        m_downloader->clear();
}

void DownloadUnit::start()
{
    if (m_downloader)
        m_downloader->clear();
    m_downloader = make<FileDownloader>(file(), m_unitPort, m_sender.get(), this);
    m_downloader->runDownload();
}

void DownloadUnit::change(engine::Object*, int code)
{
    if (code == FileDownloader::eventComplete)
        finish();
}

void DeleteUpdateUnit::start()
{
    std::error_code ignored; // a file that can't be deleted doesn't stop the update
    if (auto path = FileDownloader::pathOf(getFileName()))
        std::filesystem::remove(*path, ignored);
    finish();
}

UpdateUnitFactory::UpdateUnitFactory(int unitPort, DataSender* sender)
    : m_unitPort(unitPort)
    , m_sender(sender)
{
    engine::check(sender, "need a connect!");
}

Ref<UpdateUnit> UpdateUnitFactory::createUnit(UpdateFile file, const std::string& operation) const
{
    if (operation == UpdateUnit::OPERATOR_A || operation == UpdateUnit::OPERATOR_M)
        return make<DownloadUnit>(std::move(file), operation, m_unitPort, m_sender.get());
    if (operation == UpdateUnit::OPERATOR_D)
        return make<DeleteUpdateUnit>(std::move(file), operation);
    return nullptr;
}

Ref<UpdateUnit> UpdateUnitFactory::createUnit(const std::string& recordEntry) const
{
    std::vector<std::string> pieces = str_kit::split(recordEntry, ",");
    if (pieces.size() < 4)
        return nullptr;
    Ref<UpdateUnit> unit = createUnit({ pieces[0], std::atoll(pieces[1].c_str()), pieces[2] }, pieces[3]);
    if (unit)
        unit->setFinish(pieces.size() > 4 && std::atoi(pieces[4].c_str()) != 0);
    return unit;
}

} // namespace client

#pragma once

#include "client/FileDownloader.h"

namespace client {

// One file that an update adds, replaces or deletes. The listener gets event 500 when that is done.
class UpdateUnit : public engine::Object {
public:
    static constexpr const char* OPERATOR_A = "a"; // add the file
    static constexpr const char* OPERATOR_M = "m"; // replace the file
    static constexpr const char* OPERATOR_D = "d"; // delete the file
    static constexpr int eventFinished = 500;

    UpdateUnit(UpdateFile file, std::string operation)
        : m_file(std::move(file))
        , m_operation(std::move(operation))
    {
    }

    virtual void start() = 0;
    // Writes this unit as an entry of the update record.
    std::string save() const;

    const std::string& getFileName() const { return m_file.name; }
    std::int64_t getLength() const { return m_file.length; }
    const std::string& getOperate() const { return m_operation; }
    bool isDownload() const { return m_operation != OPERATOR_D; }
    bool isFinish() const { return m_isFinished; }
    void setFinish(bool isFinished) { m_isFinished = isFinished; }
    void setListener(ChangeListener* listener) { m_listener = listener; }

protected:
    void finish();
    const UpdateFile& file() const { return m_file; }

private:
    UpdateFile m_file;
    std::string m_operation;
    bool m_isFinished = false;
    engine::Weak<ChangeListener> m_listener;
};

class DownloadUnit : public UpdateUnit, public ChangeListener {
public:
    DownloadUnit(UpdateFile file, std::string operation, int unitPort, DataSender* sender);
    ~DownloadUnit() override;
    void start() override;
    void change(engine::Object* downloader, int code) override;

private:
    int m_unitPort;
    engine::Ref<DataSender> m_sender;
    engine::Ref<FileDownloader> m_downloader;
};

class DeleteUpdateUnit : public UpdateUnit {
public:
    using UpdateUnit::UpdateUnit;
    void start() override;
};

class UpdateUnitFactory {
public:
    UpdateUnitFactory(int unitPort, DataSender* sender);

    // Returns null if the operation is unknown.
    engine::Ref<UpdateUnit> createUnit(UpdateFile file, const std::string& operation) const;
    // Reads an entry of the update record: name,length,digest,operation, followed by ",1" if the unit is finished.
    engine::Ref<UpdateUnit> createUnit(const std::string& recordEntry) const;

private:
    int m_unitPort;
    engine::Ref<DataSender> m_sender;
};

} // namespace client

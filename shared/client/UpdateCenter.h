#pragma once

#include "client/UpdateUnit.h"

#include <memory>
#include <vector>

namespace client {

class TcpConnectProducer;

// Updates the files of the update folder to the server's version: asks for the version, downloads a record of the
// changes, and carries out its units one after another. An interrupted update continues with the next check.
//
// If there is a new version, the listener gets event 450 and has to start the update with configureUpdateInfo();
// without a listener, the update starts by itself. If there is none, the listener gets 451.
class UpdateCenter : public engine::Object, public DataAccessCallBack, public ChangeListener {
public:
    static constexpr int eventNewVersion = 450;
    static constexpr int eventUpToDate = 451;

    // versionPort is the server port that tells the current version.
    explicit UpdateCenter(int versionPort);

    void setListener(ChangeListener* listener) { m_listener = listener; }
    // Connects to the URL and asks for the version. Returns false if versionPort is 0 or the device has no version file.
    bool configure(const std::string& url);
    void versionCheck();
    void configureUpdateInfo();

    std::int64_t getUpdateSize() const; // bytes of all files that the update downloads
    int getFileQuantity() const;
    std::int64_t getUpdatingFileSize() const;
    std::string getUpdatingFileName() const;

    static std::string readCurrentVersion();
    static void writeCurrentVersion(const std::string& version);

    void action(ActionEvent& event) override;
    void clear() override;
    void change(engine::Object* unit, int code) override;

private:
    void readVersion(IoBuffer& reply, const std::string& checkedVersion);
    void readRecordInfo(IoBuffer& reply);
    void readUpdateRecord();
    void writeUpdateRecord() const;
    void startUnit(engine::Ref<UpdateUnit> unit);
    void next();
    void finishUpdate();
    void tell(int code);

    int m_versionPort;
    std::string m_currentVersion; // also the name of the file that holds the update record
    std::string m_serverVersion;
    engine::Ref<TcpConnectProducer> m_sender;
    std::unique_ptr<UpdateUnitFactory> m_factory;
    std::vector<engine::Ref<UpdateUnit>> m_units;
    engine::Ref<UpdateUnit> m_currentUnit;
    engine::Weak<ChangeListener> m_listener;
    bool m_isStarting = false;
};

} // namespace client

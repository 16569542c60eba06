#pragma once

#include "client/UpdateUnit.h"

#include <memory>
#include <vector>

namespace client {

class TcpConnectProducer;

// Brings the files of the update folder to the game server's version, over the game connection: asks for the
// version, fetches the record of what differs, and does its units one after another. An update that was
// interrupted goes on with the next check.
//
// The listener is told 450 when there is a new version, and starts the update with configureUpdateInfo(); without
// a listener it starts by itself. It is told 451 when the version is the server's.
class UpdateCenter : public engine::Object, public DataAccessCallBack, public ChangeListener {
public:
    static constexpr int eventNewVersion = 450;
    static constexpr int eventUpToDate = 451;

    // The server port that knows the versions.
    explicit UpdateCenter(int versionPort);

    void setListener(ChangeListener* listener) { m_listener = listener; }
    // Connects and checks. False where there is no version port or no version to begin with.
    bool configure(const std::string& url);
    void versionCheck();
    void configureUpdateInfo();

    std::int64_t getUpdateSize() const; // of all files to download
    int getFileQuantity() const; // how many these are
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
    std::string m_currentVersion; // also the name of the record
    std::string m_serverVersion;
    engine::Ref<TcpConnectProducer> m_sender;
    std::unique_ptr<UpdateUnitFactory> m_factory;
    std::vector<engine::Ref<UpdateUnit>> m_units;
    engine::Ref<UpdateUnit> m_currentUnit;
    engine::Weak<ChangeListener> m_listener;
    bool m_isStarting = false;
};

} // namespace client

#include "engine/host/JavaStart.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/java/Java.h"

#include <dlfcn.h>
#include <jni.h>
#include <langinfo.h>

#include <clocale>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <string_view>

namespace engine::host {

namespace fs = std::filesystem;

namespace {

fs::path libraryFolder()
{
    Dl_info library {};
    dladdr(reinterpret_cast<void*>(&startJava), &library);
    return library.dli_fname ? fs::absolute(library.dli_fname).parent_path() : fs::current_path();
}

std::optional<std::string> getVariable(const char* name)
{
    const char* value = std::getenv(name);
    return value ? std::optional<std::string>(value) : std::nullopt;
}

void setVariable(const char* name, const std::optional<std::string>& value) { value ? setenv(name, value->c_str(), 1) : unsetenv(name); }

// Java encodes file names in the character set of the user's locale, and can't open files whose names have letters
// outside it. While this object exists, the environment asks for UTF-8 and for the user's language.
class Utf8Environment {
public:
    Utf8Environment()
    {
        for (const char* name : { "LC_ALL", "LC_CTYPE", "LC_MESSAGES" })
            m_former.emplace_back(name, getVariable(name));
        if (std::setlocale(LC_ALL, "") && std::string_view(nl_langinfo(CODESET)) == "UTF-8")
            return;
        setVariable("LC_MESSAGES", std::setlocale(LC_MESSAGES, nullptr));
        setVariable("LC_CTYPE", utf8);
        setVariable("LC_ALL", {});
        if (!std::setlocale(LC_ALL, "")) // the environment names a locale that isn't installed
            setVariable("LC_ALL", utf8);
    }
    ~Utf8Environment()
    {
        for (const auto& [name, value] : m_former)
            setVariable(name, value);
    }
    Utf8Environment(const Utf8Environment&) = delete;
    Utf8Environment& operator=(const Utf8Environment&) = delete;

private:
    static constexpr const char* utf8 = "C.UTF-8";

    std::vector<std::pair<const char*, std::optional<std::string>>> m_former;
};

} // namespace

bool startJava(const std::string& jar)
{
    std::string jarPath = libraryFolder() / jar;
    if (!fs::exists(jarPath)) {
        logError("there is no %s for the Java side", jarPath.c_str());
        return false;
    }
    std::string settings[] {
        "-Djava.class.path=" + jarPath,
        "-Djava.library.path=" + libraryFolder().string(),
        "-Dhost.data=" + Files::instance().getWritablePath(),
        "-Dfile.encoding=UTF-8",
        "-Djava.awt.headless=true",
        "-Xrs", // keeps Java from handling the process's signals
        "-XX:-UsePerfData", // keeps Java from writing figures about itself into /tmp, 20 times a second
        "-Xmx64m",
        "-XX:+UseSerialGC",
        "-XX:TieredStopAtLevel=1",
    };
    std::vector<JavaVMOption> options;
    for (std::string& setting : settings)
        options.push_back({ setting.data(), nullptr });
    JavaVMInitArgs arguments { JNI_VERSION_1_8, static_cast<jint>(options.size()), options.data(), JNI_TRUE };
    JavaVM* machine = nullptr;
    void* environment = nullptr;
    const std::string locale = std::setlocale(LC_ALL, nullptr);
    int error = JNI_OK;
    {
        const Utf8Environment names;
        error = JNI_CreateJavaVM(&machine, &environment, &arguments);
    }
    // Java switches the whole process to the user's locale. In many of them "0.5" can't be read as a number, but "0,5"
    // can.
    std::setlocale(LC_ALL, locale.c_str());
    if (error != JNI_OK) {
        logError("the Java machine doesn't start (%d)", error);
        return false;
    }
    setJavaMachine(machine);
    return true;
}

} // namespace engine::host

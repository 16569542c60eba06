#include "engine/host/JavaStart.h"

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "engine/java/Java.h"

#include <dlfcn.h>
#include <jni.h>

#include <clocale>
#include <filesystem>

namespace engine::host {

namespace fs = std::filesystem;

namespace {

fs::path libraryFolder()
{
    Dl_info library {};
    dladdr(reinterpret_cast<void*>(&startJava), &library);
    return library.dli_fname ? fs::absolute(library.dli_fname).parent_path() : fs::current_path();
}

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
        "-Xrs", // signals stay with the program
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
    int error = JNI_CreateJavaVM(&machine, &environment, &arguments);
    // Java switches the whole process to its owner's locale. In many of them "0.5" is no number, but "0,5" is.
    std::setlocale(LC_ALL, locale.c_str());
    if (error != JNI_OK) {
        logError("the Java machine doesn't start (%d)", error);
        return false;
    }
    setJavaMachine(machine);
    return true;
}

} // namespace engine::host

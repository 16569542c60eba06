/*
 * Passes recording requests on to Java methods and keeps no state here, so whether a video is
 * being recorded is asked anew each time. The commands report a failed call in the log and return
 * nothing to the caller.
 */
#include "extHelper/KamcordTools.h"

#include "engine/base/Log.h"
#include "engine/java/Java.h"
#include "extHelper/JavaClasses.h"

using engine::callJava;
using namespace javaClass;

namespace {

void reportMissing(const char* classPath, const char* method) { engine::logWarning("exthelper jni %s下未找到%s()", classPath, method); }

void tell(const char* classPath, const char* method)
{
    if (!callJava(classPath, method))
        reportMissing(classPath, method);
}

} // namespace

// A failed call counts as "no" and isn't logged, unlike in isRecording.
bool KamcordTools::canRecord() { return callJava<bool>(recorder, "canRecord").value_or(false); }

bool KamcordTools::isRecording()
{
    auto recording = callJava<bool>(recorder, "isRecording");
    // Tests whether an answer came, not what it was: an answer of false is logged as not
    // recording.
    if (recording)
        engine::logInfo(*recording ? "exthelper Kamcord视频正在录制中" : "exthelper Kamcord视频未录制");
    else
        reportMissing(recorder, "isRecording");
    return recording.value_or(false);
}

void KamcordTools::videoRecordStart() { tell(recorder, "videoRecordStart"); }

void KamcordTools::videoRecordStop() { tell(recorder, "videoRecordStop"); }

void KamcordTools::videoRecordPause() { tell(recorder, "videoRecordPause"); }

void KamcordTools::videoRecordResume() { tell(recorder, "videoRecordResume"); }

void KamcordTools::openVideoShared() { tell(activity, "openVideoShared"); }

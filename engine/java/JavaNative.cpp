/*
 * Holds the Java virtual machine, gives threads their JNI environment and carries texts and
 * exceptions over to C++. Texts cross as byte arrays, which Java's String class encodes and
 * decodes. The functions leave their local references to the caller's JavaFrame or native method
 * to free.
 */
#include "engine/java/JavaNative.h"

#include "engine/base/Log.h"
#include "engine/java/Java.h"

namespace engine {

namespace {
JavaVM* javaMachine = nullptr;
}

void setJavaMachine(JavaVM* machine) { javaMachine = machine; }

JNIEnv* javaEnvironment()
{
    void* environment = nullptr;
    // For a thread that is already attached, this just fetches its environment. A daemon thread
    // doesn't hold up the machine's shutdown.
    if (javaMachine)
        javaMachine->AttachCurrentThreadAsDaemon(&environment, nullptr);
    return static_cast<JNIEnv*>(environment);
}

bool reportJavaFailure(JNIEnv* environment, const std::string& what)
{
    jthrowable failure = environment->ExceptionOccurred();
    if (!failure)
        return false;
    // toString can't be called while the exception is pending; `failure` still refers to it after
    // the clearing.
    environment->ExceptionClear();
    jmethodID describe = environment->GetMethodID(environment->FindClass("java/lang/Object"), "toString", "()Ljava/lang/String;");
    auto text = static_cast<jstring>(environment->CallObjectMethod(failure, describe));
    // toString may throw as well, and textFromJava needs a clear state for its own JNI calls.
    environment->ExceptionClear();
    logError("%s failed: %s", what.c_str(), textFromJava(environment, text).c_str());
    return true;
}

// Lets Java convert the text, which puts a replacement character where the text is damaged.

std::string textFromJava(JNIEnv* environment, jstring text)
{
    if (!text)
        return {};
    jclass type = environment->FindClass("java/lang/String");
    jmethodID encode = environment->GetMethodID(type, "getBytes", "(Ljava/lang/String;)[B");
    auto bytes = static_cast<jbyteArray>(environment->CallObjectMethod(text, encode, environment->NewStringUTF("UTF-8")));
    // The length counts bytes, not characters: a single emoji takes four.
    std::string result(static_cast<std::size_t>(environment->GetArrayLength(bytes)), '\0');
    environment->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()), reinterpret_cast<jbyte*>(result.data()));
    return result;
}

jstring textToJava(JNIEnv* environment, const std::string& text)
{
    auto size = static_cast<jsize>(text.size());
    jbyteArray bytes = environment->NewByteArray(size);
    environment->SetByteArrayRegion(bytes, 0, size, reinterpret_cast<const jbyte*>(text.data()));
    jclass type = environment->FindClass("java/lang/String");
    jmethodID decode = environment->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    return static_cast<jstring>(environment->NewObject(type, decode, bytes, environment->NewStringUTF("UTF-8")));
}

} // namespace engine

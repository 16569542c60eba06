#pragma once

#include <jni.h>

#include <string>

// This header is for code that handles Java objects itself; all other code calls callJava.
namespace engine {

// The calling thread's access to the Java virtual machine; null if no machine runs.
JNIEnv* javaEnvironment();

// Frees all references to Java objects that the code gets while the frame exists. Native methods called by Java need no
// frame.
class JavaFrame {
public:
    explicit JavaFrame(JNIEnv* environment)
        : m_environment(environment)
    {
        environment->PushLocalFrame(32);
    }
    ~JavaFrame() { m_environment->PopLocalFrame(nullptr); }
    JavaFrame(const JavaFrame&) = delete;
    JavaFrame& operator=(const JavaFrame&) = delete;

private:
    JNIEnv* m_environment;
};

// Convert between Java's texts and real UTF-8, since JNI's own "modified UTF-8" tears characters beyond the first
// 65,536, such as emoji. A null text counts as empty.
std::string textFromJava(JNIEnv* environment, jstring text);
jstring textToJava(JNIEnv* environment, const std::string& text);

// If Java code has thrown an exception, writes a line to the log, clears the exception and returns true.
bool reportJavaFailure(JNIEnv* environment, const std::string& what);

} // namespace engine

#pragma once

#include <jni.h>

#include <string>

// What the code that meets Java objects itself needs; everyone else calls callJava.
namespace engine {

// The calling thread's way into the machine; null where none runs.
JNIEnv* javaEnvironment();

// Frees the Java objects that are met while it lives. Native methods need none.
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

// Texts are converted to and from real UTF-8. What JNI calls UTF tears characters beyond the first 65,536,
// such as emoji. Null stands for an empty text.
std::string textFromJava(JNIEnv* environment, jstring text);
jstring textToJava(JNIEnv* environment, const std::string& text);

// Writes a line when Java code has thrown something, and forgets that it did. Returns whether it had.
bool reportJavaFailure(JNIEnv* environment, const std::string& what);

} // namespace engine

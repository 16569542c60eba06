/*
 * Calls static Java methods whose JNI signature is derived from the C++ values that go in and come
 * out. callJava looks up the class and the method, turns each argument into a jvalue with ToJava
 * and lets CallStatic choose the JNI function by the type that `answer` already holds. The same
 * variant index also picks the signature's return type, so the signature and the way of calling
 * agree. The Java references made on the way belong to one JavaFrame and are freed when the call
 * returns.
 */
#include "engine/java/Java.h"

#include "engine/java/JavaNative.h"

#include <array>

namespace engine {

namespace {

// The Java signature of each type that a JavaValue can hold, in the variant's order.
constexpr std::array signatures { "V", "Z", "I", "F", "D", "Ljava/lang/String;" };

// An int argument and a text as answer give "(I)Ljava/lang/String;". An empty answer adds "V", for
// a void method.
std::string signatureOf(const std::vector<JavaValue>& arguments, const JavaValue& answer)
{
    std::string signature = "(";
    for (const JavaValue& argument : arguments)
        signature += signatures[argument.index()];
    return signature + ")" + signatures[answer.index()];
}

struct ToJava {
    JNIEnv* environment;

    jvalue operator()(std::monostate) const { return {}; }
    jvalue operator()(bool value) const { return { .z = value }; }
    jvalue operator()(int value) const { return { .i = value }; }
    jvalue operator()(float value) const { return { .f = value }; }
    jvalue operator()(double value) const { return { .d = value }; }
    jvalue operator()(const std::string& value) const { return { .l = textToJava(environment, value) }; }
};

// Calls the Java method through the JNI function for the answer's type. Returns false for a null text.
struct CallStatic {
    JNIEnv* environment;
    jclass type;
    jmethodID method;
    const jvalue* arguments;

    bool operator()(std::monostate) const
    {
        environment->CallStaticVoidMethodA(type, method, arguments);
        return true;
    }
    bool operator()(bool& answer) const
    {
        answer = environment->CallStaticBooleanMethodA(type, method, arguments) != JNI_FALSE;
        return true;
    }
    bool operator()(int& answer) const
    {
        answer = environment->CallStaticIntMethodA(type, method, arguments);
        return true;
    }
    bool operator()(float& answer) const
    {
        answer = environment->CallStaticFloatMethodA(type, method, arguments);
        return true;
    }
    bool operator()(double& answer) const
    {
        answer = environment->CallStaticDoubleMethodA(type, method, arguments);
        return true;
    }
    bool operator()(std::string& answer) const
    {
        auto text = static_cast<jstring>(environment->CallStaticObjectMethodA(type, method, arguments));
        // The exception is checked before the text is converted, since JNI forbids most calls
        // while one is pending. It stays pending here, for callJava to report.
        if (!text || environment->ExceptionCheck())
            return false;
        answer = textFromJava(environment, text);
        return true;
    }
};

} // namespace

bool detail::callJava(const char* classPath, const char* method, const std::vector<JavaValue>& arguments, JavaValue& answer)
{
    JNIEnv* environment = javaEnvironment();
    if (!environment)
        return false;
    // A native thread may never return to Java, which would free its local references, so without
    // the frame they would pile up with each call.
    JavaFrame frame(environment);
    jclass type = environment->FindClass(classPath);
    jmethodID id = type ? environment->GetStaticMethodID(type, method, signatureOf(arguments, answer).c_str()) : nullptr;
    if (!id) {
        // A failed lookup leaves a Java exception pending, which would break the next JNI call. It
        // is cleared without a log line.
        environment->ExceptionClear();
        return false;
    }
    std::vector<jvalue> values;
    for (const JavaValue& argument : arguments)
        values.push_back(std::visit(ToJava { environment }, argument));
    bool answered = std::visit(CallStatic { environment, type, id, values.data() }, answer);
    // The report comes first, so that an exception is logged and cleared even if the call has
    // already counted as unanswered.
    return !reportJavaFailure(environment, std::string(classPath) + "." + method) && answered;
}

} // namespace engine

// The functions that Java code calls; JNI prescribes their names. Java has to call those that change the
// game on the main thread.

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/host/Device.h"
#include "engine/java/JavaNative.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "extHelper/PayHelper.h"
#include "extHelper/User.h"
#include "game/core/AskOwner.h"
#include "game/core/Bulletin.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/login/LoginRoad.h"
#include "scene/core/LoadResourceScene.h"

#include <json/json.h>

#include <functional>
#include <memory>

using engine::Ref;
using engine::textFromJava;

namespace {

// An answer of up to this many bytes is rejected before it is parsed.
constexpr std::size_t longestUnusableAnswer = 9;

// Returns false for malformed text as well as for text that makes the parser throw, so no
// exception of the parser reaches the Java caller.
bool parseJson(const std::string& text, Json::Value& value)
{
    std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    try {
        return reader->parse(text.data(), text.data() + text.size(), &value, nullptr);
    } catch (const Json::Exception&) { // thrown if the text is nested too deeply
        return false;
    }
}

// Reads ids and prices of products. Returns null if the store's answer can't be used.
Ref<engine::Array> readProducts(const std::string& json)
{
    if (json.size() <= longestUnusableAnswer) {
        engine::logWarning("exthelper 更新产品~数据错误");
        return nullptr;
    }
    Json::Value answer;
    if (!parseJson(json, answer) || !answer.isObject()) {
        engine::logWarning("Amazon~更新产品~json数据错误");
        return nullptr;
    }
    // Gives an empty text if the product isn't an object or the member is missing or no string.
    // The checks come first because JsonCpp throws when find() is used on, say, a number.
    auto textIn = [](const Json::Value& product, const char* member) {
        const Json::Value* text = product.isObject() ? product.find(member, member + std::strlen(member)) : nullptr;
        return text && text->isString() ? text->asString() : std::string();
    };
    // The result is flat, with three entries for each product: name, price and an empty text.
    // Product 2, counted from 0, thus begins at entry 6. If "products" is missing or no array, the
    // result is an empty array, not null.
    auto products = engine::make<engine::Array>();
    const Json::Value& list = answer["products"];
    for (Json::ArrayIndex i = 0; list.isArray() && i < list.size(); ++i)
        for (const std::string& text : { textIn(list[i], "name"), textIn(list[i], "price"), std::string() })
            products->add(engine::make<engine::String>(text));
    return products;
}

// Wraps a Java Runnable, so that C++ code can run it later.
std::function<void()> taskFromJava(JNIEnv* environment, jobject task)
{
    // A local reference ends when the native function returns, so the task is held by a global
    // one. std::function has to be copyable; the shared pointer lets its copies share the
    // reference and deletes it with the last of them.
    std::shared_ptr<_jobject> held(
        environment->NewGlobalRef(task), [](jobject object) { engine::javaEnvironment()->DeleteGlobalRef(object); });
    return [held] {
        // Fetched anew, since a JNIEnv belongs to one thread and the task may run on a different
        // one than the call that brought it.
        JNIEnv* environment = engine::javaEnvironment();
        engine::JavaFrame frame(environment);
        environment->CallVoidMethod(held.get(), environment->GetMethodID(environment->FindClass("java/lang/Runnable"), "run", "()V"));
        // An exception in Java doesn't unwind C++ code; it stays pending in the environment, so it
        // is dealt with right after the call.
        engine::reportJavaFailure(environment, "a task of the Java side");
    };
}

} // namespace

extern "C" {

// These four do nothing, but Java would get an UnsatisfiedLinkError if it called a native method
// that has no function here.
JNIEXPORT void JNICALL Java_com_dravonix_marivo_extHelper_Init(JNIEnv*, jclass) { }
JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_javaOnShowToolBar(JNIEnv*, jclass) { }
JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_javaOnPause(JNIEnv*, jclass) { }
JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_javaOnResume(JNIEnv*, jclass) { }

// Starts again from the loading scene, which goes through the check for updates and the loading of
// resources once more.
JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_loadGame(JNIEnv*, jclass)
{
    engine::Director::instance().replaceScene(LoadResourceScene::scene());
}

JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_OnLoginOut(JNIEnv*, jclass) { engine::logError("__s_active logout success!"); }

JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_closeSystemBulletin(JNIEnv*, jclass) { fire(Bulletin::eventClosed); }

JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_DoReturnLoginScene(JNIEnv*, jclass) { LoginRoad::sdkReturnLoginScene(); }

JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_OnPayComplat(
    JNIEnv* environment, jclass, jstring a, jstring b, jstring c, jint error)
{
    // The listener is held weakly by the services and may be gone; locking it keeps it alive
    // during the call.
    Ref<OnPayCompate> listener = PayHelper::Services().payListener.lock();
    // Any error other than 0 goes to the listener alone, and the three texts aren't read.
    if (error != 0) {
        if (listener)
            listener->SetError(error, nullptr);
        return;
    }
    auto purchase = engine::make<PayReturnData>(); // a new object for each purchase, as the store may report several at once
    purchase->first = textFromJava(environment, a);
    purchase->second = textFromJava(environment, b);
    purchase->third = textFromJava(environment, c);
    if (listener)
        listener->Invok(&PayHelper::Services(), purchase);
}

// A choice that arrives when no listener is left is dropped.
JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_OnSelectPayComplat(JNIEnv*, jclass, jint method)
{
    if (Ref<OnPaySelected> listener = PayHelper::Services().paySelectListener.lock())
        listener->onSelect(method);
}

JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_OnLoginComplate(JNIEnv* environment, jclass, jstring user, jstring token)
{
    User::completeLogin(textFromJava(environment, user), textFromJava(environment, token));
}

JNIEXPORT void JNICALL Java_com_dravonix_marivo_PayActivity_OnModifyComplate(JNIEnv* environment, jclass, jstring json)
{
    engine::logInfo("exthelper 更新产品~jni");
    Ref<engine::Array> products = readProducts(textFromJava(environment, json));
    // A null first argument tells the listener that the store's answer was unusable; an empty list
    // of products still comes with the services.
    if (Ref<OnModifyComplate> listener = PayHelper::Services().productListener.lock())
        listener->Invok(products ? &PayHelper::Services() : nullptr, products);
}

// Called by the Java classes that take the device's place on a desktop.

JNIEXPORT void JNICALL Java_com_dravonix_marivo_Desktop_runOnMainThread(JNIEnv* environment, jclass, jobject task)
{
    // The task is wrapped here, while the reference to it is still valid, and runs later.
    engine::runOnMainThread(taskFromJava(environment, task));
}

JNIEXPORT jboolean JNICALL Java_com_dravonix_marivo_Desktop_isInFront(JNIEnv*, jclass) { return engine::host::Device::isInFront(); }

JNIEXPORT void JNICALL Java_com_dravonix_marivo_Desktop_quit(JNIEnv*, jclass) { engine::Application::current().quit(); }

JNIEXPORT void JNICALL Java_com_dravonix_marivo_Desktop_ask(JNIEnv* environment, jclass, jstring question, jobject yes)
{
    // The Runnable is the action for a "yes"; it is held until the question's callback is
    // released.
    askOwner(textFromJava(environment, question), taskFromJava(environment, yes));
}

} // extern "C"

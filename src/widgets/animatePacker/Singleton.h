#pragma once

// Keeps one T that all callers share. It is made at the first call and never deleted.
template <class T> class Singleton {
public:
    static T* getInstance()
    {
        static auto* instance = new T;
        return instance;
    }
};

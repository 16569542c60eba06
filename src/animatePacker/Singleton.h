#pragma once

// The one T of the process. It is made when it is first asked for, and lives as long as the process.
template <class T> class Singleton {
public:
    static T* getInstance()
    {
        static auto* instance = new T;
        return instance;
    }
};

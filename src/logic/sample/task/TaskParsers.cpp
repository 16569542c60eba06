/*
 * Maps the attributes of task, achievement and condition elements to setters, with a table for
 * each kind of object that has attributes of its own. The objects at the end tie each parser to
 * its element name during static initialisation, so nothing here calls a parser directly. Parsers
 * for the kinds of Task build on TaskParser, while those for great tasks and their conditions
 * stand apart, as these classes derive straight from Sample. A great task looks its conditions up
 * while it is being read, which makes the order of the elements matter.
 */
#include "classLoad/ClassLoader.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "sample/Factories.h"
#include "sample/task/Achievement.h"
#include "sample/task/ActivationTask.h"
#include "sample/task/CombinationTask.h"
#include "sample/task/GreatTask.h"

#include <cstdlib>

using engine::make;

namespace {

// Fills the list of widths and drops numbers outside 0 to 2, so that readValue meets only widths
// it knows. The numbers 0, 5 and 2 leave Byte and Int, and Task::bytesRead then reads two numbers.
// The list is changed through getSerializable, which doesn't call ownData, so copies that share
// the data would see the change.
void readWidths(Task& task, const char* text)
{
    attribute::convert(text, task.getSerializable());
    std::erase_if(task.getSerializable(),
        [](int width) { return !engine::check(width >= Task::Byte && width <= Task::Int, "a task's number is sent in an unknown way"); });
}

// Looks through all parts, and the first, the name of the kind, just fails to match the key. From
// "buildingType=3" atoi gets "3" and gives 3; text that doesn't start with a number gives 0.
// Without such a part the condition keeps the building type it was made with.
template <class Kind> void addCondition(Task& task, const std::vector<std::string>& parts)
{
    auto condition = make<Kind>();
    for (const std::string& part : parts)
        if (constexpr std::string_view key = "buildingType="; part.starts_with(key))
            condition->setBuildingType(std::atoi(part.c_str() + key.size()));
    task.getListener().push_back(condition);
}

// Reads the condition of a task, such as "BuildCondition,buildingType=3".
void readCondition(Task& task, const char* text)
{
    std::vector<std::string> parts = str_kit::split(text, ",");
    // front() needs at least one part.
    if (parts.empty())
        return;
    // A name other than these three adds no condition. BuildAnyCondition takes no parameters, so
    // further parts are ignored.
    if (parts.front() == "BuildCondition")
        addCondition<BuildCondition>(task, parts);
    else if (parts.front() == "ProduceCondition")
        addCondition<ProduceCondition>(task, parts);
    else if (parts.front() == "BuildAnyCondition")
        task.getListener().push_back(make<BuildAnyCondition>());
}

// Two attributes need more than a setter: "serializable" has its numbers checked, and "listeners"
// builds a condition object. "schedule" sets only the key of the progress text, since the numbers
// for it arrive with the server's record.
struct TaskParser : TableParser<TaskParser, Task> {
    static constexpr const char* CLASS_NAME = "task";
    static constexpr const char* wrongObject = "TaskParser task==null";
    static constexpr Attribute<Task> attributes[] = {
        { "name", into<&Task::setName> },
        { "description", into<&Task::setDescription> },
        { "schedule", into<&Task::setDefaultSchedule> },
        { "serializable", readWidths },
        { "award", into<&Task::getAward> },
        { "type", into<&Task::setType> },
        { "star", into<&Task::setStar> },
        { "sortId", into<&Task::setSortId> },
        { "style", into<&Task::setStyle> },
        { "islink", into<&Task::setIsLink> },
        { "linkType", into<&Task::setLinkType> },
        { "listeners", readCondition },
    };
};

// Keeps the attribute table of TaskParser and changes just the element name and the object to
// fill.
struct CombTaskParser : TaskParser {
    static constexpr const char* CLASS_NAME = "combinationTask";
    engine::Ref<engine::Object> loadObj() override { return make<CombinationTask>(); }
};

struct AchievementParser : TableParser<AchievementParser, Achievement, TaskParser> {
    static constexpr const char* CLASS_NAME = "achievement";
    static constexpr const char* wrongObject = "Achievement task==null";
    static constexpr Attribute<Achievement> attributes[] = {
        { "troopArray", into<&Achievement::getAchievementCondition> },
        { "detailedDescription", into<&Achievement::setDetailed_description> },
        { "troopArray2", into<&Achievement::getAchievementCondition2> },
        { "troopArray3", into<&Achievement::getAchievementCondition3> },
        { "award",
            [](Achievement& achievement, const char* text) {
                // "|" parts the stages and "," the awards within one, so "a,b|c" gives {{a, b},
                // {c}}. Clearing first keeps entries from an earlier reading out of the result.
                achievement.getAchievementAward().clear();
                for (const std::string& stage : str_kit::split(text, "|"))
                    achievement.getAchievementAward().push_back(str_kit::split(stage, ","));
            } },
        { "achievementPoints", into<&Achievement::getAchievementPoints> },
    };
};

// Its "name" goes to a setter of ActivationTask, not to Task::setName as in the table of
// TaskParser.
struct ActivationTaskParser : TableParser<ActivationTaskParser, ActivationTask, TaskParser> {
    static constexpr const char* CLASS_NAME = "activationTask";
    static constexpr const char* wrongObject = "activationTask task==null";
    static constexpr Attribute<ActivationTask> attributes[] = {
        { "name", into<&ActivationTask::setActivationTaskName> },
        { "ActivationPoints", into<&ActivationTask::setActivationTaskValue> },
        { "ActivationTimes", into<&ActivationTask::setActivationTaskTotal> },
        { "ActivationFlag", into<&ActivationTask::setActivationTaskFlag> },
    };
};

// The description stays a key here; GreatCondition::readDescription translates it once a label is
// wanted.
struct GreatConditionParser : TableParser<GreatConditionParser, GreatCondition> {
    static constexpr const char* CLASS_NAME = "greatCondition";
    static constexpr const char* wrongObject = "GreatConditionParser condition==null";
    static constexpr Attribute<GreatCondition> attributes[] = {
        { "description", into<&GreatCondition::setDescription> },
        { "type", into<&GreatCondition::setType> },
        { "paramCount", into<&GreatCondition::setParamCount> },
        { "propSid", into<&GreatCondition::setPropSid> },
        { "count", into<&GreatCondition::setCount> },
        { "local", into<&GreatCondition::setLocal> },
    };
};

struct GreatTaskParser : TableParser<GreatTaskParser, GreatTask> {
    static constexpr const char* CLASS_NAME = "greatTask";
    static constexpr const char* wrongObject = "GreatTaskParser task==null";
    static constexpr Attribute<GreatTask> attributes[] = {
        { "description", into<&GreatTask::setDescription> },
        { "awardSid", into<&GreatTask::setAwardSid> },
        { "conditionArray",
            [](GreatTask& task, const char* text) {
                // The task holds condition objects rather than sids, so the numbers only pass
                // through this list. They are looked up at once: a condition that reaches the
                // factory later than this element is missing from the task.
                std::vector<int> sids;
                attribute::convert(text, sids);
                task.initConditionArray(sids);
            } },
    };
};

// A new parser needs such an object too, or its element name finds no parser.
Delegating<TaskParser> _TaskParser(TaskParser::CLASS_NAME);
Delegating<CombTaskParser> _CombTaskParser(CombTaskParser::CLASS_NAME);
Delegating<AchievementParser> _AchievementParser(AchievementParser::CLASS_NAME);
Delegating<ActivationTaskParser> _ActivationTaskParser(ActivationTaskParser::CLASS_NAME);
Delegating<GreatConditionParser> _GreatConditionParser(GreatConditionParser::CLASS_NAME);
Delegating<GreatTaskParser> _GreatTaskParser(GreatTaskParser::CLASS_NAME);

} // namespace

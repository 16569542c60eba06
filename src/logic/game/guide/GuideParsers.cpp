/*
 * Fills the tutorials' steps from XML. Three parsers, one for each kind of step, share a base that
 * lets TableParser do its part and then reads the attributes that belong to GuideStep. Each parser
 * supplies an element name, an error text and a table that pairs attribute names with setters. The
 * objects at the end register the parsers under their element names, so these names and the
 * attribute spellings must stay in step with the XML data.
 */
#include "classLoad/ClassLoader.h"
#include "game/guide/EquipmentEvent.h"
#include "game/guide/GuideEvent.h"
#include "game/guide/LottoEvent.h"
#include "parser/Attributes.h"

namespace {

template <class Derived, class T> struct GuideStepParser : TableParser<Derived, T, ObjParser> {
    // These setters belong to GuideStep itself, so one table serves all three step types. The
    // setters for aniPoint, clickRect and needPrompt are GuideStep's too, but stand in the tables
    // of guideEvent and equipmentEvent; lottoEvent lists none of them.
    static constexpr Attribute<GuideStep> common[] = {
        { "id", into<&GuideStep::setId> },
        { "nextId", into<&GuideStep::setNextId> },
        { "type", into<&GuideStep::setType> },
        { "text", into<&GuideStep::setText> },
        { "headStyle", into<&GuideStep::setHeadStyle> },
        { "dialogBorderImg", into<&GuideStep::setDialogBorderImg> },
        { "clickBorderImg", into<&GuideStep::setClickBorderImg> },
        { "markRotate", into<&GuideStep::setMarkRotate> },
        { "target", into<&GuideStep::setTarget> },
        { "textPoint", into<&GuideStep::setTextPoint> },
        { "markPoint", into<&GuideStep::setMarkPoint> },
        { "clickPoint", into<&GuideStep::setClickPoint> },
        { "delayTime", into<&GuideStep::setDelayTime> },
        { "IsClickNext", into<&GuideStep::setIsClickNext> },
        { "IsShowClick", into<&GuideStep::setShowClick> },
    };
    void parserAttribute(const XmlElement& element, XmlContext* context, engine::Object* object) override
    {
        // The base class must be named here: a plain call would be virtual and come back to this
        // override without end.
        TableParser<Derived, T, ObjParser>::parserAttribute(element, context, object);
        // For an object that is no GuideStep, the common attributes are left unread.
        if (auto* step = engine::as<GuideStep>(object))
            readAttributes(element, common, *step);
    }
};

struct GuideEventParser : GuideStepParser<GuideEventParser, GuideEvent> {
    static constexpr const char* CLASS_NAME = "guideEvent";
    static constexpr const char* wrongObject = "GuideEventParser guideEvent==null";
    static constexpr Attribute<GuideEvent> attributes[] = {
        { "aniPoint", into<&GuideEvent::setAniPoint> },
        { "clickRect", into<&GuideEvent::setClickRect> },
        { "needPrompt", into<&GuideEvent::setNeedPrompt> },
        { "focusPoint", into<&GuideEvent::setFocusPoint> },
        { "focusMenuPoint", into<&GuideEvent::setFocusMenuPoint> },
        { "sceneId", into<&GuideEvent::setSceneId> },
        { "guideIndex", into<&GuideEvent::setGuideIndex> },
        { "keyPoint", into<&GuideEvent::setKeyPoint> },
        { "event", into<&GuideEvent::setEvent> },
        { "IsSkipNext", into<&GuideEvent::setIsSkipNext> },
        { "lockTime", into<&GuideEvent::setLockTime> },
    };
};

struct EquipmentEventParser : GuideStepParser<EquipmentEventParser, EquipmentEvent> {
    static constexpr const char* CLASS_NAME = "equipmentEvent";
    static constexpr const char* wrongObject = "EquipmentEventParser equipmentEvent==null";
    static constexpr Attribute<EquipmentEvent> attributes[] = {
        { "aniPoint", into<&EquipmentEvent::setAniPoint> },
        { "clickRect", into<&EquipmentEvent::setClickRect> },
        { "needPrompt", into<&EquipmentEvent::setNeedPrompt> },
        { "EquipmentIndex", into<&EquipmentEvent::setEquipmentIndex> },
        { "pane", into<&EquipmentEvent::setPane> },
    };
};

struct LottoEventParser : GuideStepParser<LottoEventParser, LottoEvent> {
    static constexpr const char* CLASS_NAME = "lottoEvent";
    static constexpr const char* wrongObject = "LottoEventParser lottoEvent==null";
    // The attribute and the setter differ in name: guideIndex="3" makes getLottoIndex() return 3,
    // which LottoManager saves as progress after the step.
    static constexpr Attribute<LottoEvent> attributes[] = {
        { "guideIndex", into<&LottoEvent::setLottoIndex> },
    };
};

// These objects exist for what their constructors do during static initialisation. The names are
// constexpr, so they are ready by then.
Delegating<GuideEventParser> _GuideEventParser(GuideEventParser::CLASS_NAME);
Delegating<EquipmentEventParser> _EquipmentEventParser(EquipmentEventParser::CLASS_NAME);
Delegating<LottoEventParser> _LottoEventParser(LottoEventParser::CLASS_NAME);

} // namespace

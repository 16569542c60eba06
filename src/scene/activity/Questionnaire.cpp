/*
 * Shows the server's questions one page at a time and hands in the answers. load() sends the
 * request, and read() fills m_record and builds the foot and the list at the first reply. From
 * then on showPage(), showAnswers() and showReward() draw from m_record, m_page and m_choice. A
 * choice lives in m_choice until submitAnswers() sends it and markAnswered() writes it into the
 * record. The drawing methods need the foot and at least one question, which read() makes sure of.
 */
#include "scene/activity/Questionnaire.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "decor/CCScrollMenu.h"
#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/QuestionnaireHandler.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/activity/ActivityRow.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<Questionnaire> questionnaire("Questionnaire");

enum Part { Buttons = 8, SubmitCaption = 7, Stamp = 14, RewardPlace = 16, PageNumber = 17 }; // nodes of questionnaire.ccbi
enum Button { Submit = 19, Last, Next };

constexpr float margin = 16;

// A line of a page: the question or one of the choices
struct Line : Object {
    // Choices count from 0, so -1 can't be the place of one.
    static constexpr int question = -1;

    Line(int place, std::string text)
        : place(place)
        , text(std::move(text))
    {
    }
    const int place;
    const std::string text;
};

// An answer is a string with one character for each choice: places 0 and 2 make "02". The result
// is a digit for places 0 to 9.
char digitOf(int place) { return static_cast<char>('0' + place); }

} // namespace

bool Questionnaire::init()
{
    if (!ActivityPage::init("questionnaire", "promotion_questions.png"))
        return false;
    load();
    return true;
}

void Questionnaire::load() { ask(command(ActivityRequest::AboutQuestionnaire).byte(ActivityRequest::GetQuestions)); }

MenuItem::Handler Questionnaire::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names are those that the layout gives its buttons. Both page handlers may ask for a page
    // outside the range, because showPage() clamps it.
    return handlerNamed(name,
        { { "close", { this, &Questionnaire::close } }, { "submitAnswers", { this, &Questionnaire::submitAnswers } },
            { "lastQuestion", [this](Object*) { showPage(m_page - 1); } }, { "nextQuestion", [this](Object*) { showPage(m_page + 1); } } });
}

// After a new login, asks again whether the last answer has reached the server.
void Questionnaire::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        load();
}

void Questionnaire::read(client::IoBuffer& reply, int)
{
    m_record.bytesRead(reply);
    // Leaves before anything uses m_page as an index, which an empty list couldn't bear.
    if (m_record.questions.empty()) {
        showDialog("questionnaire_none");
        return close();
    }
    setText(str_kit::replace(m_record.introduction, "#", "\n"));
    // The foot and the list are built once, and after setText(), because the list takes the room
    // that the text leaves.
    if (!m_foot)
        createQuestion();
    showReward();
    // A reply can arrive while the player is choosing, for example after a new login. His unsent
    // choice is kept here, since showPage() overwrites m_choice with the answer on record.
    const std::string choice = m_choice;
    showPage(m_page);
    // If the question is no longer open, the recorded answer stays on show and the kept choice is
    // dropped.
    if (!m_record.questions[static_cast<std::size_t>(m_page)].isOpen())
        return;
    m_choice = choice; // showPage() has dropped the choice that the player hasn't handed in yet
    showAnswers();
}

void Questionnaire::createQuestion()
{
    m_foot = LayoutReader::read("questionnaire.ccbi", this).root;
    m_foot->setPosition(ActivityPage::margin, 10);
    addChild(m_foot, 1); // in front of the answers, so that the stamp on the foot lands on them
    for (auto [button, picture] : { std::pair(Submit, "ty_38.png"), { Last, "left_page_1.png" }, { Next, "right_page_1.png" } })
        m_foot->getChildByPath<MenuItemSprite>({ Buttons, button })->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    Size room = roomBelowText();
    float footHeight = m_foot->getContentSize().height + 8;
    // The foot starts at 10 and footHeight includes a gap of 8. With a foot of 200 the list starts
    // at 218 and is 208 lower than the room.
    m_answers = BuildScrollView::create({ room.width, room.height - footHeight }, {}, this, 6, {}, 4);
    m_answers->setPosition(ActivityPage::margin, 10 + footHeight);
    addChild(m_answers);
}

// Shows a question. A choice that the player hasn't handed in on the last page is forgotten.
void Questionnaire::showPage(int page)
{
    const int count = static_cast<int>(m_record.questions.size());
    // Clamping turns -1 into 0 and a page past the end into the last one, so stamp() can ask for
    // the next page even on the last question. It needs a count of at least 1.
    const int before = std::exchange(m_page, std::clamp(page, 0, count - 1));
    const QuestionnaireData& question = m_record.questions[static_cast<std::size_t>(m_page)];
    m_choice = question.answer;
    auto* stamp = m_foot->getChildByTag(Stamp);
    stamp->setVisible(!question.answer.empty());
    setLabel(*m_foot, PageNumber, Global::translate("problem", m_page + 1, count));
    setLabel(*m_foot, SubmitCaption, Global::translate(question.answer.empty() ? "submit" : "has_submit"));
    m_foot->getChildByPath<MenuItem>({ Buttons, Submit })->setEnabled(question.isOpen());
    m_foot->getChildByPath<MenuItem>({ Buttons, Last })->setEnabled(m_page > 0);
    m_foot->getChildByPath<MenuItem>({ Buttons, Next })->setEnabled(m_page < count - 1);
    showAnswers();
    // A redraw of the same page, as after an answer, doesn't send the player back to the top.
    if (m_page != before)
        scrollToTop(*m_answers);
}

void Questionnaire::showAnswers()
{
    const QuestionnaireData& question = m_record.questions[static_cast<std::size_t>(m_page)];
    ListItems lines;
    lines.push_back(make<Line>(Line::question, question.text));
    // With mostChoices 0 the question stands alone. Otherwise the question is already in the list
    // when an answer is added, so size - 1 gives the first answer place 0 and the second place 1.
    if (question.mostChoices != 0)
        for (const std::string& answer : question.answers)
            lines.push_back(make<Line>(static_cast<int>(lines.size()) - 1, answer));
    m_answers->reset(lines, this);
}

Ref<Node> Questionnaire::createInfoNode(Object* item)
{
    constexpr float boxWidth = 56, padding = 14;
    const auto* line = as<Line>(item);
    if (!line)
        return nullptr;
    const bool isAnswer = line->place != Line::question;
    const float left = isAnswer ? margin + boxWidth : margin;
    // The width is fixed and the height is left at 0, so the text wraps; the cell then takes its
    // height from the finished label. Answers start at 72 instead of 16 to leave room for the box.
    auto label = Label::create(line->text, isAnswer ? Global::globalDefaultFont : Global::globalDefaultFontBold, isAnswer ? 23 : 25,
        { listWidth - left - margin, 0 }, HorizontalAlignment::Left);
    const float height = label->getContentSize().height + 2 * padding;
    auto cell = Node::create();
    cell->setContentSize(listWidth, height);
    auto ground = NineSlice::createWithSpriteFrameName(isAnswer ? "ty_di_kuang3.png" : "ty_58.png");
    ground->setContentSize(listWidth, height);
    ground->setPosition(listWidth / 2, height / 2);
    cell->addChild(ground);
    label->setAnchorPoint(0, 0.5f);
    label->setPosition(left, height / 2);
    cell->addChild(label, 1);
    // The question ends here, without a box or an area to tap.
    if (!isAnswer) {
        label->setColor({ 255, 168, 0 });
        return cell;
    }
    const bool isChosen = m_choice.find(digitOf(line->place)) != std::string::npos;
    auto box = Sprite::createWithSpriteFrameName(isChosen ? "ty_select_kuang.png" : "ty_kuang.png");
    box->setPosition(margin + 20, height / 2);
    cell->addChild(box, 1);
    auto area = BuildScrollView::createMenuItem(cell.get());
    // Keeps the place by value, so the handler doesn't depend on the Line.
    area->setHandler([this, place = line->place](Object*) { choiceAnswer(place); });
    auto menu = CCScrollMenu::createWithItem(area);
    cell->addChild(menu, 2);
    return cell;
}

void Questionnaire::choiceAnswer(int place)
{
    const QuestionnaireData& question = m_record.questions[static_cast<std::size_t>(m_page)];
    if (!question.isOpen())
        return;
    const char digit = digitOf(place);
    const bool isSingle = question.mostChoices == 1;
    // std::erase() returns how many characters it removed. A result of 0 means that the place
    // wasn't chosen and is to be added; otherwise this tap has just taken the choice back.
    if (std::erase(m_choice, digit) == 0) {
        // With a single choice the new one replaces the old, so the limit below isn't reached.
        // With a limit of 2, "02" refuses a third choice until one is taken back.
        if (isSingle)
            m_choice.clear();
        if (static_cast<int>(m_choice.size()) >= question.mostChoices)
            return toast("answer_up", question.mostChoices);
        // Keeps the digits in ascending order: 1 added to "03" gives "013", whatever the order of
        // the taps.
        m_choice.insert(std::ranges::upper_bound(m_choice, digit), digit);
    }
    showAnswers();
}

void Questionnaire::submitAnswers()
{
    if (m_choice.empty())
        return toast("please_answer_questions");
    make<QuestionnaireHandler>(Callback<>(this, &Questionnaire::markAnswered))->submitAnswer(m_page, m_choice);
}

// Marks the question as answered. The player can't have turned the page, because touches wait for the server's answer.
void Questionnaire::markAnswered()
{
    // The record comes first, since showReward() counts the open questions in it and showPage()
    // reads the answer back from it. showPage() also makes the stamp visible before stamp() moves
    // it.
    m_record.questions[static_cast<std::size_t>(m_page)].answer = m_choice;
    showReward();
    showPage(m_page);
    stamp();
}

// Lets the stamp fall onto the page, and then shows the next question.
void Questionnaire::stamp()
{
    constexpr float fall = 0.15f, rest = 0.6f;
    auto* stamp = m_foot->getChildByTag(Stamp);
    stamp->setScale(2.5f);
    // The next page follows after 0.75 seconds, unless the player has turned the page himself in
    // the meantime.
    stamp->runAction(sequence(scaleTo(fall, 1), delay(rest), call([this, page = m_page](Node*) {
        if (page == m_page)
            showPage(page + 1);
    })));
}

void Questionnaire::showReward()
{
    const int left = m_record.openQuestions();
    auto row = ActivityRow::create(Global::translate(left ? "receive_reward" : "questionnaire_award", left), m_record.rewards);
    if (m_record.isRewarded)
        row->tellTaken();
    else
        row->offerClaim([this](Object*) { receiveReward(); });
    Node* place = m_foot->getChildByTag(RewardPlace);
    // The row is built anew each time, so the old one has to leave or the two would lie on top of
    // each other.
    if (m_reward)
        m_reward->removeFromParent();
    m_reward = row;
    place->addChild(row);
}

void Questionnaire::receiveReward()
{
    // The record changes in markRewarded(), the callback given to the handler, and not at the tap.
    make<QuestionnaireHandler>(Callback<>(this, &Questionnaire::markRewarded))->receiveReward(m_record.rewards);
}

void Questionnaire::markRewarded()
{
    m_record.isRewarded = true;
    showReward();
}

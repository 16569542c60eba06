#include "scene/alliancebattle/WarPages.h"

#include "scene/PromptDialogLayer.h"

void WarPages::ask(int page)
{
    client::IoBuffer request;
    request.writeByte(m_command);
    request.writeByte(page);
    access(serverPort, &request, page);
}

void WarPages::action(client::ActionEvent& event)
{
    if (event.reply())
        takePage(event.actionId(), *event.reply());
    else
        PromptDialogLayer::tell(Global::translate(event.errorMessage()));
}

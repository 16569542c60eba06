#pragma once

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/ServerPort.h"
#include "engine/scene/Node.h"

// How a screen asks for one of the two battles of a pairing, and shows the answer:
//   access(ServerPort::tournament, crossServerReportRequest(report.id, isAttack), TournamentRequest::GetReport);
client::IoBuffer crossServerReportRequest(int reportId, bool isAttack);
void showCrossServerReport(const engine::Node& page, client::ActionEvent& event);

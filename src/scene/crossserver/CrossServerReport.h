#pragma once

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/ServerPort.h"
#include "engine/scene/Node.h"

// How a screen asks for one of the two battles of a pairing, and shows the answer:
//   IoBuffer payload = crossServerReportRequest(report.id, isAttack);
//   access(ServerPort::tournament, payload, TournamentRequest::GetReport);
client::IoBuffer crossServerReportRequest(int reportId, bool isAttack);
void showCrossServerReport(const engine::Node& page, client::ActionEvent& event);

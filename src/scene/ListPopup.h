#pragma once

// Nodes of listNode.ccbi, a popup with a list
struct ListPopup {
    enum Part { Title = 2, Count, EmptyText, Rows };
};

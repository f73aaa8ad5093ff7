// Questions and notices to the user, and copies of files.
#pragma once

#include <string>

#include "platform/rtl/text.h"

// The index of the pressed button; 0 is the first, "Sim".
int nMessageDlg(const std::string& question, const TStrings& buttons = {"Sim", "Não"});
// Shows a notice and waits for it to be closed.
void ShowMessage(const std::string& text);
// True in a hosted installation, where the numbering of a book is updated without a question.
bool EhCloud();

// Copies a file, replacing an earlier copy. Source and destination must differ.
void CopyFile(const std::string& source, const std::string& destination);

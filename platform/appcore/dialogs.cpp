/*
 * Passes questions and notices on to the host program, and copies files, turning a failed copy
 * into an exception.
 */
#include "platform/appcore/dialogs.h"

#include <filesystem>

#include "platform/appcore/host.h"
#include "platform/rtl/object.h"

int nMessageDlg(const std::string& question, const TStrings& buttons) { return HostServices().Ask(question, buttons); }
void ShowMessage(const std::string& text) { HostServices().Show(text); }
bool EhCloud() { return HostServices().IsCloud(); }

void CopyFile(const std::string& source, const std::string& destination) {
  std::error_code error;
  // A destination that doesn't exist yet compares as different, so a first copy goes on; copy_file
  // then sets error anew.
  if (std::filesystem::equivalent(source, destination, error)) throw Exception("A cópia teria o nome do próprio arquivo: " + source);
  std::filesystem::copy_file(source, destination, std::filesystem::copy_options::overwrite_existing, error);
  if (error) throw Exception("Não foi possível copiar " + source + " para " + destination + ": " + error.message());
}

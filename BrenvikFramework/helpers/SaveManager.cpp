/*
 * Gives each key a .dat file in one saveData folder, and writes, reads, finds and deletes these
 * files. The constructors fix and create the folder, FileOf turns a key into a path inside it, and
 * the other methods work on that path. Calls for the same key need the same name option, or FileOf
 * can lead them to different files.
 */
#include "BrenvikFramework/helpers/SaveManager.h"

#include "engine/app/App.h"
#include "engine/base/EngineLog.h"
#include "engine/base/Files.h"
#include "engine/base/Resources.h"

namespace fs = std::filesystem;

SaveManager::SaveManager(TipoPercorsoSalvataggio percorsoSalvataggio)
    : SaveManager(percorsoSalvataggio == TipoPercorsoSalvataggio::Portable ? Resources::Folder() : GetDataPath()) {}

SaveManager::SaveManager(const fs::path& percorsoManuale) : percorso(percorsoManuale / "saveData") {
  fs::create_directories(percorso);
}

fs::path SaveManager::GetDataPath() {
  const App* app = App::Current();
  // Only the automatic location comes through here, so a portable SaveManager needs no running
  // app.
  if (!app || app->Folder().empty()) throw std::runtime_error("SaveManager: the app has no folder of its own");
  return app->Folder();
}

std::string SaveManager::Reject() {
  EngineLog::Warning("SaveManager: La chiave non può essere vuota!");
  return "";
}

void SaveManager::Scrivi(const fs::path& file, std::string_view text) {
  fs::path whole = file;
  whole += ".new";
  // The text for a.dat first goes to a.dat.new, and the rename then replaces the old file in one
  // step.
  WriteFile(whole, text);
  fs::rename(whole, file);
}

std::string SaveManager::Leggi(const fs::path& file) {
  if (!fs::exists(file)) return "";
  if (std::optional<std::string> text = ReadFile(file)) return *text;
  // A file that exists but can't be read is an error, so that it isn't taken for a value that was
  // never saved.
  throw std::runtime_error("SaveManager: can't open " + file.string());
}

fs::path SaveManager::FileOf(const std::string& chiave, bool nomeCriptato) const {
  // A key that contains a path must not lead to another folder.
  bool isName = chiave.find_first_of("/\\") == chiave.npos && chiave != "..";
  // This Base64 form has - and _ instead of + and /, so its names contain no slash: a/b becomes
  // YS9i.dat.
  return percorso / ((nomeCriptato || !isName ? BrenvikFramework::ToBase64(chiave, true) : chiave) + ".dat");
}

bool SaveManager::Esiste(const std::string& chiave, bool nomeFileCriptato) const {
  return fs::exists(FileOf(chiave, nomeFileCriptato));
}

bool SaveManager::Cancella(const std::string& chiave, bool nomeFileCriptato) const {
  return fs::remove(FileOf(chiave, nomeFileCriptato));
}

void SaveManager::CancellaTutto() const {
  if (!fs::exists(percorso)) return;
  for (const fs::directory_entry& entry : fs::directory_iterator(percorso)) {
    // Subfolders and what they contain stay.
    if (entry.is_regular_file()) fs::remove(entry);
  }
}

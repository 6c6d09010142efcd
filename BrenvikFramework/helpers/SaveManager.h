#pragma once

#include <filesystem>

#include "BrenvikFramework/helpers/TextHelpers.h"

// How a file is written. To read it, the same options are needed.
struct SaveForm {
  bool valoreCriptato = true;
  bool nomeFileCriptato = false;
};

// The folder with the app's own data, or the one with the files that come with it.
enum class TipoPercorsoSalvataggio { Automatico, Portable };

// Stores each value in a file of its own, by its key. The app itself uses the Store.
class SaveManager {
 public:
  explicit SaveManager(TipoPercorsoSalvataggio percorsoSalvataggio = TipoPercorsoSalvataggio::Automatico);
  explicit SaveManager(const std::filesystem::path& percorsoManuale);

  // Throws when no app is running, or when the app has no folder for its data.
  static std::filesystem::path GetDataPath();

  // Returns the text that was written; empty for an empty key.
  template <class T>
  std::string Salva(const std::string& chiave, const T& valore, SaveForm form = {}) const {
    static_assert(
        !requires { typename T::clock; },
        "SaveManager: Attento! Non salvare direttamente DateTime ma convertilo in long!");
    if (chiave.empty()) return Reject();
    std::string text = BrenvikFramework::ConvertiInStringa(chiave, valore, form.valoreCriptato);
    Scrivi(FileOf(chiave, form.nomeFileCriptato), text);
    return text;
  }
  // An empty value when there is none. Throws when the file can't be read or was written in another form.
  template <class T>
  T Carica(const std::string& chiave, SaveForm form = {}) const {
    std::string text = Leggi(FileOf(chiave, form.nomeFileCriptato));
    return BrenvikFramework::ConvertiInOggetto<T>(form.valoreCriptato ? BrenvikFramework::FromBase64(text) : text);
  }
  const std::filesystem::path& PrendiPercorsoSalvataggio() const { return percorso; }
  // Unlike saving and loading, these two look for the encoded name unless told otherwise.
  bool Esiste(const std::string& chiave, bool nomeFileCriptato = true) const;
  // True when the file existed.
  bool Cancella(const std::string& chiave, bool nomeFileCriptato = true) const;
  void CancellaTutto() const;

 private:
  static std::string Reject();
  // The old file stays until the new one is whole.
  static void Scrivi(const std::filesystem::path& file, std::string_view text);
  // Returns an empty text if there is no such file.
  static std::string Leggi(const std::filesystem::path& file);
  std::filesystem::path FileOf(const std::string& chiave, bool nomeCriptato) const;

  std::filesystem::path percorso;
};

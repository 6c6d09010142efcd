/*
 * Runs the resource loaders, FileStore and FileUtil against real files. The fixture points
 * Resources at a temporary folder of its own, so a relative path such as "table" given to a loader
 * leads to the file that the test has just written there, while the saving helpers get full paths
 * under that folder. Its destructor puts the former folder back before it deletes the temporary
 * one.
 */
#include "foundation/ResourceLoading.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include "engine/base/Files.h"
#include "foundation/FileUtil.h"

using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {

struct Numbers {
  // Members are initialised in the order of their declaration, so `first` takes the leading two
  // bytes and `second` the next four. Write must keep this order.
  explicit Numbers(BinaryReader& reader) : first(reader.Read<std::uint16_t>()), second(reader.Read<float>()) {}
  void Write(BinaryWriter& writer) const {
    writer.Write<std::uint16_t>(std::uint16_t(first));
    writer.Write<float>(second);
  }
  int first;
  float second;
};

class ResourceLoading : public testing::Test {
 protected:
  ResourceLoading() { Resources::SetFolder(folder); }
  ~ResourceLoading() {
    Resources::SetFolder(before);
    fs::remove_all(folder);
  }

  // Initialised before the constructor body calls SetFolder, so this still is the former folder.
  const fs::path before = Resources::Folder();
  // The process id keeps test processes that run at the same time out of each other's files.
  const fs::path folder = fs::temp_directory_path() / ("resources_test" + std::to_string(getpid()));
};

}  // namespace

TEST_F(ResourceLoading, FindsEveryFormByTheSameKindOfPath) {
  WriteFile(folder / "74_WORDLE/en.all.txt", "a\r\nb\n");
  Utils::SaveToBrotliFile(folder / "74_WORDLE/fr", "été\n" + std::string(300'000, 'x'));
  WriteFile(folder / "table.txt", " x , y,,");
  Utils::SaveToJsonFile(folder / "numbers", std::vector{1, 2});
  // Only "\n" splits lines: the "\r" stays, and the final "\n" leaves an empty last line. The dot
  // in "en.all" must not be taken for the start of an extension.
  EXPECT_THAT(Utils::LoadFile("74_WORDLE/en.all"), ElementsAre("a\r", "b", ""));
  EXPECT_THAT(Utils::LoadFile("74_WORDLE/fr"), ElementsAre("été", std::string(300'000, 'x')));
  EXPECT_THAT(Utils::LoadCsv("table"), ElementsAre(ElementsAre("x", "y", "", "")));
  EXPECT_THAT(Utils::LoadFromJsonFile<std::vector<int>>("numbers"), ElementsAre(1, 2));
  auto fromDisk = [&](const char* name) {
    return Utils::LoadFromJsonFile<std::vector<int>>(folder / name, Utils::JsonSource::FileSystem);
  };
  EXPECT_THAT(fromDisk("numbers"), ElementsAre(1, 2));
  EXPECT_THROW(fromDisk("other"), std::runtime_error);
  EXPECT_THROW(Utils::LoadFile("74_WORDLE"), std::exception);
  EXPECT_THROW(Utils::LoadFile("en"), std::exception);
}

TEST_F(ResourceLoading, DamagedStreamsThrow) {
  std::string stream = CompressBrotli("some text that is long enough to be compressed, compressed, compressed");
  // Three bytes cut off, one byte too many, and no bytes at all.
  for (const std::string& damaged : {stream.substr(0, stream.size() - 3), stream + "x", std::string()}) {
    WriteFile(folder / "damaged.br", damaged);
    EXPECT_THROW(Utils::LoadResource("damaged"), std::exception);
  }
}

TEST_F(ResourceLoading, ChunksAreLoadedOnce) {
  BinaryWriter writer;
  // 0xABCD is above 0x7FFF, so reading it as a signed 16-bit number would give a negative value
  // and fail the comparison.
  writer.Write<std::uint16_t>(0xABCD);
  writer.Write<float>(0.5);
  Utils::SaveScriptableAsset(folder / "puzzles_120", writer);
  Utils::SaveToBinaryFile(folder / "plain", writer);
  EXPECT_EQ(Utils::LoadFromBinaryFile<Numbers>("plain").value().first, 0xABCD);
  EXPECT_FALSE(Utils::LoadFromBinaryFile<Numbers>("other"));

  FileStore<Numbers> store;
  EXPECT_EQ(store.GetChunk("puzzles", 121), nullptr);
  const Numbers* chunk = store.GetChunk("puzzles", 120);
  ASSERT_TRUE(chunk);
  EXPECT_EQ(chunk->first, 0xABCD);
  EXPECT_EQ(chunk->second, 0.5f);
  writer.Write<std::uint8_t>(0);
  // The length is given because the literal contains zero bytes. These six bytes are a `first` of
  // 1 and a `second` of 0.
  WriteFile(folder / "puzzles_120.asset", CompressBrotli(std::string("\1\0\0\0\0\0", 6)));
  // GetChunk keeps returning the object it has, although the file has changed; LoadChunk reads the
  // file again.
  EXPECT_EQ(store.GetChunk("puzzles", 120), chunk);
  EXPECT_EQ(store.LoadChunk("puzzles", 120)->first, 1);
  // The writer now holds seven bytes, one more than Numbers reads, and the reload has to accept
  // that.
  Utils::SaveScriptableAsset(folder / "puzzles_120", writer);
  chunk = store.LoadChunk("puzzles", 120);
  store.SaveAll(folder / "copy");
  EXPECT_EQ(Utils::LoadScriptableAsset<Numbers>("copy_120").value().second, 0.5f);
  EXPECT_FALSE(Utils::LoadScriptableAsset<Numbers>("copy_121"));
  fs::remove_all(folder);
  EXPECT_EQ(store.GetChunk("puzzles", 120), chunk);

  BinaryReader reader("abc");
  EXPECT_EQ(reader.Read<std::uint8_t>(), 'a');
  // Two of the three bytes are left, but four are needed.
  EXPECT_THROW(reader.Read<std::int32_t>(), std::out_of_range);
}

TEST_F(ResourceLoading, TextsAreFoundByTheirFileName) {
  WriteFile(folder / "Levels/level.1.json", " {}\n");
  EXPECT_EQ(FileUtil::LoadTextFile("Levels/level.1.json"), "{}");
  EXPECT_EQ(FileUtil::LoadTextFile("Levels/level.2.json"), std::nullopt);
  EXPECT_THROW(FileUtil::LoadTextFile("Levels/level"), std::invalid_argument);
}

TEST_F(ResourceLoading, LatestChangeIsFoundInAllFolders) {
  fs::create_directories(folder / "empty");
  EXPECT_EQ(FileUtil::GetLastWriteTimeUtcOfAnyFile(folder), NEVER);
  const UtcTime then = std::chrono::sys_days(std::chrono::year(2020) / 5 / 4);
  for (auto [name, days] : {std::pair{"a.txt", 0}, {"deep/er/b.txt", 2}, {"c.txt", 1}}) {
    WriteFile(folder / name, "");
    // Has to follow WriteFile, as writing sets the time to now. The newest file is neither the
    // first nor the last one written, and it lies two folders deep.
    fs::last_write_time(folder / name, std::chrono::file_clock::from_sys(then + std::chrono::days(days)));
  }
  EXPECT_EQ(FileUtil::GetLastWriteTimeUtcOfAnyFile(folder), then + std::chrono::days(2));
}

/*
 * Checks that what one store writes is what the next one reads from the same path, after a normal
 * end, damage, a kill or a failed write. The scopes around stores matter: the destructor writes
 * what is left and releases the file, and while one store holds it, another throws. Kills are
 * played in a forked child that exits without running destructors.
 */
#include "engine/base/Store.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/base/Files.h"

namespace fs = std::filesystem;

namespace {

class StoreTest : public testing::Test {
 protected:
  StoreTest() { fs::remove_all(folder); }
  ~StoreTest() { fs::remove_all(folder); }

  // Flips the lowest bit of the middle byte, so the file keeps its length and only its content can
  // give the damage away. The file must not be empty.
  void Damage(const fs::path& path) {
    std::string text = ReadFile(path).value();
    text[text.size() / 2] ^= 1;
    WriteFile(path, text);
  }

  const fs::path folder = fs::temp_directory_path() / ("store_test" + std::to_string(getpid()));
  const fs::path file = folder / "store";
};

}  // namespace

TEST_F(StoreTest, EveryKindComesBackExactly) {
  // The length is given because a conversion from the bare literal would stop at the zero after 7
  // bytes.
  const std::string awkward = std::string("a\tb\\n\n\\\0 end\t é", 17) + std::string(3'000'000, 'x');
  {
    Store store(file);
    store.SetInt("i", INT32_MIN);
    store.SetFloat("f", 0.1f);
    store.SetFloat("tiny\tkey\n", 1e-45f);
    store.SetString("s", awkward);
    store.SetString("empty", "");
    store.SetInt("gone", 1);
    store.FlushAndWait();
    // This deletion has to overrule a value that is already on the disk, and it is left to the
    // destructor to write it.
    store.DeleteKey("gone");
    store.SetString("i2", "5");
    store.SetInt("i2", 6);
  }
  Store store(file);
  EXPECT_EQ(store.GetInt("i", 0), INT32_MIN);
  EXPECT_EQ(store.GetFloat("f", 0), 0.1f);
  EXPECT_EQ(store.GetFloat("tiny\tkey\n", 0), 1e-45f);
  EXPECT_EQ(store.GetString("s", ""), awkward);
  EXPECT_EQ(store.GetString("empty", "x"), "");
  EXPECT_EQ(store.GetInt("gone", 7), 7);
  // Values can't be read as another type.
  EXPECT_EQ(store.GetString("i2", "none"), "none");
  EXPECT_EQ(store.GetFloat("i2", 0.5f), 0.5f);
  EXPECT_EQ(store.GetInt("i2", 0), 6);
}

TEST_F(StoreTest, DamageCostsAtMostTheLastVersion) {
  {
    Store store(file);
    for (int version = 1; version <= 3; ++version) {
      store.SetInt("version", version);
      // Waiting each time gives each number a version of the file of its own; otherwise several
      // changes could end up in one write.
      store.FlushAndWait();
    }
  }
  EXPECT_EQ(Store(file).GetInt("version", 0), 3);
  Damage(file);
  EXPECT_EQ(Store(file).GetInt("version", 0), 2);
  // The good version has replaced the damaged one.
  EXPECT_EQ(Store(file).GetInt("version", 0), 2);
  // The previous version was used up by the repair above, so nothing is left to fall back on and
  // the default comes back, without an exception.
  WriteFile(file, "");
  EXPECT_EQ(Store(file).GetInt("version", 0), 0);
}

TEST_F(StoreTest, AnInterruptedWriteLosesNothing) {
  for (int version = 1; version <= 2; ++version) {
    Store store(file);
    store.SetInt("version", version);
  }
  // The app ended after the old version was moved away and before the new one took its place.
  fs::rename(file, file.string() + ".new");
  EXPECT_EQ(Store(file).GetInt("version", 0), 2);
  // The app ended in the middle of writing.
  WriteFile(file.string() + ".new", "store 1\ni\tver");
  EXPECT_EQ(Store(file).GetInt("version", 0), 2);
}

TEST_F(StoreTest, AFolderThatCantBeWrittenStopsNothing) {
  WriteFile(folder, "a file where the folder should be");
  Store store(file);
  store.SetInt("a", 1);
  store.FlushAndWait();
  EXPECT_EQ(store.GetInt("a", 0), 1);
  fs::remove(folder);
  // Once the folder can be created, everything is written.
  store.FlushAndWait();
  EXPECT_EQ(Store(file).GetInt("a", 0), 1);
}

TEST_F(StoreTest, WhatWasFlushedOutlivesAKilledApp) {
  auto playAndDie = [&](auto play) {
    pid_t app = fork();
    if (app == 0) {
      // The store is made after the fork, as a background thread of the parent wouldn't exist in
      // the child.
      Store store(file);
      play(store);
      // Skips the destructor of the store, which would write the changes still in memory.
      _exit(0);
    }
    waitpid(app, nullptr, 0);
  };
  playAndDie([](Store& store) {
    store.SetString("board", "one\nmove");
    store.SetInt("gone", 1);
    store.FlushAndWait();
    for (int move = 1; move <= 3; ++move) {
      store.SetInt("move", move);
      store.DeleteKey("gone");
      store.Flush();
    }
    // Not flushed, so it dies with the app and the runs below expect 3.
    store.SetInt("move", 4);
  });
  for (int run = 0; run < 2; ++run) {
    playAndDie([](Store&) {});
    Store store(file);
    EXPECT_EQ(store.GetInt("move", 0), 3);
    EXPECT_EQ(store.GetInt("gone", 0), 0);
    EXPECT_EQ(store.GetString("board", ""), "one\nmove");
  }
  // The app was killed while it wrote its last change.
  playAndDie([](Store& store) {
    store.FlushAndWait();  // so that the next rewrite is a while away
    store.SetInt("move", 4);
    store.Flush();
    store.SetInt("move", 5);
    store.Flush();
  });
  fs::path changes = file.string() + ".changes";
  // Both flushed changes must still be in this file; cutting 3 bytes then spoils just the last
  // one, and 4 remains.
  ASSERT_GT(fs::file_size(changes), 10u);
  fs::resize_file(changes, fs::file_size(changes) - 3);
  EXPECT_EQ(Store(file).GetInt("move", 0), 4);
}

TEST_F(StoreTest, AFileThatCantBeOpenedStaysWhereItIs) {
  {
    Store store(file);
    store.SetInt("a", 1);
  }
  fs::rename(file, folder / "original");
  fs::create_directory(file);  // reading it fails, whoever runs the test
  EXPECT_THAT([&] { Store store(file); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("opened")));
  fs::remove(file);
  fs::rename(folder / "original", file);
  EXPECT_EQ(Store(file).GetInt("a", 0), 1);
}

TEST_F(StoreTest, OnlyOneAppHasAFileOpen) {
  {
    Store store(file);
    store.SetInt("a", 1);
    EXPECT_THAT([&] { Store second(file); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("running")));
  }
  EXPECT_EQ(Store(file).GetInt("a", 0), 1);
}

TEST_F(StoreTest, TellsWhenNothingCouldBeWritten) {
  Store store(file);
  store.SetInt("a", 1);
  fs::create_directory(file.string() + ".new");  // in the way of the next version
  EXPECT_FALSE(store.FlushAndWait());
  fs::remove(file.string() + ".new");
  // The change that failed is still pending and needn't be set again.
  EXPECT_TRUE(store.FlushAndWait());
}

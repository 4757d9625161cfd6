/*
 * Checks what the engine takes from the device: dates and the clock, the private data folder, the
 * identity that signs, the settings with their access codes, and the desktop's browser, window
 * size, clipboard and pictures folder. Tests that write files make a Folder first, which points
 * the data folder and the identity into a temporary directory and removes it at the end. Settings
 * follow the data folder in use, so switching folders plays the part of another user or a restart.
 * Environment variables and the umask belong to the whole process, so tests put them back.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <fstream>
#include <thread>

#include "Folder.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/device/Clock.h"
#include "engine/device/Desktop.h"
#include "engine/device/Secure.h"
#include "engine/device/Settings.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

unsigned rights(const fs::path& path) {
  // Zeroed, so that a failed stat reports the failure and then gives 0 instead of garbage.
  struct stat info{};
  EXPECT_EQ(stat(path.c_str(), &info), 0) << path;
  // The mask drops the file type and leaves the nine permission bits.
  return info.st_mode & 0777;
}

// The stream is a temporary that closes at the end of the statement, so the text is in the file on
// return.
void writeFile(const fs::path& path, const std::string& text) { std::ofstream(path) << text; }

TEST(DateTime, ReadsAndWritesDates) {
  // 2024 has a 29 February and 2023 has not. Months need two digits, hour 24 doesn't exist, and
  // the two separators of a date must be the same. A missing time means midnight.
  const struct {
    const char *text, *written;  // no second one: refused
  } cases[] = {
      {"2024/02/29 23:59:58", "2024/02/29 23:59:58"},
      {"2024-02-29", "2024/02/29 00:00:00"},
      {"1969/12/31 23:59:59", "1969/12/31 23:59:59"},
      {"2023/02/29", nullptr},
      {"2023/1/02", nullptr},
      {"2023/01/02 24:00:00", nullptr},
      {"2023/01-02", nullptr},
      {"", nullptr},
  };
  for (const auto& one : cases) {
    const auto date = DateTime::parse(one.text);
    // A refused text and a missing second one both become "", so one comparison serves both kinds
    // of case.
    EXPECT_EQ(date ? date->text() : "", one.written ? one.written : "");
  }
  const DateTime newYear(2026, 1, 1);
  EXPECT_EQ(newYear.plusSeconds(-1).text("MM/dd HH時"), "12/31 23時");
  // 1 January 2026 is a Thursday, which is 4 when Sunday is 0.
  EXPECT_EQ(newYear.weekday(), 4);
  // The difference of two dates is in seconds: 172800 for two days.
  EXPECT_EQ(newYear.plusDays(2) - newYear, 2 * 86400);
  EXPECT_EQ(DateTime().text(), "0001/01/01 00:00:00");
}

TEST(Clock, FollowsTheFramesOnceItIsSet) {
  Time::setFps(30);
  Clock::set(DateTime(2026, 1, 31, 23, 59, 59));
  // At 30 frames a second 29 frames are not yet a second. The 30th completes it and carries over
  // into the next day and month.
  for (int i = 0; i < 29; i++) World::step();
  EXPECT_EQ(Clock::now().text(), "2026/01/31 23:59:59");
  World::step();
  EXPECT_EQ(Clock::now().text(), "2026/02/01 00:00:00");
  // The clock's local time is nine hours ahead of UTC, so midnight is 15:00 of the day before.
  EXPECT_EQ(Clock::utc().text(), "2026/01/31 15:00:00");
  Clock::release();
  // After the release the system's time counts again. The two readings may fall on either side of
  // a full second, hence the 1.
  EXPECT_LE(std::abs(Clock::utc() - DateTime::fromUnix(std::time(nullptr))), 1);
}

TEST(DataFolder, OnlyTheUserMayReadIt) {
  Folder folder;
  // With no umask the process takes no rights away, so the ones found below are those that the
  // data folder sets itself.
  const mode_t before = umask(0);
  DataFolder::write("save.json", "old");
  // Written twice, so the rights are checked on a file that has been replaced.
  DataFolder::write("save.json", "new");
  umask(before);
  EXPECT_EQ(DataFolder::read("save.json"), "new");
  EXPECT_EQ(DataFolder::read("other.json"), std::nullopt);
  EXPECT_EQ(rights(DataFolder::path()), 0700u);
  EXPECT_EQ(rights(DataFolder::path() / "save.json"), 0600u);
  EXPECT_EQ(rights(folder.root / "device"), 0600u);

  setenv("XDG_DATA_HOME", folder.root.c_str(), 1);
  // Without a folder chosen by the program the path comes from the environment.
  DataFolder::use({});
  EXPECT_EQ(DataFolder::path(), folder.root / "Orvith" / "Tavilon");
  unsetenv("XDG_DATA_HOME");
}

TEST(DataFolder, AFailedWriteLeavesTheOldFile) {
  Folder folder;
  DataFolder::write("save.json", "old");
  // New text goes into a file of this name first; the directory makes that step fail while the old
  // file is still untouched.
  fs::create_directory(DataFolder::path() / "save.json.new");  // in the way of the new one
  EXPECT_THROW(DataFolder::write("save.json", "new"), std::runtime_error);
  EXPECT_EQ(DataFolder::read("save.json"), "old");
}

TEST(Identity, OutlivesTheDataFolderAndSignsForItselfOnly) {
  Folder folder;
  const std::string id = Identity::device().id();
  fs::remove_all(DataFolder::path());
  // The first reads the file that the folder's own identity uses, which lies beside the data
  // folder and so outlived it; the other gets a new file and with it a new id.
  const Identity again(folder.root / "device"), other(folder.root / "other");
  EXPECT_EQ(again.id(), id);
  EXPECT_NE(other.id(), id);

  std::string signature = again.sign("text");
  // The signer's id comes back only if the signature fits the text; one more letter is enough for
  // none.
  EXPECT_EQ(Identity::signer(signature, "text"), id);
  EXPECT_EQ(Identity::signer(signature, "texts"), std::nullopt);
  EXPECT_EQ(Identity::signer("", "text"), std::nullopt);
  // The signature of one under the key of the other.
  EXPECT_EQ(Identity::signer(other.sign("text").substr(0, 64) + signature.substr(64), "text"), std::nullopt);
}

TEST(Settings, TheDataFoldersFileReplacesTheDefaults) {
  Folder folder;
  EXPECT_EQ(Settings::text("service.address"), "");
  // A name that the settings don't have is an error, unlike a known one that is empty.
  EXPECT_THROW(Settings::text("service.port"), std::exception);
  DataFolder::use(folder.root / "second");
  DataFolder::write("settings.json", R"({"service": {"address": "http://else/"}})");
  // The slash at the end of the address is gone.
  EXPECT_EQ(Settings::text("service.address"), "http://else");
  // The file names the address alone, so its neighbour in the same section keeps the default.
  EXPECT_EQ(Settings::text("service.path"), "/tavilon/release/service/");
  Settings::set("service.address", "http://now");
  EXPECT_EQ(Settings::text("service.address"), "http://now");
  DataFolder::use(folder.root / "data");
  EXPECT_EQ(Settings::text("service.address"), "");
  DataFolder::use(folder.root / "second");
  // The value from set() lasted until the folder changed: coming back reads the file again.
  EXPECT_EQ(Settings::text("service.address"), "http://else");
}

TEST(Settings, WhoeverKnowsTheServicesSecretHasItsCodes) {
  Folder folder;
  // The service's side of the settings, called before the secret is read. A code depends on the
  // secret and its own name, as the friend below gets the same one from the secret alone.
  const auto codes = Settings::accessCodes();
  const std::string secret = Settings::text("service.secret"), code = Settings::accessCode("userUpload");
  EXPECT_EQ(secret.size(), 32u);
  EXPECT_EQ(code.size(), 16u);
  EXPECT_EQ(code.find_first_not_of(secure::letters), std::string::npos);
  EXPECT_EQ(codes.find("userUpload")->second, code);
  EXPECT_NE(Settings::accessCode("urlWhiteList"), code);

  // A friend copies one line; his own codes, from before there was a secret, don't matter.
  DataFolder::use(folder.root / "friend");
  DataFolder::write("settings.json",
                    R"({"service": {"secret": ")" + secret + R"("}, "accessCodes": {"userUpload": "own"}})");
  EXPECT_EQ(Settings::accessCode("userUpload"), code);

  // The next start of the service has the same secret, and another service has another.
  DataFolder::use(folder.root / "other");
  Settings::accessCodes();
  EXPECT_NE(Settings::accessCode("userUpload"), code);
  DataFolder::use(folder.root / "data");
  EXPECT_EQ(Settings::accessCode("userUpload"), code);
}

TEST(Settings, CodesFromBeforeThereWasASecretStayGood) {
  Folder folder;
  const std::string old =
      R"({"service": {"address": "http://else"}, "accessCodes": {"backend": "b", "given up": "g"}})";
  DataFolder::write("settings.json", old);
  // This file has no secret, so the code that it spells out is the one to use, and asking for it
  // doesn't rewrite the file.
  EXPECT_EQ(Settings::accessCode("backend"), "b");
  EXPECT_EQ(DataFolder::read("settings.json"), old);
  // The service that they belong to takes them beside the new ones.
  const auto codes = Settings::accessCodes();
  const auto [first, last] = codes.equal_range("backend");
  EXPECT_TRUE(std::any_of(first, last, [](const auto& code) { return code.second == "b"; }));
  // The old "b" and the one made from the new secret share a key. Whoever checks a code has to
  // look at the whole range, as find() gives just one of them.
  EXPECT_EQ(std::distance(first, last), 2);
}

TEST(Settings, AFileWithAMistakeIsNamedAndKept) {
  Folder folder;
  const std::pair<const char*, const char*> cases[] = {
      {"{\n\"service\": {\"secret\": \"secret1\"},\n}", "settings.json:3"},
      {R"({"accessCodes": "secret1"})", "settings.json: accessCodes"},
      {R"({"service": {"address": 8470}})", "settings.json: service.address"},
      {R"({"service": {"adress": "http://else"}})", "settings.json: service.adress"},
      {R"({"service": {"address": "192.168.1.5:8470"}})", "settings.json: service.address"},
      {R"({"service": {"address": "http://"}})", "settings.json: service.address"},
      {R"({"service": {"address": "http://else"}, "service": {"secret": "secret1"}})", "settings.json: service"},
  };
  for (int number = 0; const auto& [text, place] : cases) {
    DataFolder::use(folder.root / std::to_string(number++));
    DataFolder::write("settings.json", text);
    // Asked twice, since a failed first reading must not leave defaults behind that the second
    // would hand out.
    for (int i = 0; i < 2; i++) try {
        Settings::text("service.address");
        ADD_FAILURE() << text;
      } catch (const Settings::Mistake& error) {
        EXPECT_EQ(error.place, place);
        // The message ends with the place, so no text from the file, such as a secret, comes after
        // it.
        EXPECT_TRUE(std::string(error.what()).ends_with(place)) << error.what();
      }
    EXPECT_EQ(DataFolder::read("settings.json"), text);
  }
}

TEST(Device, OpensOnlyWebAddressesAndWithoutAShell) {
  Folder folder;
  const fs::path opened = folder.root / "opened";
  // This script takes the place of the desktop's opener and writes down the number of its
  // arguments and the first of them.
  writeFile(folder.root / "xdg-open", "#!/bin/sh\nprintf '%s|' \"$#\" \"$1\" > " + opened.string() + "\n");
  chmod((folder.root / "xdg-open").c_str(), 0700);
  const std::string path = getenv("PATH");
  // The folder goes to the front of the path, where its script is found before the system's.
  setenv("PATH", (folder.root.string() + ":" + path).c_str(), 1);
  for (const char* refused : {"file:///etc/passwd", "javascript:alert(1)", "http://", "http://a b", "-version", ""})
    EXPECT_FALSE(device::openAddress(refused)) << refused;
  EXPECT_TRUE(device::openAddress("HTTPS://example.org/?a=1&b=$(id)"));
  // The opener is another process, so the test waits up to 500 times 10 ms. The size is checked
  // too, because the shell creates the file before printf fills it.
  for (int i = 0; i < 500 && (!fs::exists(opened) || fs::file_size(opened) == 0); i++)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  // One argument, unchanged: a shell would have split it at the & and run what is in $(id).
  EXPECT_EQ(resources::read(opened), "1|HTTPS://example.org/?a=1&b=$(id)|");
  setenv("PATH", path.c_str(), 1);
}

TEST(Device, WindowsFollowTheDesktopsScaleAsFarAsTheyFit) {
  // The wish is 540 x 960 times the scale. At scale 2 on 2560 x 1440 that is 1920 high, so the
  // window shrinks to 1344, which is 1440 less 48 for each unit of scale, and its width to 756 in
  // proportion. On 800 x 2560 the width is the limit. A usable size of 0 sets none.
  const struct {
    device::WindowSize usable;
    float scale;
    int width, height;
  } cases[] = {
      {{1920, 1080}, 1, 540, 960},     {{1366, 768}, 1, 405, 720},    {{3840, 2160}, 1.25f, 675, 1200},
      {{3840, 2160}, 1.5f, 810, 1440}, {{3840, 2160}, 2, 1080, 1920}, {{2560, 1440}, 2, 756, 1344},
      {{800, 2560}, 2, 799, 1422},     {{0, 0}, 1, 540, 960},
  };
  for (const auto& c : cases) {
    const auto size = device::fitWindow({540, 960}, c.scale, c.usable);
    EXPECT_EQ(std::pair(size.width, size.height), std::pair(c.width, c.height))
        << c.scale << " on " << c.usable.width << " x " << c.usable.height;
  }
}

TEST(Device, ClipboardHoldsTheText) {
  device::setClipboard("しぃ #タビロン");
  EXPECT_EQ(device::clipboard(), "しぃ #タビロン");
}

TEST(Device, PicturesFolderIsTheOneThatTheUserNamed) {
  const Folder folder;
  // Empty stands for a variable that was not set, and is unset again at the end.
  const std::string before = std::getenv("XDG_CONFIG_HOME") ? std::getenv("XDG_CONFIG_HOME") : "";
  setenv("XDG_CONFIG_HOME", folder.root.c_str(), 1);
  device::usePicturesFolder({});
  const std::string home = std::getenv("HOME");
  // The configuration folder is still empty, so the usual name below the home folder applies.
  EXPECT_EQ(device::picturesFolder(), home + "/Pictures");
  std::ofstream(folder.root / "user-dirs.dirs") << "# names\nXDG_PICTURES_DIR=\"$HOME/画像\"\n";
  // The file is looked up on each call, as the new entry counts at once; $HOME in it is filled in.
  EXPECT_EQ(device::picturesFolder(), home + "/画像");
  before.empty() ? unsetenv("XDG_CONFIG_HOME") : setenv("XDG_CONFIG_HOME", before.c_str(), 1);
}

}  // namespace

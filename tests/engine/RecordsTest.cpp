/*
 * Decodes data from outside in two forms: JSON lists turned into structs whose members FIELDS
 * names, and binary packets. The record tests hand raw strings to records::list and check members
 * or expect BrokenReply. The packet test writes one nested value, reads it back, then tries
 * shortened copies of the same bytes.
 */
#include "engine/net/Records.h"

#include <gtest/gtest.h>

#include "engine/net/Packet.h"

using namespace engine;

namespace {

struct Row {
  std::string name = "無名", memo;
  int64_t bp = 5;
  float rate = 0;
  bool used = false;
  int local = 7;  // not in the replies
  FIELDS(name, memo, bp, rate, used)
};

TEST(Records, ReadWhatServicesSend) {
  // The first row gives numbers as strings and a string as a number. An absent name or an empty bp
  // keeps the initial value from Row, so the third row has bp 5.
  const auto rows = records::list<Row>(R"([
    {"name": "しぃ", "memo": 12, "bp": "123456789012", "rate": "1.5", "used": "1", "unknown": [1]},
    {"memo": null, "bp": -3, "used": true}, {"bp": ""}])");
  ASSERT_EQ(rows.size(), 3u);
  EXPECT_EQ(rows[0].name, "しぃ");
  EXPECT_EQ(rows[0].memo, "12");
  EXPECT_EQ(rows[0].bp, 123456789012);
  EXPECT_EQ(rows[0].rate, 1.5f);
  EXPECT_TRUE(rows[0].used);
  EXPECT_EQ(rows[1].name, "無名");
  EXPECT_EQ(rows[1].bp, -3);
  EXPECT_EQ(rows[2].bp, 5);
  EXPECT_TRUE(records::list<Row>("[]").empty());
}

struct Note {
  std::optional<std::string> text;
  FIELDS(text)
};

TEST(Records, AnOptionalMemberTellsAbsentFromEmpty) {
  const auto rows = records::list<Note>(R"([{}, {"text": null}, {"text": ""}])");
  EXPECT_FALSE(rows.at(0).text);
  EXPECT_FALSE(rows.at(1).text);
  EXPECT_EQ(rows.at(2).text, "");
}

TEST(Records, ABrokenReplyIsOneError) {
  // The last reply fails although x is no member of Row, while an unknown array passes in the test
  // above.
  for (const char* reply : {"", "success", "{}", "[1]", "[{]", R"([{"bp": "x"}])", R"([{"name": {}}])",
                            R"([{"bp": []}])", R"([{"x": {"bp": 1}}])"})
    EXPECT_THROW(records::list<Row>(reply), records::BrokenReply) << reply;
}

TEST(Packet, GivesBackWhatWentInAndRefusesWhatIsCut) {
  ValueList list;
  list.write(true, 7, int64_t(1) << 40, 2.5f, std::string("名前"));
  PacketWriter writer;
  writer.write(std::map<std::string, std::vector<ValueList>>{{"state", {list, {}}}});
  std::map<std::string, std::vector<ValueList>> read;
  PacketReader(writer.bytes).read(read);

  ValueList& back = read["state"].at(0);
  bool flag = false;
  int32_t small = 0;
  int64_t large = 0;
  std::string name = "before";
  back.read(flag, small, large);
  EXPECT_TRUE(flag);
  EXPECT_EQ(small, 7);
  EXPECT_EQ(large, int64_t(1) << 40);
  // Reading stops at the first argument, so name keeps its old value.
  EXPECT_THROW(back.read(small, name), BrokenPacket);  // a float is next
  EXPECT_EQ(name, "before");
  EXPECT_FALSE(read["state"].at(1).hasMore());

  // Runs from no bytes to one short of the whole, so each proper prefix must throw.
  for (size_t size = 0; size < writer.bytes.size(); size++)
    EXPECT_THROW(PacketReader(std::string_view(writer.bytes).substr(0, size)).read(read), BrokenPacket) << size;
}

}  // namespace

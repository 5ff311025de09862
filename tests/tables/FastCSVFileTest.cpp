/*
 * Feeds raw bytes to the CSV reader and checks how they are cut into rows and cells, how cells
 * become typed values and what is logged when they do not. A successful readRow makes the next row
 * current, and the getters then read the cells of that row by column, counted from 0.
 */
#include "GameTest.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "tables/core/FastCSVFile.h"

namespace game {
namespace {

/// Each row in brackets, with "|" between its cells.
std::string Cut(std::string_view bytes) {
    std::string all;
    // The opening bracket is written with column 0, so an empty line shows as [] because it has
    // one empty cell.
    for (FastCSVFile file("T", bytes); file.readRow(); all += ']')
        for (int column = 0; column < file.mCsvRow().ColNum(); ++column)
            all += (column ? "|" : "[") + file.getString(column);
    return all;
}

using FastCSVFileTest = GameTest;

TEST_F(FastCSVFileTest, RowsAndCells) {
    // A comma between quotes does not part cells, but a line end closes the row even inside
    // quotes. A cell with quotes loses its first and last character, whatever they are: 晚"上"好
    // becomes "上". An empty line counts only if another row follows. The literal with \xFF is
    // written in two pieces because the b after it would be read as a further hex digit.
    const std::pair<std::string_view, std::string_view> kCases[] = {
        {"", ""},
        {"\n", ""},
        {"a,b\r\nc,d\r\n", "[a|b][c|d]"},
        {"a,b\rc, d ", "[a|b][c| d ]"},
        {"a\n\n", "[a]"},
        {"a\n\nb\n", "[a][][b]"},
        {"1,2,\n1,2,", "[1|2|][1|2|]"},
        {R"(a,"1,2",b)", "[a|1,2|b]"},
        {R"("say ""a,b"" now")", R"([say ""a,b"" now])"},
        {"\"a,b\nc\",d", "[a,][\",]"},
        {"a,\"\nb", "[a|][b]"},
        {R"(a\nb\tc\rd\x)", "[a\nb\tc\rd\\x]"},
        {R"("a \"b\" c",d)", R"([a "b" c|d])"},
        {R"(a\'\'b)", "[a\"b]"},
        {"晚\"上\"好,\"晚,好\"", "[\"上\"|晚,好]"},
        {"\uFEFF#,a\xFF"
         "b,\xE6\x99",
         "[\uFEFF#|a\uFFFDb|\uFFFD]"},
    };
    for (const auto& [bytes, cells] : kCases) EXPECT_EQ(Cut(bytes), cells) << bytes;
    EXPECT_EQ(TakeLog(), "");
}

TEST_F(FastCSVFileTest, ResetBeginsAgain) {
    FastCSVFile file("T", "a\nb\n");
    while (file.readRow()) EXPECT_FALSE(file.mCsvRow().isEnd());
    // isEnd turns true only once readRow has failed; CurrentRow then still names the last row,
    // counted from 0.
    EXPECT_TRUE(file.mCsvRow().isEnd());
    EXPECT_EQ(file.mCsvRow().CurrentRow(), 1);
    file.reset();
    ASSERT_TRUE(file.readRow());
    EXPECT_EQ(file.mCsvRow().CurrentRow(), 0);
    EXPECT_EQ(file.getString(0), "a");
}

TEST_F(FastCSVFileTest, ACellThatIsNotOfItsTypeIsToldAndCountsAsNothing) {
    FastCSVFile file("Item", ", +12 ,-5000000000,1.5e1,TRUE, False ,12a,256,1,\"1,2\"");
    ASSERT_TRUE(file.readRow());
    // An empty cell is a silent 0 for getInt, while getUInt16 and getFloat complain about the same
    // cell below.
    EXPECT_EQ(file.getInt(0), 0);
    EXPECT_EQ(file.getInt(1), 12);
    EXPECT_EQ(file.getLong(2), -5000000000);
    EXPECT_EQ(file.getFloat(3), 15);
    EXPECT_TRUE(file.getBool(4));
    EXPECT_FALSE(file.getBool(5));
    EXPECT_EQ(file.getInt16(7), 256);
    EXPECT_EQ(TakeLog(), "");

    // The text is what must follow "col:" in the log; getInt adds the content of the cell to the
    // column. The cases cover numbers too large for their type, negative values for unsigned ones,
    // columns outside the row, and "1", which is not accepted as a bool.
    const std::pair<std::function<double()>, const char*> kWrong[] = {
        {[&] { return file.getInt(6); }, "6 12a"}, {[&] { return file.getInt(2); }, "2 -5000000000"},
        {[&] { return file.getInt(10); }, "10"},   {[&] { return file.getString(-1).size(); }, "-1"},
        {[&] { return file.getInt8(7); }, "7"},    {[&] { return file.getUInt(2); }, "2"},
        {[&] { return file.getUInt16(0); }, "0"},  {[&] { return file.getFloat(0); }, "0"},
        {[&] { return file.getBool(8); }, "8"},    {[&] { return file.getFloat(9); }, "9"},
    };
    for (const auto& [read, end] : kWrong) {
        EXPECT_EQ(read(), 0) << end;
        // Taken in every round, so that a message of one read cannot pass for that of the next.
        const auto log = TakeLog();
        EXPECT_TRUE(log.starts_with(fmt::format("error: Item==csv row convert error at row:0=col:{}\nerror: ", end)))
            << log;
    }
}

TEST_F(FastCSVFileTest, AnyBytesAreRowsOfSoundTexts) {
    // Comma, quote and backslash stand here twice to come up more often. The bytes of one Chinese
    // character are drawn singly, which mostly gives broken UTF-8 that the reader has to replace.
    constexpr std::string_view kBytes = ",,\"\"\\\\\r\nn'a1\xE6\x99\x9A\xFF";
    // The fixed seed makes a failing round repeatable.
    Random random(1);
    for (int round = 0; round < 2000; ++round) {
        // Exactly as long as the text, so that a look past its end is noticed.
        std::vector<char> bytes(random.Int(0, 24));
        for (char& byte : bytes) byte = kBytes[random.Int(0, kBytes.size())];
        EXPECT_TRUE(utf8::IsValid(Cut({bytes.data(), bytes.size()})));
    }
}

} // namespace
} // namespace game

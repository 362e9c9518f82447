/*
 * Reads the JSON files in the content folder beside the test program and checks that what they
 * refer to exists: rows and texts for refusals, items for gifts, packages for what is sold. The
 * last test starts a server on the same folder and logs a player in.
 */
using System.Text.Json;
using System.Text.RegularExpressions;

namespace GameServer.Tests;

/// <summary>The tables that the game ships with fit together.</summary>
public class ContentTests
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content");

    [Fact]
    public void Every_refusal_has_a_row_and_a_text()
    {
        var texts = Read("texts/errors").EnumerateObject().Select(text => text.Name).ToHashSet();
        var rows = Read("tables/error_msgs")
            .EnumerateArray()
            .ToDictionary(row => row.At("code").GetInt32(), row => row.At("msg").GetString()!);
        // Only a code without a row fails here; a row without a code passes. ToDictionary has
        // already thrown if a code has two rows.
        Assert.Empty(Enum.GetValues<ErrorCode>().Select(code => (int)code).Except(rows.Keys));
        Assert.Empty(rows.Values.Except(texts));
    }

    [Fact]
    public void Whatever_is_given_or_sold_exists()
    {
        var items = Ids("item");
        var packages = Ids("item_package");
        // Searches the raw text, whatever the column is called: "3:12:1" yields item 12, while
        // "13:12:1" is passed over, because \b wants a word boundary before the 3.
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Folder, "tables")))
        foreach (Match item in Regex.Matches(File.ReadAllText(file), @"\b3:(\d+):\d"))
            Assert.True(items.Contains(int.Parse(item.Groups[1].Value)), $"{file}: {item.Value}");
        foreach (var table in new[] { "item_shop", "game_continue" })
            Assert.Empty(
                Read($"tables/{table}")
                    .EnumerateArray()
                    .Select(row => row.At("item_package_id").GetInt32())
                    .Except(packages)
            );
    }

    [Fact]
    public async Task A_player_can_start_with_them()
    {
        await using var server = await LocalServer.Start(new ServerOptions { ContentFolder = Folder, Port = null });
        var login = await TestClient.Of(server).LogIn();
        Assert.Equal(5, login.At("user_attr", "heart").GetInt32());
        Assert.NotEmpty(login.At("item_set").EnumerateObject());
    }

    static HashSet<int> Ids(string table) =>
        [.. Read($"tables/{table}").EnumerateArray().Select(row => row.At("id").GetInt32())];

    static JsonElement Read(string name) => JsonElement.Parse(File.ReadAllText(Path.Combine(Folder, name + ".json")));
}

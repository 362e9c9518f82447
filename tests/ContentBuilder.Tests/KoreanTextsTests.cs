/*
 * Checks the shipped Korean texts against the grammar of the sentences that they are put into.
 * Goods must not end in a consonant, and names must not already end in the honorific. Both tests
 * read the JSON files of the content folder directly, without a build.
 */
using System.Text.Json.Nodes;

namespace ContentBuilder.Tests;

/// <summary>Korean texts add a fixed ending to the goods and the people that they name.</summary>
public sealed class KoreanTextsTests
{
    static readonly DirectoryInfo Content = ShippedStagesTests.ContentFolder();

    /// <summary>As in "{0}를 받았어요".</summary>
    [Fact]
    public void Particles_after_a_vowel_fit_all_goods()
    {
        var goods = Read("locale/goods.json").AsObject().Where(text => text.Key != "GOODS_AND");

        Assert.All(goods, text => Assert.False(EndsInConsonant((string)text.Value!["ko"]!)));
    }

    /// <summary>As in "{0}님이 하트를 보냈어요".</summary>
    [Fact]
    public void No_shipped_name_brings_the_honorific_that_texts_add()
    {
        var rivals = Content
            .EnumerateFiles("server_rival.json", SearchOption.AllDirectories)
            .SelectMany(file => JsonNode.Parse(File.ReadAllText(file.FullName))!.AsArray())
            .Select(rival => (string)rival!["name_ko"]!);
        var people = Read("settings/TestUser.json");
        // A nickname is either a plain string or an object with one text for each language, of
        // which the Korean one is taken.
        var friends = new[] { "app_friends_info", "friends_info" }
            .SelectMany(list => people[list]!.AsArray())
            .Select(friend => friend!["nickname"]!)
            .Select(name => (string)(name is JsonObject names ? names["ko"] : name)!);

        Assert.All([.. rivals, .. friends], name => Assert.False(name.EndsWith('님'), name));
    }

    /// <summary>
    /// Hangul syllables are laid out in blocks of 28 that start with the one without a final
    /// consonant: 가 has the offset 0 and gives false, 각 has 1 and gives true. Other characters give
    /// false, and an empty text throws.
    /// </summary>
    static bool EndsInConsonant(string text) => text[^1] is >= '가' and <= '힣' && (text[^1] - '가') % 28 != 0;

    static JsonNode Read(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(Content.FullName, file)))!;
}

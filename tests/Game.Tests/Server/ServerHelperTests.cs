/*
 * Checks the helpers that fill objects field by field: BaseEntity from JSON in its constructor,
 * and JsonParseObject by way of tab-separated lines. Two small classes serve as targets, and their
 * initial values show which fields the input has touched.
 */
using KzmGameService;

namespace Zemvora2.Tests;

public sealed class ServerHelperTests
{
    /// <summary>
    /// C# runs these field initializers before the base constructor, so the values are in place
    /// when BaseEntity reads the node and do not overwrite it afterwards.
    /// </summary>
    sealed class Entity(JsonNode? node) : BaseEntity(node)
    {
        public long big = -1;
        public string name = "kept";
        public int[]? numbers = [1];
        public List<string> words = ["a"];
        public Dictionary<string, int> counts = [];
    }

    sealed class Row
    {
        public bool flag;
        public float part;
        public string? text;
        public long other = 7;
    }

    [Fact]
    public void An_entity_keeps_plain_fields_replaces_arrays_and_adds_to_lists()
    {
        var entity = new Entity(JsonNode.Parse("""{"big": 5000000000.7, "words": ["b"], "counts": {"x": "3"}}"""));

        // The fraction is cut off. Of the fields the input does not name, name stays but the array
        // becomes null.
        Assert.Equal((5_000_000_000, "kept", null), (entity.big, entity.name, entity.numbers));
        Assert.Equal(["a", "b"], entity.words);
        Assert.Equal(3, entity.counts["x"]);
    }

    [Fact]
    public void Fields_go_through_two_lines_and_back()
    {
        var lines = JsonParseObject
            .ToStringTab(
                new Row
                {
                    flag = true,
                    part = 0.5f,
                    text = "x",
                }
            )
            .Split('\n');
        var read = new Row();
        JsonParseObject.ParseFromTsv(lines, read);

        // other holds 7 but is not written.
        Assert.Equal("""{"flag":true,"part":0.5,"text":"x"}""", JsonParseObject.EncodeToJsonClass(read).ToString());
        Assert.Throws<FormatException>(() => JsonParseObject.ParseFromTsv(["flag\tpart\ttext", "True\tmuch\tx"], read));
    }
}

namespace Engine.Tests;

public sealed class JsonNodeTests
{
    [Theory]
    [InlineData("""{"b":1.50,"a":[true,null,"x\"ä한"],"c":{}}""")]
    [InlineData("""["",-0.1,1e9,[]]""")]
    public void Text_comes_back_as_it_was(string text) => Assert.Equal(text, JsonNode.Parse(text).ToString());

    [Theory]
    [InlineData("<html>")]
    [InlineData("{\"a\":")]
    [InlineData("{} {}")]
    [InlineData("")]
    public void What_is_no_document_is_refused(string text)
    {
        Assert.Throws<FormatException>(() => JsonNode.Parse(text));
        Assert.False(JsonNode.TryParse(text, out _));
    }

    [Fact]
    public void Missing_and_foreign_values_read_as_nothing()
    {
        var node = JsonNode.Parse("""{"n":"12","f":"1.5","t":"True","z":null}""");
        Assert.Equal((12, 1, 0, 0), (node["n"].AsInt, node["f"].AsInt, node["no"]["deeper"][3].AsInt, node["z"].AsInt));
        Assert.True(node["t"].AsBool);
        Assert.Equal(("null", ""), (node["z"].Value, node["no"].Value));
    }
}

/*
 * Holds the packed JSON form to two rules, with one document and a stored copy of it as the
 * sample. What is written now has to unpack to the same bytes as the copy, and a damaged copy may
 * give null but no altered data. Both tests pass through Base64 to reach the packed bytes.
 */
using Engine;
using KZMFramework;

namespace Zemvora2.Tests;

public sealed class CompressedJsonTests
{
    const string Document = """[{"i":"-12","f":"0.5","d":"16777217.5","b":"true","t":"007"}]""";

    /// <summary>The document, packed by another bzip2 than ours.</summary>
    const string Stored =
        "QlpoMTFBWSZTWcnRhhAAAAftgP+AAEBAgKAAFSBEAAQAoAAhqZDQNAyCgaaGRkxJmVIgVKAleyr5EJ1bPetRGBvcAydR74u5IpwoSGTowwgA";

    [Fact]
    public void What_is_stored_keeps_its_bytes()
    {
        var document = JsonNode.Parse(Document);
        var theirs = Convert.FromBase64String(Stored);
        var ours = Convert.FromBase64String(CompressedJson.Write(document));

        Assert.Equal(KZMZip.Decompress(theirs, 0, theirs.Length), KZMZip.Decompress(ours, 0, ours.Length));
        Assert.Equal(document.ToString(), CompressedJson.Read(Stored)!.ToString());
    }

    [Fact]
    public void A_damaged_text_gives_nothing_or_the_whole_document()
    {
        var whole = JsonNode.Parse(Document).ToString();
        var size = Convert.FromBase64String(Stored).Length;
        for (var bit = 0; bit < size * 8; bit++)
        {
            var packed = Convert.FromBase64String(Stored);
            // Flips one bit in a fresh copy: bit 11 lies in byte 11 / 8 = 1, under the mask 1 << 3
            // = 8.
            packed[bit / 8] ^= (byte)(1 << bit % 8);
            if (CompressedJson.Read(Convert.ToBase64String(packed)) is { } read)
                Assert.Equal(whole, read.ToString());
        }
    }
}

/*
 * Checks how a list of goods is put into an English sentence.
 */
using ServerStatics;

namespace Zemvora2.Tests;

public sealed class GoodsTextTests : GameTest
{
    /// <summary>
    /// Goods of one kind are not merged but a count of 0 is left out; two boosters of 30 minutes
    /// make 60.
    /// </summary>
    [Theory]
    [InlineData("1:0:1", "1 ruby")]
    [InlineData("2:0:1500", "1,500 coins")]
    [InlineData("1:0:2,5:0:1", "2 rubies and 1 heart")]
    [InlineData("1:0:2,2:0:0,5:0:1,2:0:30", "2 rubies, 1 heart and 30 coins")]
    [InlineData("3:1:3,3:12:1", "3 “Moves +3” boosters and 1 “Poke” item")]
    [InlineData("3:26:2", "60 minutes of endless hearts")]
    public void Goods_are_counted_and_joined_as_in_a_sentence(string goods, string sentence)
    {
        LocaleUrl.Language = "en";
        Statics.Instance.Restore();
        Assert.Equal(sentence, GoodsText.Sentence(ItemIdsData.ParseItemIDs(goods)));
    }
}

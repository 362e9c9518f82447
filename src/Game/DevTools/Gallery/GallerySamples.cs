using static Zemvora2.GameResult;

namespace Zemvora2;

/// <summary>Data for the methods that carry <see cref="GallerySampleAttribute"/>.</summary>
public static class GallerySamples
{
    public static ItemIdsData[] Goods => ItemIdsData.ParseItemIDs("1:0:10,2:0:500,3:11:2");

    /// <summary>The gallery's player has made this clear, which puts them first in the stage contests.</summary>
    public static GameResult Clear =>
        new GameResult(1, 1, (int)EStageClearType.Clear_First, 24_680, 3)
            .Set(EKey.RemainingTurn, 40)
            .Set(EKey.RandomBlivCount, 30)
            .Set(EKey.StraightBlivCount, 60)
            .Set(EKey.CircleBlivCount, 40);

    public static GameResult Defeat =>
        new GameResult(1, 2, (int)EStageClearType.Defeat, 1_200, 0)
            .Set(EKey.RandomBlivCount, 1)
            .Set(EKey.StraightBlivCount, 7)
            .Set(EKey.CircleBlivCount, 3);

    /// <summary>Puts three coupons into the mailbox, on the client alone, and gives the letter's id.</summary>
    public static string CouponLetter()
    {
        var record = JsonNode.Object();
        record["id"] = "sample_coupon";
        record["m_type"] = (int)ClientDatas.EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON;
        record["offer_id"] = Statics.Instance.coupon.Keys.First();
        record["count"] = 3;
        var letter = new ServerDatas.Message();
        letter.DecodeFromJson(record);
        ServerModel.Instance.message_set[letter.id] = letter;
        return letter.id;
    }

    /// <summary>For the popups that tell of the stage which is being played.</summary>
    public static void LoadStage() => StageDataManager.it.LoadStageData(19, WorldMap.WorldMapSceneMain.WorldType);
}

using static KzmGameService.KzmServerModel;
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

    /// <summary>Puts three coupons of today into the mailbox, on the client alone, and gives the letter's id.</summary>
    public static string CouponLetter()
    {
        var record = JsonNode.Object();
        record["id"] = "sample_coupon";
        record["m_type"] = (int)ClientDatas.EMessageType.SPECIAL_OFFER_DISCOUNT_COUPON;
        record["offer_id"] = Statics.Instance.coupon.Keys.First();
        record["count"] = 3;
        record["tm"] = $"{Time.Clock.GetUtcNow().ToUnixTimeMilliseconds()}";
        var letter = new ServerDatas.Message();
        letter.DecodeFromJson(record);
        ServerModel.Instance.message_set[letter.id] = letter;
        return letter.id;
    }

    /// <summary>For the popups that tell of the stage which is being played.</summary>
    public static void LoadStage()
    {
        StageDataManager.it.LoadStageData(19, WorldMap.WorldMapSceneMain.WorldType);
        if (StageDataManager.it.GetGoalInfo() is not { } goal)
            return;
        GameInfo.SUB_MISSION_REMAIN_COUNT_1 = goal.gSubCount1;
        GameInfo.SUB_MISSION_REMAIN_COUNT_2 = goal.gSubCount2;
        GameInfo.SUB_MISSION_REMAIN_COUNT_3 = goal.gSubCount3;
    }

    /// <summary>Gives the player a daily challenge with a stage in each state, on the client alone.</summary>
    public static void StartDailyChallenge()
    {
        var model = ServerModel.Instance;
        model.daily_stage_info_set.Clear();
        model.daily_stage_info_set["7"] = new() { status = "2", item_ids = "2:0:500" };
        model.daily_stage_info_set["23"] = new() { status = "1", item_ids = "5:0:2" };
        model.daily_stage_info_set["41"] = new() { status = "0", item_ids = "1:0:5" };
        model.user_daily_stage.expired = $"{Time.Clock.GetUtcNow().AddHours(5).ToUnixTimeSeconds()}";
        Broker.Publish(EServerModelUpdateEventKey.user_daily_stage);
        Broker.Publish(EServerModelUpdateEventKey.daily_stage_info_set);
    }
}

/*
 * Decides whether a ruby mine is offered when the player arrives on the map. OnArrival asks
 * GetPurchasableOffer, which tries the three rules in order and builds an offer from the first
 * that fits, and then shows the purchase popup. OnShowOffer stores an offer in the local cache,
 * where WasShown finds it, so that a rule does not repeat it for the same episode. StillHolds
 * tests an existing offer against its rule once more.
 */
using Zemvora2;
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap;

namespace KZMGameEventMachine;

// When the mine is offered.
public sealed partial class GameEventMachine_RUBY_MINE : IArrivalStep
{
    /// <summary>The offer that the player saw last, and where.</summary>
    public sealed record LastExposureData(string UserId = "", int EpisodeId = -1, int Offer = -1);

    /// <summary>
    /// Whether an offer may be made after that stage; last is the player's latest mine, null if
    /// there is none.
    /// </summary>
    public delegate bool CheckOfferDelegate(Season season, Stage stage, RubyMineOffer? last);

    /// <summary>
    /// Records in the local cache are stored under these names, so a changed name no longer finds
    /// them.
    /// </summary>
    public const string LOCALCACHE_KEY_LAST_EXPOSURE = "lkl",
        LAST_EXPOSURE_KEY_USERID = "lek_uid",
        LAST_EXPOSURE_KEY_EPISDOE = "lek_ep",
        LAST_EXPOSURE_KEY_OFFERID = "lek_oid";

    const int SecondOfferEvery = 10;
    static readonly TimeSpan StuckAfter = TimeSpan.FromDays(14);

    /// <summary>The rule of offer 1 first.</summary>
    CheckOfferDelegate[] Rules => [CheckOffer_1, CheckOffer_2, CheckOffer_3];

    public IEnumerator OnArrival(WorldMapSceneMain.OpenParam from)
    {
        var season = StageManager.Instance.GetSeason(from.WorldType);
        var isRunning = GetLastOffer() is { State: RubyMineOffer.EState.Running };
        // Nothing is offered when the player comes from the map itself or while a mine is running.
        if (from.PreSceneType == ESceneType.WorldMapScene || isRunning)
            yield break;

        // Without a game result this is false, which rules out offer 2 but not the others.
        var isFirstClear = from.GameResult?.Get(GameResult.EKey.ClearType, 0) == (int)EStageClearType.Clear_First;
        if (GetPurchasableOffer(season.SeasonId, from.StageId) is not { } offer || (offer.Offer == 2 && !isFirstClear))
            yield break;

        Zemvora2Analytics.UpdateFrom("/popup/ruby_mine");
        yield return PopupManager.Instance.ShowUntilClosed<PopupRubyMinePurchase>(
            param: KZMCommon.Hash(PopupRubyMinePurchase.PARAM_KEY_OFFER, offer)
        );
    }

    /// <summary>What the rules allow after that stage, if anything.</summary>
    public RubyMineOffer? GetPurchasableOffer(int seasonId, int stageId)
    {
        // FindStage gives null outside the SPACE season, so no mine is offered there.
        if (!IsUsable || FindStage(seasonId, stageId) is not { Season: { } season } stage)
            return null;
        var last = GetLastOffer();
        // Offers count from 1 and the index from 0, hence i + 1. A rule that holds is still passed
        // over if its row is missing or too long: with stage 492 current and 500 the last, 500 -
        // 492 + 1 = 9 stages are left, too few for a max_step of 10.
        foreach (var (i, rule) in Rules.Index())
            if (rule(season, stage, last) && GetStatic(i + 1) is { } row && row.max_step <= NewStagesIn(season))
                return new(row, RubyMineOffer.EState.Purchasable, seasonId, stage.EpisodeId, stageId);
        return null;
    }

    /// <summary>A mine pays for new stages only, so whoever has too few left is offered none.</summary>
    static int NewStagesIn(Season season) => season.MaxStageId - season.CurrentStageId + 1;

    /// <summary>
    /// Offer 1 uses the rule at index 0; a number without a rule gives false. Ask before
    /// OnShowOffer stores the offer, as rules 2 and 3 fail for an episode once it is stored.
    /// </summary>
    bool StillHolds(RubyMineOffer offer) =>
        FindStage(offer.SeasonId, offer.StageId) is { Season: { } season } stage
        && Rules.ElementAtOrDefault(offer.Offer - 1) is { } rule
        && rule(season, stage, GetLastOffer());

    static Stage? FindStage(int seasonId, int stageId) =>
        seasonId == (int)EWorldType.SPACE ? StageManager.Instance.GetSeason(EWorldType.SPACE).GetStage(stageId) : null;

    /// <summary>An episode has just been finished.</summary>
    public bool CheckOffer_1(Season season, Stage stage, RubyMineOffer? last)
    {
        // If an episode ends with stage 40, this holds while 41 is current, and no longer once 41
        // is cleared.
        var isFinishedNow = stage.StageId == stage.Episode?.EndStageId && season.CurrentStageId == stage.StageId + 1;
        var isRunning = last is { State: RubyMineOffer.EState.Running };
        // The player has already moved on, so the finished episode is the one before the current.
        return isFinishedNow && !isRunning && !WasShown(offer: 1, season.CurrentEpisodeId - 1);
    }

    /// <summary>The first mine is worked out, in the episode that followed it.</summary>
    public bool CheckOffer_2(Season season, Stage stage, RubyMineOffer? last)
    {
        // A first mine bought in episode 4 allows this offer in episode 5 and in no later one.
        var followsFirst =
            last is { Offer: 1, State: RubyMineOffer.EState.Finished } && stage.EpisodeId == last.EpisodeId + 1;
        // Stages 130 and 140 qualify, 135 does not.
        return followsFirst && !WasShown(offer: 2, stage.EpisodeId) && stage.StageId % SecondOfferEvery == 0;
    }

    /// <summary>The player has been stuck for long in the first half of an episode.</summary>
    public bool CheckOffer_3(Season season, Stage stage, RubyMineOffer? last)
    {
        // Leaves out the first episode, and any episode not later than that of the last mine.
        // Without a last mine the comparison is false and the check goes on.
        if (stage.Episode is not { EpisodeId: > 1 } episode || last?.EpisodeId >= episode.EpisodeId)
            return false;
        // For stages 41 to 60 the middle is 101 / 2 = 50, so 41 to 49 qualify.
        var isInFirstHalf = stage.StageId < (episode.EndStageId + episode.BeginStageId) / 2;
        // A stage whose clear time is Time1970 does not count as stuck, and exactly 14 days are
        // not yet enough.
        var isStuck =
            stage.LastCleardAt != KZMCommon.Time1970 && TimeManager.localServerTime - stage.LastCleardAt > StuckAfter;
        var isCurrent = stage.StageId == season.CurrentStageId;
        return isInFirstHalf && isStuck && isCurrent && !WasShown(offer: 3, episode.EpisodeId);
    }

    /// <summary>
    /// Compares with the latest exposure alone, as each new one replaces the one before.
    /// </summary>
    bool WasShown(int offer, int episodeId) =>
        GetLastExposureData() is var shown && shown.Offer == offer && shown.EpisodeId == episodeId;

    /// <summary>
    /// GetLastExposureData reads the same keys back, so the two must change together.
    /// </summary>
    public void OnShowOffer(RubyMineOffer offer)
    {
        var shown = JsonNode.Object();
        shown[LAST_EXPOSURE_KEY_USERID] = Me.Instance.UserId;
        shown[LAST_EXPOSURE_KEY_EPISDOE] = offer.EpisodeId;
        shown[LAST_EXPOSURE_KEY_OFFERID] = offer.Offer;
        LocalCacheComponent.Set(LOCALCACHE_KEY_LAST_EXPOSURE, shown.ToString());
    }

    public LastExposureData GetLastExposureData()
    {
        var text = LocalCacheComponent.Get(LOCALCACHE_KEY_LAST_EXPOSURE, "");
        // An empty or unreadable record gives the defaults, whose -1 matches no offer.
        if (text.IsNullOrEmpty() || !JsonNode.TryParse(text, out var shown))
            return new();
        return new(
            shown[LAST_EXPOSURE_KEY_USERID].Value,
            shown[LAST_EXPOSURE_KEY_EPISDOE].AsInt,
            shown[LAST_EXPOSURE_KEY_OFFERID].AsInt
        );
    }
}

using ServerDatas;
using Zemvora2;
using Zemvora2.ClientDatas;
using RubyMine = ServerStatics.RubyMine;

namespace KZMGameEventMachine;

/// <summary>An offer that is bought once and then pays out step by step, with each new stage of space that is cleared.</summary>
[GameEventKind(EGameEventId.RUBY_MINE)]
public sealed partial class GameEventMachine_RUBY_MINE : BaseGameEventMachine, IStageHooks
{
    public const string PROGRESS_KEY_SEASON = "ss",
        PROGRESS_KEY_EPISODE = "ep",
        PROGRESS_KEY_STAGE = "st",
        LOCALCACHE_KEY_PROGRESS = "lkp";

    static OfferRecords Records => new(EGameEventId.RUBY_MINE);

    /// <summary>The offer that pays now, if any.</summary>
    public static RubyMineOffer? RunningOffer =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>() is { IsUsable: true } mine
        && mine.GetLastOffer() is { State: RubyMineOffer.EState.Running } offer
            ? offer
            : null;

    public RubyMine? GetStatic(int offer) =>
        gameEvent is { } run
            ? Statics.Instance.ruby_mine.Values.FirstOrDefault(row =>
                row.conn_id == run.GetConnDataId() && row.offer == offer
            )
            : null;

    /// <summary>The offer that the player bought last, if any.</summary>
    public RubyMineOffer? GetLastOffer()
    {
        if (gameEvent is not { } run || Records.Purchase is not { } bought)
            return null;
        if (bought.offer_id.ToInt() is 0 || GetStatic(bought.offer_id.ToInt()) is not { } row)
            return null;

        var steps = Records.StepNumbers.Where(step => step >= 1 && step <= row.max_step).DefaultIfEmpty().Max();
        var expireAt = TimeManager
            .GetTimeZoneDate(bought.created, isMilliSeconds: false)
            .AddDays(run.ETCJson["expire_day"].AsInt);
        var isFinished = steps == row.max_step || expireAt < TimeManager.GetUtcNow();

        ParseProgressData(bought.progress, out var season, out var episode, out var stage);
        if (season == 0 || episode == 0 || stage == 0)
            ParseProgressData(LocalCacheComponent.Get(LOCALCACHE_KEY_PROGRESS, ""), out season, out episode, out stage);

        var state = isFinished ? RubyMineOffer.EState.Finished : RubyMineOffer.EState.Running;
        return new(row, state, season, episode, stage, steps, expireAt);
    }

    /// <summary>Where an offer was bought; what the text lacks is 0.</summary>
    public static void ParseProgressData(string? text, out int seasonId, out int episodeId, out int stageId)
    {
        var place = JsonNode.TryParse(text ?? "", out var parsed) ? parsed : JsonNode.Object();
        seasonId = place[PROGRESS_KEY_SEASON].AsInt;
        episodeId = place[PROGRESS_KEY_EPISODE].AsInt;
        stageId = place[PROGRESS_KEY_STAGE].AsInt;
    }

    // --- buying ----------------------------------------------------------------

    /// <summary>Buys an offer whose rule still holds.</summary>
    public void TryBuy(RubyMineOffer? offer, Action<bool>? done)
    {
        if (IsUsable && offer is { State: RubyMineOffer.EState.Purchasable } && StillHolds(offer))
            StepRunner.Start(_ProcessPayment(offer, done));
        else
            done?.Invoke(false);
    }

    public IEnumerator _ProcessPayment(RubyMineOffer offer, Action<bool>? done)
    {
        if (Statics.Instance.payment.GetByStandardId(offer.PaymentStandardId) is not { } product)
        {
            done?.Invoke(false);
            yield break;
        }

        var purchase = new StorePurchase(product);
        yield return purchase.Run();
        if (purchase.IsBought)
            yield return Co_ReportPlace(offer);
        done?.Invoke(purchase.IsBought);
    }

    /// <summary>The purchase stands whatever the server answers; the copy on this device then tells the place.</summary>
    IEnumerator Co_ReportPlace(RubyMineOffer offer)
    {
        var place = JsonNode.Object();
        place[PROGRESS_KEY_SEASON] = offer.SeasonId;
        place[PROGRESS_KEY_EPISODE] = offer.EpisodeId;
        place[PROGRESS_KEY_STAGE] = offer.StageId;

        // The player may have been away from the window, which makes all machines anew.
        var current = GameEventScheduler.Instance.GetEventMachine(EGameEventId.RUBY_MINE);
        current?.LocalCacheComponent.Set(LOCALCACHE_KEY_PROGRESS, place.ToString());
        Records.ForgetSteps();

        using var overlay = SimpleLoading.Wait();
        var reply = new Reply();
        Server.Instance.zvevent_offer_set_progress(reply.Take, (int)EGameEventId.RUBY_MINE, place.ToString());
        yield return reply;
    }

    // --- steps -----------------------------------------------------------------

    /// <summary>Adds the next step to the report of a stage that was cleared for the first time, if the offer has one for it.</summary>
    public void GetBatchForAddStepReward(List<JsonNode> batch, int seasonId, int stageId)
    {
        if (GetRewardStepBatch(GetLastOffer(), seasonId, stageId) is { } entry)
            batch.Add(entry);
    }

    public JsonNode? GetRewardStepBatch(RubyMineOffer? offer, int seasonId, int stageId)
    {
        if (offer is not { State: RubyMineOffer.EState.Running } || seasonId != (int)EWorldType.SPACE)
            return null;
        var taken = GetMaxStepForOfferReward();
        var isDue = taken >= 0 && taken < offer.MaxRewardStep && offer.StageId + taken < stageId;
        return isDue ? Records.RequestStep(null, taken + 1, isBatch: true) : null;
    }

    public int GetMaxStepForOfferReward() => Records.LastStep;

    /// <summary>The step came with the stage's report.</summary>
    public void OnResultShown()
    {
        if (Records.TakeReward(Records.LastStep) is [_, ..] items)
            TopIndicatorManager.Instance.Show("RUBY_MINE_STEP_PAID".Locale(GoodsText.Sentence(items)));
    }

    /// <summary>Takes the steps out of the model.</summary>
    public void CacheCurrentStepSet(out Dictionary<string, EventRewardStep>? copy)
    {
        copy = Records.Steps is { } steps ? new(steps) : null;
        Records.Steps?.Clear();
    }

    public void RevertCurrentStepSet(Dictionary<string, EventRewardStep>? copy)
    {
        if (Records.Steps is not { } steps)
            return;
        steps.Clear();
        foreach (var (number, step) in copy ?? [])
            steps[number] = step;
    }
}

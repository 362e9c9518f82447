using System.Globalization;
using Zemvora2;
using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>An offer that is bought once and then pays out step by step, with each new stage of space that is cleared.</summary>
[GameEventKind(EGameEventId.RUBY_MINE)]
public sealed class GameEventMachine_RUBY_MINE : BaseGameEventMachine
{
    const string PROGRESS_KEY_SEASON = "ss",
        PROGRESS_KEY_EPISODE = "ep",
        PROGRESS_KEY_STAGE = "st";

    string ServerKey => gameEventId.ConvertToStrId();

    /// <summary>The mine that the player is working; none while the event is off or no offer runs.</summary>
    public static RubyMineOffer? RunningOffer =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_RUBY_MINE>() is { IsUsable: true } machine
        && machine.GetLastOffer() is { State: RubyMineOffer.EState.Running } offer
            ? offer
            : null;

    /// <summary>The offer that the player bought last; none when there was none in this run.</summary>
    public RubyMineOffer? GetLastOffer()
    {
        if (gameEvent is not { } run || !ServerModel.Instance.event_info_set.TryGetValue(ServerKey, out var bought))
            return null;
        var row = Statics.Instance.ruby_mine.Values.FirstOrDefault(row =>
            row.conn_id == run.GetConnDataId() && row.offer == bought.offer_id.ToInt()
        );
        if (row is null)
            return null;

        var steps =
            ServerModel
                .Instance.event_reward_step_set_set.GetValueOrDefault(ServerKey)
                ?.Keys.Select(step => step.ToInt())
                .DefaultIfEmpty()
                .Max()
            ?? 0;
        var expireAt = TimeManager
            .GetTimeZoneDate(bought.created, isMilliSeconds: false)
            .AddDays(run.ETCJson["expire_day"].AsInt);
        JsonNode.TryParse(bought.progress, out var place);
        return new(
            row,
            steps >= row.max_step || expireAt < TimeManager.GetUtcNow()
                ? RubyMineOffer.EState.Finished
                : RubyMineOffer.EState.Running
        )
        {
            CurrentRewardStep = steps,
            ExpireAt = expireAt,
            SeasonId = place[PROGRESS_KEY_SEASON].AsInt,
            EpisodeId = place[PROGRESS_KEY_EPISODE].AsInt,
            StageId = place[PROGRESS_KEY_STAGE].AsInt,
        };
    }

    /// <summary>Adds the next step to the report of a stage that was cleared for the first time, if the offer has one for it.</summary>
    public void GetBatchForAddStepReward(List<JsonNode> batch, int seasonId, int stageId)
    {
        if (
            seasonId != (int)EWorldType.SPACE
            || GetLastOffer() is not { State: RubyMineOffer.EState.Running } offer
            || offer.StageId + offer.CurrentRewardStep >= stageId
        )
            return;
        batch.Add(
            Server.Instance.zvevent_offer_reward_step(
                null,
                [ServerKey],
                [(offer.CurrentRewardStep + 1).ToString(CultureInfo.InvariantCulture)],
                isBatch: true
            )
        );
    }
}

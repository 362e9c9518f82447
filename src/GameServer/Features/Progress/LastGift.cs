namespace GameServer;

partial class Player
{
    public bool HasLastGift { get; set; }
}

/// <summary>The largest gift of all: once, for who has cleared both worlds to their last stage.</summary>
static class LastGift
{
    const string Reason = "evt/stage_clear/all";

    [Hook]
    static void AfterResult(Call call, StagePlayed played) => GiveWhenEarned(call);

    /// <summary>Some had cleared everything before there was this gift.</summary>
    [Hook]
    static void AfterLogin(Call call, LoggedIn loggedIn) => GiveWhenEarned(call);

    static void GiveWhenEarned(Call call)
    {
        var gift = call.Tables.System("stage_all_clear_reward");
        if (gift == "" || call.Player.HasLastGift || !HasClearedAll(call))
            return;
        call.Player.HasLastGift = true;
        Goods.Reward(call, gift, Reason);
    }

    static bool HasClearedAll(Call call) =>
        call.Player.Seasons.All(season =>
            season.Value.Stages.GetValueOrDefault(call.Tables.LastStage(season.Key)) is { Stars: > 0 }
        );
}

namespace GameServer;

/// <summary>What a player must not lose even with a damaged database.</summary>
static class Milestones
{
    [Hook]
    static void AfterResult(Call call, StagePlayed played) => call.Players.HasMilestone = true;

    [Hook]
    static void AfterPurchase(Call call, PackageBought bought) => call.Players.HasMilestone = true;

    [Hook]
    static void AfterPayment(Call call, PaymentAccepted accepted) => call.Players.HasMilestone = true;
}

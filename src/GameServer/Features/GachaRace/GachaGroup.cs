namespace GameServer;

/// <summary>What a group of the capsule race shares.</summary>
sealed class GachaGroup
{
    /// <summary>Those who have gathered the swans for a first-come reward, the quickest first.</summary>
    public List<GachaMember> FirstComers { get; set; } = [];

    /// <summary>Oldest first.</summary>
    public List<GachaDraw> Draws { get; set; } = [];

    public static GachaGroup Of(Call call, Contest race) => call.Shared.Get<GachaGroup>($"{race.GroupKey}/gacha");
}

/// <summary>A seat alone would not do: a player who takes a rival's seat doesn't inherit what the rival won.</summary>
/// <param name="PlayerId">0 for a rival.</param>
sealed record GachaMember(int Seat, long PlayerId)
{
    public static GachaMember Of(Standing standing) => new(standing.Seat, standing.PlayerId);
}

/// <param name="PrizeId">A row of the table "gacha_reward".</param>
sealed record GachaDraw(GachaMember Member, int PrizeId);

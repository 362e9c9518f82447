namespace GameServer;

partial class Player
{
    /// <summary>Today's adverts by placement.</summary>
    public Dictionary<int, AdvertViews> Adverts { get; set; } = [];
}

sealed class AdvertViews
{
    public int Count { get; set; }
    public long Last { get; set; }

    /// <summary>Watched videos whose free turn is still to be taken.</summary>
    public int Unspent { get; set; }
}

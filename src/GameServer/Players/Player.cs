using System.Text.Json.Serialization;

namespace GameServer;

/// <summary>Everything the server keeps of one player; each feature adds its part. Times are unix milliseconds.</summary>
sealed partial class Player
{
    [JsonIgnore]
    public long Id { get; set; }

    /// <summary>The last stage result, and the last item uses that came in a batch: what comes again is not applied again.</summary>
    public string LastResult { get; set; } = "";
    public string LastItemUses { get; set; } = "";
}

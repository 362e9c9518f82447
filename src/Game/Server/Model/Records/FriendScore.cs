/*
 * Holds one user's score as text, plus a world number that is read by hand and marked to stay out
 * of System.Text.Json's output.
 */
using System.Text.Json.Serialization;
using Zemvora2;

namespace ServerDatas;

/// <summary>A player's score on a stage.</summary>
public sealed class FriendScore : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";

    [JsonIgnore]
    public int season { get; set; }

    protected override void ReadExtras(JsonNode node)
    {
        // Without the key, season keeps its present value, 0 on a fresh record.
        if (node.TryGet(nameof(season), out var world))
            season = world.Value.ToInt();
    }
}

namespace Zemvora2;

/// <summary>Where a relic lies.</summary>
public sealed class RelicList
{
    public int id,
        stage_index,
        episode,
        relic_id;

    /// <summary>What the node lacks is -1.</summary>
    public void bind(JsonNode node)
    {
        id = Read("id");
        stage_index = Read("stage");
        episode = Read("episode");
        relic_id = Read("relic");

        int Read(string key) => node.TryGet(key, out var value) ? value.AsInt : -1;
    }
}

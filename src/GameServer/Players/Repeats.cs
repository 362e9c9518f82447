using System.Security.Cryptography;
using System.Text.Json;
using GameServer.Wire;

namespace GameServer;

/// <summary>
/// Sees to it that nothing is applied twice when an answer was lost. A client that got none sends the same bytes again,
/// or the same stage result or item uses in a new form, perhaps after a restart.
/// </summary>
sealed class Repeats(Database database)
{
    const int KeptPerDevice = 16;

    static readonly HashSet<string> Results = ["stageext/attr/set", "stageext/fail"];

    const string ItemUse = "item/use";

    /// <summary>The answer that the same form got before, or null.</summary>
    public Answer? Find(string deviceId, ReadOnlySpan<byte> form) =>
        database.Value(
            "SELECT answer FROM answered WHERE device_id = $1 AND form = $2",
            deviceId,
            SHA256.HashData(form)
        )
            is string answer
            ? JsonSerializer.Deserialize(answer, Documents.Default.Answer)
            : null;

    public void Keep(string deviceId, ReadOnlySpan<byte> form, Answer answer)
    {
        database.Execute(
            "INSERT INTO answered (device_id, form, answer) VALUES ($1, $2, $3)",
            deviceId,
            SHA256.HashData(form),
            JsonSerializer.Serialize(answer, Documents.Default.Answer)
        );
        database.Execute(
            "DELETE FROM answered WHERE device_id = $1 AND number <= (SELECT number FROM answered WHERE device_id = $1 ORDER BY number DESC LIMIT 1 OFFSET $2)",
            deviceId,
            KeptPerDevice
        );
    }

    /// <summary>
    /// Whether a batch was applied before. Remembers it when it was not. A new stage result may bring an earlier one along, which is
    /// taken out when it has arrived already.
    /// </summary>
    public static bool WasApplied(Player player, List<Entry> batch)
    {
        string[] results = [.. batch.Where(entry => Results.Contains(entry.Api)).Select(entry => entry.Mark)],
            known = player.LastResult.Split('\n');
        string itemUses = string.Join('\n', batch.Where(entry => entry.Api == ItemUse).Select(entry => entry.Mark));

        // A stage result may come again without the item uses that it had.
        if (
            results.Length > 0
                ? results.All(known.Contains)
                : itemUses == player.LastItemUses && batch.Count > 0 && batch.All(entry => entry.Api == ItemUse)
        )
            return true;
        batch.RemoveAll(entry => known.Contains(entry.Mark));
        if (results.Length > 0)
            player.LastResult = string.Join('\n', results);
        if (itemUses != "")
            player.LastItemUses = itemUses;
        return false;
    }
}

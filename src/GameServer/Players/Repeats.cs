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
    /// <summary>Of all players together: the changes of many weeks. A lost request comes back before its device asks for more.</summary>
    const int KeptForms = 5000;

    static readonly HashSet<string> Results = ["stageext/attr/set", "stageext/fail"];

    const string ItemUse = "item/use";

    /// <summary>The answer that the same form got before, or null.</summary>
    public Answer? Find(ReadOnlySpan<byte> form) =>
        database.Value("SELECT answer FROM answered WHERE form = $1", SHA256.HashData(form)) is string answer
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
        database.Execute("DELETE FROM answered WHERE number <= last_insert_rowid() - $1", KeptForms);
    }

    /// <summary>
    /// Whether a batch was applied before. Remembers it when it was not. What has arrived already is taken out: an earlier stage result
    /// that a new one brings along, and whatever stands in the batch twice.
    /// </summary>
    public static bool WasApplied(Player player, List<Entry> batch)
    {
        string[] known = player.LastResult.Split('\n'),
            results = [.. batch.Where(entry => Results.Contains(entry.Api)).Select(entry => entry.Mark).Distinct()];
        var itemUses = string.Join('\n', batch.Where(entry => entry.Api == ItemUse).Select(entry => entry.Mark));

        var isRepeat =
            results.Length > 0
                ? results.All(known.Contains) // perhaps without the item uses that it had
                : itemUses == player.LastItemUses && batch.Count > 0 && batch.All(entry => entry.Api == ItemUse);
        if (results.Length > 0)
            RemoveDoubles(batch);
        if (isRepeat)
        {
            player.PaidStarts += results.Length; // as before the first time, so that the answer is the same
            return true;
        }

        batch.RemoveAll(entry => known.Contains(entry.Mark));
        if (results.Length > 0)
            player.LastResult = string.Join('\n', results);
        if (itemUses != "")
            player.LastItemUses = itemUses;
        return false;
    }

    /// <summary>Two uses of the same item in the same stage look alike, and both count.</summary>
    static void RemoveDoubles(List<Entry> batch)
    {
        HashSet<string> marks = [];
        batch.RemoveAll(entry => entry.Api != ItemUse && !marks.Add(entry.Mark));
    }
}

/*
 * Holds the profile that is shown for a player, mostly as texts. The properties that use Set are
 * left to the base class, while id and updated are plain ones that ReadExtras takes from the
 * answer by hand.
 */
using System.Text.Json.Serialization;

namespace ServerDatas;

/// <summary>What others see of a player.</summary>
public sealed class UserProfile : KzmServerModelDataBase
{
    public string name { get; set => Set(ref field, value); } = "";
    public string my_word { get; set => Set(ref field, value); } = ""; // a greeting
    public string img_url { get; set => Set(ref field, value); } = "";
    public string img_url_ex { get; set => Set(ref field, value); } = "";
    /// <summary>
    /// ServerModel.IsAllowedProfileOpen compares this with "1", so an empty text keeps the picture
    /// hidden.
    /// </summary>
    public string img_visible { get; set => Set(ref field, value); } = ""; // "1": friends see the picture
    public string changed_cnt { get; set => Set(ref field, value); } = "";
    public int gender { get; set => Set(ref field, value); }
    public string etc { get; set => Set(ref field, value); } = "";
    public string flag { get; set => Set(ref field, value); } = "";
    public string age { get; set => Set(ref field, value); } = "";
    public string birthday { get; set => Set(ref field, value); } = ""; // "yyyyMMdd"
    public string age_updated { get; set => Set(ref field, value); } = ""; // "yyyy-MM-dd HH:mm:ss"

    /// <summary>
    /// Marked to stay out of System.Text.Json's output, and assigned without Set.
    /// </summary>
    [JsonIgnore]
    public string id { get; set; } = "";

    [JsonIgnore]
    public string updated { get; set; } = ""; // "yyyy-MM-dd HH:mm:ss"

    protected override void ReadExtras(JsonNode node)
    {
        // Each key is looked up on its own; a missing one leaves its property as it was.
        if (node.TryGet(nameof(id), out var owner))
            id = owner.Value;
        if (node.TryGet(nameof(updated), out var time))
            updated = time.Value;
    }
}

/*
 * Joins a friend's id with two nested records, which travel under their own keys, user_data and
 * user_profile, beside what the base class writes.
 */
namespace ServerDatas;

/// <summary>A friend within the game.</summary>
public sealed class Gamefriend : KzmServerModelDataBase
{
    public string friend_id { get; set => Set(ref field, value); } = "";

    /// <summary>
    /// Decoding fills these same two objects in place, so a reference to them stays good.
    /// </summary>
    public UserData userData { get; } = new();
    public UserProfile userProfile { get; } = new();

    public override JsonNode EncodeAsJson()
    {
        var node = base.EncodeAsJson();
        node["user_data"] = userData.EncodeAsJson();
        node["user_profile"] = userProfile.EncodeAsJson();
        return node;
    }

    protected override void ReadExtras(JsonNode node)
    {
        userData.DecodeFromJson(node["user_data"]);
        userProfile.DecodeFromJson(node["user_profile"]);
    }
}

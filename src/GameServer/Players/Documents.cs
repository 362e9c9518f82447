using System.Text.Json.Serialization;

namespace GameServer;

/// <summary>What the database keeps as JSON.</summary>
[JsonSerializable(typeof(Player))]
[JsonSerializable(typeof(Answer))]
sealed partial class Documents : JsonSerializerContext;

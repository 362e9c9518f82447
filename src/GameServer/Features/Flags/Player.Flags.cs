/*
 * Holds a player's flags by name, with update times in milliseconds.
 */
namespace GameServer;

partial class Player
{
    public Dictionary<string, Flag> Flags { get; set; } = [];
}

sealed class Flag
{
    public string Value { get; set; } = "";
    public long Updated { get; set; }
}

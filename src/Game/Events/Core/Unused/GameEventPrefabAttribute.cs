namespace KZMGameEventMachine;

/// <summary>Notes where the layout of an event's view lies.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class GameEventPrefabAttribute(string path = "") : Attribute
{
    public string Path { get; set; } = path;
}

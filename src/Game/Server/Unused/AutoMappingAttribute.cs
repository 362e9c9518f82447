namespace Zemvora2;

/// <summary>Marks a member for tools that bind it by its name.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class AutoMappingAttribute : Attribute
{
    public bool offAutoMappingFromParent;
}

namespace Engine;

/// <summary>A layout may create this class, under this element's name. Nothing else can be created from a layout.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ControlAttribute(string element) : Attribute
{
    public string Element { get; } = element;

    /// <summary>What fields of this type begin with, such as "TXT".</summary>
    public string Prefix { get; init; } = "";

    /// <summary>The word that adds this control to a node of another kind: a button with a text, say.</summary>
    public string Key { get; init; } = "";

    /// <summary>Elements whose controls the same node carries too, below this one.</summary>
    public string With { get; init; } = "";
}

/// <summary>A layout may set this property, by this word. On a class it opens an inherited property.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Class, AllowMultiple = true)]
public sealed class WordAttribute(string word, string property = "") : Attribute
{
    public string Word { get; } = word;
    public string Property { get; } = property;
}

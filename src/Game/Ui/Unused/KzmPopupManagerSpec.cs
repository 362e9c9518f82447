/*
 * Holds popup settings that are read once, at the first use of Instance, and stay fixed after
 * that. The properties start with built-in values, and the constructor overwrites those that the
 * JSON file names. A missing or unparsable file therefore leaves the defaults, and so does a
 * missing member.
 */
namespace KzmPopupManager;

/// <summary>Suggested settings for a popup stack, from "PopupManagerSpec.json" beside the program. The game's two stacks have their own.</summary>
public sealed class KzmPopupManagerSpec
{
    public static KzmPopupManagerSpec Instance =>
        field ??= new(Path.Combine(Device.ShippedFolder, "PopupManagerSpec.json"));

    public Vector2 referanceResolution { get; } = Camera.Frame;
    public int referencePixelsPerUnit { get; } = 100;
    public int useableSortingLayerDepth { get; } = 100;
    public string sortingLayer { get; } = "Default";
    public int planeDistance { get; } = 100;
    public string openSound { get; } = "popup@ui";
    public string closeSound { get; } = "popup_close@ui";

    /// <summary>The triggers of an <see cref="Animator"/>.</summary>
    public string? animationController { get; }

    KzmPopupManagerSpec(string path)
    {
        if (!File.Exists(path) || !JsonNode.TryParse(File.ReadAllText(path), out var file))
            return;
        // The size is replaced as a whole; x and y have no fallback of their own, unlike the
        // members below.
        if (file.TryGet("_referanceResolution", out var size))
            referanceResolution = new(size["x"].AsFloat, size["y"].AsFloat);
        // Initialisers run before the constructor's body, so the property on the right still holds
        // its default.
        referencePixelsPerUnit = Member("_referencePixelsPerUnit")?.AsInt ?? referencePixelsPerUnit;
        useableSortingLayerDepth = Member("_useableSortingLayerDepth")?.AsInt ?? useableSortingLayerDepth;
        sortingLayer = Member("_sortingLayer")?.Value ?? sortingLayer;
        planeDistance = Member("_planeDistance")?.AsInt ?? planeDistance;
        openSound = Member("_openSound")?.Value ?? openSound;
        closeSound = Member("_closeSound")?.Value ?? closeSound;
        animationController = Member("_animationController")?.Value;

        JsonNode? Member(string name) => file.TryGet(name, out var member) ? member : null;
    }
}

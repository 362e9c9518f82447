namespace Zemvora2;

/// <summary>Plays figures and the figures in their slots; what is missing is logged and left out.</summary>
public static class DragonBonesExtension
{
    public static void gotoAndPlay(
        this Figure? inSka,
        string animation,
        string slotName = "",
        string slotAnimation = ""
    )
    {
        if (inSka is null)
            KzmDebug.LogError("[ DragonBonesExtension ] gotoAndPlay -> inSka is null!!!");
        else if (!inSka.HasArmature())
            KzmDebug.LogError("[ DragonBonesExtension ] gotoAndPlay -> inSka.animation is null!!!");
        else
            Play(inSka, animation, plays: null, slotName, slotAnimation);
    }

    /// <summary>Plays once and rests on the last picture.</summary>
    public static void gotoAndStop(
        this Figure? inSka,
        string animation,
        string slotName = "",
        string slotAnimation = ""
    )
    {
        if (inSka.HasArmature())
            Play(inSka, animation, plays: 1, slotName, slotAnimation);
    }

    static void Play(Figure figure, string animation, int? plays, string slotName, string slotAnimation)
    {
        figure.Play(animation, plays);
        if (slotName.Length > 0 && slotAnimation.Length > 0)
            figure.gotoAndPlayAtBone(slotAnimation, slotName);
    }

    public static void gotoAndPlayAtBone(this Figure? inSka, string animation, string slotName)
    {
        if (!inSka.HasArmature())
            KzmDebug.LogError("[DragonBonesExtension] inSka.armature is null");
        else if (inSka.Slot(slotName) is not { } slot)
            KzmDebug.LogError($"[DragonBonesExtension] can not find childSlot -> {slotName}");
        else if (slot.Child is not { } child)
            KzmDebug.LogError($"[DragonBonesExtension] can not find displayList -> {slotName}");
        else
            child.Play(animation);
    }

    /// <summary>Stops the figure if that is what it plays.</summary>
    public static void Stop(this Figure? inSka, string animation)
    {
        if (inSka?.LastAnimation == animation)
            inSka.Stop();
    }

    public static void changeBoneDisplay(this Figure? inSka, string slotName, SceneObject display) =>
        inSka?.Slot(slotName)?.Display = display;

    /// <summary>Shows or hides the object that was put into a slot.</summary>
    public static void changeBoneVisible(this Figure? inSka, string slotName, bool isVisible) =>
        inSka?.Slot(slotName)?.Display?.SetActive(isVisible);

    /// <summary>It was told which figure to show.</summary>
    public static bool HasArmature([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Figure? inSka) =>
        inSka is { Source.Length: > 0 };
}

/// <summary>Tells tools that a field names something of a figure; the game doesn't read it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class DragonBonesAttribute : Attribute
{
    /// <summary>The field that holds the figure.</summary>
    public string dataField { get; init; } = "";
    public string startsWith { get; init; } = "";
    public bool includeNone { get; init; } = true;
}

public sealed class DBAnimation : DragonBonesAttribute;

public sealed class DBArmature : DragonBonesAttribute;

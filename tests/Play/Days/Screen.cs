using System.Numerics;

namespace Zemvora2.Play.Days;

/// <summary>A control that the mouse can reach just now. Its name is that of its view and its own.</summary>
sealed record Target(string Name, Touchable Control, Vector2 Place);

/// <summary>What a player sees and can press.</summary>
static class Screen
{
    public static ESceneType Scene => KzmSceneManager.Instance.CurrSceneType;

    public static GameEngine? Stage => Scene == ESceneType.InGameScene ? SceneManager.FindFirst<GameEngine>() : null;

    public static bool IsWaitingForServer => ServerRequestManager.Instance.IsWaitingForServerResponse;

    public static bool TakesMove => Autopilot.TopPopup is null && Stage is { IS_TOUCHABLE: true, IS_RUNNING: false };

    public static IEnumerable<Behaviour> Shown() =>
        SceneManager.AllRoots().SelectMany(ShownBelow).Where(static behaviour => behaviour.IsActiveAndEnabled);

    public static List<Target> Targets()
    {
        List<Target> targets = [];
        foreach (var control in Shown().OfType<Touchable>())
        {
            if (control is Pressable { IsInteractable: false } || control.IsLocked)
                continue;
            if (Autopilot.PlaceOf(control) is { } place && IsInFront(control, place))
                targets.Add(new(NameOf(control), control, place));
        }
        return targets;
    }

    static IEnumerable<Behaviour> ShownBelow(SceneObject top)
    {
        Stack<SceneObject> open = new([top]);
        while (open.TryPop(out var item))
        {
            if (!item.IsActive)
                continue;
            foreach (var behaviour in item.Behaviours)
                yield return behaviour;
            foreach (var child in item.Children)
                open.Push(child);
        }
    }

    static bool IsInFront(Touchable control, Vector2 place) =>
        HitTest.At(place) is [{ IsLocked: false } hit, ..]
        && (control is ScrollView ? hit.Object.GetInParents<ScrollView>() : hit.Object.GetInParents<Touchable>())
            == control;

    static string NameOf(Touchable control) =>
        $"{control.GetInParents<IKzmClickEventable>()?.GetType().Name}.{control.Object.Name}";
}

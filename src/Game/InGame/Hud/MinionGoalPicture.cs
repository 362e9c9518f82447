namespace Zemvora2;

/// <summary>Puts the minions of the selected stage in the place of a minion goal's general picture.</summary>
public static class MinionGoalPicture
{
    const string GroupName = "Minions";

    /// <summary>Where one, two and three of them stand in the picture, the foremost last: lower left corner and side, as parts of it.</summary>
    static readonly (float X, float Y, float Side)[][] _groups =
    [
        [(0, 0, 1)],
        [(0.3f, 0.3f, 0.72f), (-0.02f, -0.02f, 0.72f)],
        [(0.19f, 0.42f, 0.62f), (0.44f, -0.02f, 0.62f), (-0.06f, -0.02f, 0.62f)],
    ];

    /// <summary>The general picture stays for other goals, and where all minions come only during play.</summary>
    public static void ShowOn(AbcSprites icon, EMainGoalType goal)
    {
        icon.Object.GetChildWith(GroupName)?.Destroy();
        var kinds = goal == EMainGoalType.GOAL_MINION ? KindsOfStage() : [];
        icon.CurrentImage.IsEnabled = kinds.Count == 0;
        if (kinds.Count == 0)
            return;
        var group = new SceneObject(GroupName, icon.Object);
        group.AddRect().Fill();
        foreach (var (kind, (x, y, side)) in Enumerable.Reverse(kinds).Zip(_groups[kinds.Count - 1]))
        {
            var name = kind.ToString().ToLowerInvariant();
            var minion = new SceneObject(name, group);
            var rect = minion.AddRect();
            rect.Fill();
            (rect.AnchorMin, rect.AnchorMax) = (new(x, y), new(x + side, y + side));
            minion.Add(new Image { Sprite = Assets.FindSprite(name), KeepsAspect = true });
        }
    }

    /// <summary>The most frequent first, and no more than fit.</summary>
    static List<EObstacleType> KindsOfStage()
    {
        var counts = StageDataManager.it.GetObstacleData<MinionData>().CountBy(static minion => minion.Kind);
        var byCount = counts.OrderByDescending(static kind => kind.Value);
        return [.. byCount.Select(static kind => kind.Key).Take(_groups.Length)];
    }
}

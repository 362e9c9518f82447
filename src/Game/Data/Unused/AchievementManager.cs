namespace Zemvora2.Managers;

/// <summary>Keeps nothing: each <see cref="ClientDatas.Season"/> knows its own three-star stages.</summary>
public sealed class AchievementManager
{
    public static AchievementManager Instance => SingletonController.Get<AchievementManager>();
}

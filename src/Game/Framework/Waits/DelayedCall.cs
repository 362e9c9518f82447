using R3;

namespace Zemvora2;

/// <summary>Something that is to happen later. If a stage was left for good by then, it is dropped: what it would have touched is gone.</summary>
public static class DelayedCall
{
    public static void Do(double seconds, Action? callback)
    {
        if (seconds == 0)
            callback?.Invoke();
        else
            Observable
                .Timer(TimeSpan.FromSeconds(seconds), Time.Clock)
                .Subscribe(_ =>
                {
                    if (SceneManager.Current.Name != nameof(ESceneType.InGameScene) || !GameEngine.IS_CLEARED)
                        callback?.Invoke();
                });
    }
}

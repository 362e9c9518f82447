namespace Zemvora2;

/// <summary>Starts, stops and measures the animations of a figure, in the scene or in a layout.</summary>
public static class AnimationMethods
{
    /// <summary>From the first frame, also when that animation plays already.</summary>
    public static void Play(Figure player, string animationName, bool isLoop) =>
        player.Play(animationName, plays: isLoop ? 0 : 1);

    /// <summary>Puts the slots back as they stand in the source and plays; the figures in them play on.</summary>
    public static void CustomPlay(Figure player, string animationName, bool isLoop)
    {
        player.Stop();
        Play(player, animationName, isLoop);
    }

    /// <summary>False, and nothing changes, when the figure has no such animation.</summary>
    public static bool PlayWithoutInitialization(Figure player, string animationName, bool isLoop)
    {
        if (!player.Has(animationName))
            return false;
        Play(player, animationName, isLoop);
        return true;
    }

    /// <summary>Seconds of the animation on a track. A figure has only track 0.</summary>
    public static float GetDuration(Figure player, int idx) =>
        idx == 0 ? player.Data?.Find(player.LastAnimation)?.Seconds ?? 0 : 0;

    public static void Stop(Figure player) => Init(player, player.LastAnimation);

    /// <summary>Rests on the first frame.</summary>
    public static void Init(Figure player, string animationName)
    {
        player.Stop();
        player.ShowStill(animationName, 0);
    }
}

namespace Zemvora2;

/// <summary>A stripe that goes in comes out of every other hole, in the same direction.</summary>
public sealed class ObstacleWormHole : AnimatedObstacle
{
    public bool isOpen { get; private set; }

    public void Open()
    {
        isOpen = true;
        GotoAndPlay("open");
    }

    public void Close()
    {
        isOpen = false;
        if (dragon_bone_object!.GetPlayingLabel() != IdleLabel)
            GotoAndPlay("close", RestUnlessOpened);
    }

    void RestUnlessOpened()
    {
        if (!isOpen)
            PlayIdle();
    }

    /// <summary>A stripe goes in here, or comes out.</summary>
    public void Action(bool isInput) => GotoAndPlay(isInput ? "quake_in" : "quake_out");
}

namespace Zemvora2;

public sealed class ObstacleNinjaMinion : ObstacleMinion
{
    public const string CREATE_FAKE_ = "create_fake_";

    /// <summary>It comes up anew together with its double, so that nobody sees which is which.</summary>
    public void AppearLikeFake()
    {
        var hpLabel = GetHPLabel(Data);
        dragon_bone_object!.SetTimeScale(1);
        PlayThenIdle(CREATE_FAKE_ + hpLabel, hpLabel, onDone: null);
    }
}

namespace Zemvora2;

/// <summary>A few values that outlive a scene. Nothing of it is saved.</summary>
public sealed class GeneralDataManager
{
    public static GeneralDataManager it => SingletonController.Get<GeneralDataManager>();

    /// <summary>The world in play, an <see cref="EWorldType"/>. Views made from now on have its look.</summary>
    public int currentWorldMapType
    {
        get;
        set
        {
            field = value;
            Layout.Look = IsSPACE() ? "space" : "";
        }
    }

    public int lastPlayedStageIdx { get; set; }

    /// <summary>The items equipped for the stage, separated by commas.</summary>
    public string itemEquipment { get; set; } = "";

    /// <summary>Seconds that the current stage has been played.</summary>
    public float gamePlayTime { get; set; }

    public static bool IsISLAND() => it.currentWorldMapType == (int)EWorldType.ISLAND;

    public static bool IsSPACE() => it.currentWorldMapType == (int)EWorldType.SPACE;
}

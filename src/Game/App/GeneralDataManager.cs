using System.Runtime.CompilerServices;

namespace Zemvora2;

/// <summary>A few values that outlive a scene. Nothing of it is saved.</summary>
public sealed class GeneralDataManager
{
    /// <summary>The first letter tells the value's type: int, string, bool or float.</summary>
    public enum EDataKey
    {
        I_PREV_SCENE,
        I_LAST_PLAYED_STAGE_INDEX,
        S_ITEM_EQUIPMENT,
        B_UNFINISHED_PAYMENT_SUCCESS,
        F_GAME_PLAY_TIME,
        B_INIT_XPROMO,
        I_CURRENT_WORLD_MAP_TYPE,
    }

    /// <summary>Scenes of tools, which are known by their names.</summary>
    public enum ESceneName
    {
        MapTool = 3,
    }

    readonly Dictionary<EDataKey, IStrongBox> _values = [];

    public static GeneralDataManager it => SingletonController.Get<GeneralDataManager>();

    /// <summary>An <see cref="ESceneType"/>.</summary>
    public int prevSceneName
    {
        get => Box<int>(EDataKey.I_PREV_SCENE).Value;
        set => Box<int>(EDataKey.I_PREV_SCENE).Value = value;
    }

    public int lastPlayedStageIdx
    {
        get => Box<int>(EDataKey.I_LAST_PLAYED_STAGE_INDEX).Value;
        set => Box<int>(EDataKey.I_LAST_PLAYED_STAGE_INDEX).Value = value;
    }

    /// <summary>The items equipped for the stage, separated by commas.</summary>
    public string itemEquipment
    {
        get => Box<string>(EDataKey.S_ITEM_EQUIPMENT).Value ?? "";
        set => Box<string>(EDataKey.S_ITEM_EQUIPMENT).Value = value;
    }

    public bool unfinishedPaymentSuccess
    {
        get => Box<bool>(EDataKey.B_UNFINISHED_PAYMENT_SUCCESS).Value;
        set => Box<bool>(EDataKey.B_UNFINISHED_PAYMENT_SUCCESS).Value = value;
    }

    /// <summary>Seconds that the current stage has been played.</summary>
    public float gamePlayTime
    {
        get => Box<float>(EDataKey.F_GAME_PLAY_TIME).Value;
        set => Box<float>(EDataKey.F_GAME_PLAY_TIME).Value = value;
    }

    public bool isXPromoInit
    {
        get => Box<bool>(EDataKey.B_INIT_XPROMO).Value;
        set => Box<bool>(EDataKey.B_INIT_XPROMO).Value = value;
    }

    /// <summary>The world in play, an <see cref="EWorldType"/>. Views made from now on have its look.</summary>
    public int currentWorldMapType
    {
        get => Box<int>(EDataKey.I_CURRENT_WORLD_MAP_TYPE).Value;
        set
        {
            Box<int>(EDataKey.I_CURRENT_WORLD_MAP_TYPE).Value = value;
            Layout.Look = IsSPACE() ? "space" : "";
        }
    }

    public static bool IsISLAND() => it.currentWorldMapType == (int)EWorldType.ISLAND;

    public static bool IsSPACE() => it.currentWorldMapType == (int)EWorldType.SPACE;

    public void Clear()
    {
        _values.Clear();
        Layout.Look = "";
    }

    /// <summary>A value keeps its box, so that the play time makes no garbage in every frame.</summary>
    StrongBox<T> Box<T>(EDataKey key)
    {
        if (!_values.TryGetValue(key, out var box))
            _values[key] = box = new StrongBox<T>();
        return (StrongBox<T>)box;
    }
}

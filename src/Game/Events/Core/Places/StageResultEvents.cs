using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The events' share of both result popups: a contest's effect, the goods that the stage has brought, and the indicators.</summary>
public sealed partial class StageResultEvents : KzmUI
{
    /// <summary>The bakery tells of its materials in an indicator.</summary>
    public static bool IsCookMaterials(EEventGoodType good) =>
        good is >= EEventGoodType.EGG and <= EEventGoodType.STRAWBERRY;

    /// <summary>True when a contest's effect stands here, in the place of the popup's own.</summary>
    public bool SetGameEventEffectUI(GameResult result)
    {
        Show(OBJ_DirectingGameEvent); // an effect starts its steps as it is made
        var hasEffect = GameEventEffectUIHelper.InstantiateEffectUI(OBJ_DirectingGameEvent, result);
        OBJ_DirectingGameEvent.SetActive(hasEffect);
        Object.SetActive(hasEffect || OBJ_GameEventItems.ActiveSelf);
        return hasEffect;
    }

    /// <summary>Says how many lines it has made.</summary>
    public int ShowGoods(GameEventItemChangeDetector detector)
    {
        var changed = detector.EventGoodTypes.FindAll(good => !IsCookMaterials(good) && detector.GetDiff(good) != 0);
        foreach (var good in changed)
            Layout.Create<PopupStageResult_GameEventItem>(OBJ_GameEventItems).SetView(good, detector.GetDiff(good));
        if (changed.Count > 0)
            Show(OBJ_EventCaption, OBJ_GameEventItems);
        return changed.Count;
    }

    /// <summary>The view takes no room until the events have something to show.</summary>
    void Show(params SceneObject[] parts)
    {
        Object.SetActive(true);
        foreach (var part in parts)
            part.SetActive(true);
    }

    /// <summary>To be called when the popup has opened.</summary>
    public static void TellResultShown()
    {
        foreach (var machine in GameEventScheduler.Instance.StageHooks)
            machine.OnResultShown();
    }

    /// <summary>Each waits until those before it have gone.</summary>
    public static void ShowEventIndicator(Stage stage)
    {
        var delay = 0f;
        foreach (var machine in GameEventScheduler.Instance.GetEnableIndicatorComponentMachine(stage))
        {
            machine.StanbyTime = delay;
            machine.ShowIndicator();
            delay += machine.ExposureTime + machine.HideTime;
        }
    }
}

using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>The events' share of both result popups: a contest's effect, the goods that the stage has brought, and the indicators.</summary>
public sealed partial class StageResultEvents : KzmUI
{
    /// <summary>A contest's effect stands here, in the place of the popup's own.</summary>
    public bool HasEffect { get; private set; }

    /// <summary>The bakery tells of its materials in an indicator.</summary>
    public static bool IsCookMaterials(EEventGoodType good) =>
        good is >= EEventGoodType.EGG and <= EEventGoodType.STRAWBERRY;

    /// <summary>The view takes no room when the events have nothing to show.</summary>
    public void SetView(Stage stage, GameResult result, GameEventItemChangeDetector? detector)
    {
        HasEffect = GameEventEffectUIHelper.InstantiateEffectUI(OBJ_DirectingGameEvent, result);
        OBJ_DirectingGameEvent.SetActive(HasEffect);

        var lines = detector is null ? 0 : SetGameEventItems(detector);
        OBJ_EventCaption.SetActive(lines > 0);
        OBJ_GameEventItems.SetActive(lines > 0);
        IMG_GameEvent_FishingKing_Bonus.SetActive(lines == 1 && IsLureBonus(stage, result, detector!));

        Object.SetActive(HasEffect || lines > 0);
        ShowEventIndicators(stage);
    }

    /// <summary>To be called when the popup has opened.</summary>
    public static void TellResultShown()
    {
        foreach (var machine in GameEventScheduler.Instance.StageHooks)
            machine.OnResultShown();
    }

    /// <summary>Says how many lines it has made.</summary>
    int SetGameEventItems(GameEventItemChangeDetector detector)
    {
        var changed = detector.EventGoodTypes.FindAll(good => !IsCookMaterials(good) && detector.GetDiff(good) != 0);
        foreach (var good in changed)
            Layout.Create<PopupStageResult_GameEventItem>(OBJ_GameEventItems).SetView(good, detector.GetDiff(good));
        return changed.Count;
    }

    static bool IsLureBonus(Stage stage, GameResult result, GameEventItemChangeDetector detector)
    {
        var clearType = (EStageClearType)result.Get(GameResult.EKey.ClearType, (int)EStageClearType.Clear_SameStars);
        return StageGoods.IsLureBonus(detector.GetDiff(EEventGoodType.LURE), clearType, stage.Season!);
    }

    /// <summary>Each waits until those before it have gone.</summary>
    static void ShowEventIndicators(Stage stage)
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

using ServerDatas;
using Zemvora2.Common;

namespace Zemvora2;

/// <summary>An oven in the kitchen: cold, baking or with a dessert in its mouth, and the one button that fits.</summary>
public sealed partial class BakeryOvenSlot : KzmUI
{
    const double TickSeconds = 0.5;

    Step? _timer;

    public Action<Button>? Pressed { get; set; }

    public override void OnButtonEvent(Button button) => Pressed?.Invoke(button);

    /// <summary>Without an oven it is empty and takes no press. timeUp is called when the baking ends.</summary>
    public void Show(BakeryOven? oven, Action timeUp)
    {
        StopTimer();
        var state = oven?.State ?? BakeryOven.EState.Idle;
        var isCooking = state == BakeryOven.EState.Cooking;
        var isDone = state == BakeryOven.EState.CookingEnd;

        BTN_TryCook.SetActive(state == BakeryOven.EState.Idle);
        BTN_TryCook.IsInteractable = oven is not null;
        BTN_FinishCookingNow.SetActive(isCooking);
        BTN_GetDessert.SetActive(isDone);
        TXT_RemainTime.Text = isDone ? "" : "-";
        IMG_FinishBake.SetActive(isDone);
        AIMG_Dessert.SetActive(isCooking || isDone);
        BakeryDessert.ShowIcon(AIMG_Dessert, oven?.CookId ?? 0);
        Play(SDB_Oven, isCooking);
        Play(SDB_End, isDone);
        if (isCooking)
            _timer = Run(Co_CountDown(oven!, timeUp));
    }

    public void StopTimer()
    {
        _timer?.Stop();
        _timer = null;
    }

    IEnumerator Co_CountDown(BakeryOven oven, Action timeUp)
    {
        do
        {
            TXT_RemainTime.Text = TimeManager.GetRemainTimeString(oven.EndAt - TimeManager.GetUtcNow());
            yield return Wait.Seconds(TickSeconds);
        } while (oven.State == BakeryOven.EState.Cooking);
        _timer = null;
        timeUp();
    }

    static void Play(SimpleDragonBones figure, bool isShown)
    {
        figure.SetActive(isShown);
        if (isShown)
            figure.PlayAnimation("play", forced: true);
    }
}

using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>In the popup before a stage: for how long boosters are still stronger. A press tells which, and how.</summary>
public sealed partial class ItemPowerUpNotice : KzmUI
{
    const float TickSeconds = 0.3f;

    /// <summary>The boosters that are stronger; none when the notice is hidden.</summary>
    public IReadOnlyList<int> ItemIds { get; private set; } = [];

    public void RefreshPowerUp(Stage stage)
    {
        Hide();
        var machine = GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_ITEM_POWER_UP>();
        if (stage.IsTutorialStage || machine is not { State: EGameEventState.Run, PowerUp.ItemIds: [_, ..] ids })
            return;

        ItemIds = ids;
        Object.SetActive(true);
        Run(Co_ItemPowerUpReaminingTimer(machine.gameEvent!.EndAt));
    }

    public override void OnButtonEvent(Button button) => PopupManager.Instance.Show<PopupItemPowerUpDetail>();

    IEnumerator Co_ItemPowerUpReaminingTimer(DateTime end)
    {
        while (TimeManager.localServerTime < end)
        {
            TXT_ItemPowerUpRemainingTime.Text = TimeManager.GetRemainTimeString(end - TimeManager.localServerTime);
            yield return Wait.Seconds(TickSeconds);
        }
        Hide();
    }

    void Hide()
    {
        ItemIds = [];
        Object.SetActive(false);
    }
}

namespace Zemvora2;

/// <summary>What a spin won: from the server's last answer, or as it was kept when the spin was cut off.</summary>
public sealed partial class PopupSpinBoardReward : KzmPopup
{
    const int DoublePrizes = 2;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_confirm)
            Exit();
    }

    [GallerySample]
    internal static void ShowSample()
    {
        GameEventMachine_SPIN.Current?.SetRewardCache(0, $"{new ItemIdsData("1:0:3").name}:3:1_0");
        GameEventMachine_SPIN.Current?.SetRewardCache(1, $"{new ItemIdsData("1:0:3").name}:3:1_0");
        PopupManager.Instance.Show<PopupSpinBoardReward>();
    }

    protected override void PrevOpen()
    {
        eventRewards.ForEach(view => view.SetActive(false));
        SSP_effect.SetActive(false);
        if (GameEventMachine_SPIN.Current is not { } machine)
            return;
        if (!machine.CheckRewardCache())
        {
            Show(ServerModel.Instance.reward_list, static (view, prize) => view.SetReward(prize));
            return;
        }

        List<string> kept = [machine.GetRewardCache(0), machine.GetRewardCache(1)];
        kept.Remove("");
        Show(kept, static (view, prize) => view.SetRewardByCacheInfo(prize));
        machine.ClearRewardCache();
    }

    /// <summary>The first view stands in the middle; a pair of prizes takes the two beside it.</summary>
    void Show<T>(List<T> prizes, Action<EventRewardItem, T> fill)
    {
        var isDouble = prizes.Count == DoublePrizes;
        SSP_effect.SetActive(isDouble);
        foreach (var (view, prize) in eventRewards.Skip(isDouble ? 1 : 0).Zip(prizes))
        {
            view.SetActive(true);
            fill(view, prize);
        }
    }
}

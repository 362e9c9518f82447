using System.Globalization;

namespace Zemvora2;

/// <summary>The whole island is cleared. What that brings is presented one by one.</summary>
public sealed partial class PopupAllClearIsland : KzmPopup
{
    enum ERewardType
    {
        START,
        RUBY,
        HEART_MAX,
        SCORE_BONUS,
        END,
    }

    ERewardType _rewardType;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        Next();
    }

    void Next()
    {
        if (++_rewardType == ERewardType.END)
        {
            Close(isAnimationEnabled: false);
            return;
        }
        var scene = string.Create(CultureInfo.InvariantCulture, $"item{(int)_rewardType}");
        TXT_reward.Text = string.Create(CultureInfo.InvariantCulture, $"ISLAND_ALL_CLEAR_REWARD_{(int)_rewardType}")
            .Locale();
        SSP_clear.PlayAnimation(scene, () => SSP_clear.PlayAnimation(scene + "_idle", loop: true));
    }

    public override void OnButtonEvent(Button button) => Next();
}

/*
 * Shows one episode in a list cell and handles the presses on it. SetView binds the cell to an
 * episode and subscribes ResetView to its change event, so the cell redraws itself until it gets
 * another episode or is destroyed. A press either claims the star reward or jumps the map to the
 * episode. While a claim is under way, _lockedBtn holds back both.
 */
using Zemvora2.ClientDatas;
using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2.WorldMap.Navigation;

/// <summary>An episode in the list: its stages, its stars and what they bring.</summary>
public sealed partial class EpisodeNaviItemView : KZMVerticalTableViewCell
{
    /// <summary>
    /// ResetView also takes this number as a sign: a reward with this picture shows no amount.
    /// </summary>
    const int NoIcon = 12;
    const int IncompleteIcon = 13;

    static readonly Color _taken = Color.Parse("#808080");

    // By sub id of an item; the picture's number in its set.
    static readonly Dictionary<EItemSubType, int> _itemIcons = new()
    {
        [EItemSubType.RANDOM_BLIV] = 2,
        [EItemSubType.ACTIVE_CLICK_BLIV] = 3,
        [EItemSubType.ACTIVE_STRIPE_BLIV] = 4,
        [EItemSubType.ACTIVE_CHANGE_BLIV] = 5,
        [EItemSubType.ADD_3TURNS] = 6,
        [EItemSubType.ACTIVE_CIRCLE_BLIV] = 7,
        [EItemSubType.CALLING_SUPPORT_GROUP] = 8,
        [EItemSubType.LIGHTNING_BLIV] = 9,
        [EItemSubType.FIRECRACKER_BLIV] = 10,
    };

    Episode? _episode;
    bool _lockedBtn;

    /// <summary>
    /// COIN gives 1 whatever the sub id, ITEM with ADD_3TURNS gives 6, and a type or sub id without
    /// an entry falls back to NoIcon.
    /// </summary>
    public static int GetItemAbcSpriteIndex(int itemType, int subId) =>
        (EItemType)itemType switch
        {
            EItemType.RUBY => 0,
            EItemType.COIN => 1,
            EItemType.HEART => 11,
            EItemType.ITEM => _itemIcons.GetValueOrDefault((EItemSubType)subId, NoIcon),
            _ => NoIcon,
        };

    public bool SetView(Episode? episode)
    {
        // Must come before the field changes, or the former episode would go on redrawing this
        // cell.
        _episode?.OnValueChanged -= ResetView;
        _episode = episode;
        if (episode is null)
        {
            Log.Error("[EpisodeNaviItemView.SetView] Episode is null.");
            return false;
        }
        episode.OnValueChanged += ResetView;
        ResetView();
        return true;
    }

    protected override void OnDestroy() => _episode?.OnValueChanged -= ResetView;

    public void ResetView()
    {
        if (_episode is not { } episode)
            return;
        TXT_Episode.Text = $"EPISODE {episode.EpisodeId}";
        TXT_Name.Text = Scenery.NameOf(episode);
        TXT_Stage.Text = $"{episode.BeginStageId}-{episode.EndStageId}";
        OBJ_Locked.SetActive(episode.Season.CurrentEpisodeId < episode.EpisodeId);

        // Only space has a reward to take here.
        var isOnIsland = episode.Season.WorldType != EWorldType.SPACE;
        // On the island, 30 of 45 stars show the count and the incomplete picture, and 45 of 45
        // show the complete text and the reward's picture. In space, full stars hide the count,
        // and the taken text appears once RewardedStar3 is set.
        var isTaken = !isOnIsland && episode.RewardedStar3;
        var isComplete = episode.CurStarCount >= episode.TotalStarCount;
        TXT_Rewarded.SetActive(isTaken);
        BTN_GetReward.SetActive(episode.HasStarReward);
        TXT_Complete.SetActive(isOnIsland && isComplete);
        OBJ_StarCount.SetActive(!isTaken && !isComplete);
        TXT_StarAmount.Text = $"{episode.CurStarCount}/{episode.TotalStarCount}";

        var reward = episode.StarReward;
        var icon = GetItemAbcSpriteIndex(reward.item_type, reward.item_subId);
        TXT_ItemAmount.Text = icon == NoIcon ? "" : $"x{reward.item_count}";
        ABC_ItemIcon.GotoAndStop(isOnIsland && !isComplete ? IncompleteIcon : icon);
        ABC_ItemIcon.Get<Image>()!.Color = isTaken ? _taken : Color.White;
    }

    public override void OnButtonEvent(Button button)
    {
        if (_lockedBtn || _episode is not { } episode)
            return;
        // Any button but the reward one jumps, and the target is the episode's last stage.
        if (button == BTN_GetReward)
            GetReward(episode);
        else
            WorldMapSceneMain.Instance!.JumpEpisode(
                new()
                {
                    PreSceneType = ESceneType.WorldMapScene,
                    WorldType = episode.Season.WorldType,
                    StageId = episode.EndStageId,
                }
            );
    }

    void GetReward(Episode episode)
    {
        _lockedBtn = true;
        episode.TryGetRewardOf3Star(isSuccess =>
        {
            // Unlocks on failure too, so that the player can press again.
            _lockedBtn = false;
            if (isSuccess)
                PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo([episode.StarReward]));
            // The answer may come when the map scene is gone, hence the null check.
            WorldMapSceneMain.Instance?.RefreshBottomUI();
        });
    }
}

using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.Navigation;

/// <summary>An episode in the list: its stages, its stars and what they bring.</summary>
public sealed partial class EpisodeNaviItemView : KZMVerticalTableViewCell
{
    const int NoIcon = 12;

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

    public static int GetItemAbcSpriteIndex(ItemIdsData item) =>
        (EItemType)item.item_type switch
        {
            EItemType.RUBY => 0,
            EItemType.COIN => 1,
            EItemType.HEART => 11,
            EItemType.ITEM => _itemIcons.GetValueOrDefault((EItemSubType)item.item_subId, NoIcon),
            _ => NoIcon,
        };

    public void SetView(Episode episode)
    {
        if (_episode is not null)
            _episode.OnValueChanged -= ResetView;
        _episode = episode;
        episode.OnValueChanged += ResetView;
        ResetView();
    }

    protected override void OnDestroy()
    {
        if (_episode is not null)
            _episode.OnValueChanged -= ResetView;
    }

    void ResetView()
    {
        var episode = _episode!;
        TXT_Episode.Text = "EPISODE_NAVI_EPISODE".Locale(episode.EpisodeId);
        TXT_Stage.Text = $"{episode.BeginStageId}-{episode.EndStageId}";
        var isOpen = episode.EpisodeState == Episode.State.Unlock;
        var isComplete = episode.CurStarCount >= episode.TotalStarCount;
        // On the island the stars are their own reward.
        var hasReward = episode.Season.WorldType == EWorldType.SPACE;

        OBJ_Locked.SetActive(!isOpen);
        OBJ_StarCount.SetActive(isOpen && !isComplete);
        TXT_StarAmount.Text = $"{episode.CurStarCount}/{episode.TotalStarCount}";
        TXT_Complete.SetActive(isComplete && !episode.HasStarReward);
        TXT_Complete.Text = (hasReward ? "EPISODE_NAVI_REWARDED" : "EPISODE_NAVI_COMPLETE").Locale();
        BTN_GetReward.SetActive(episode.HasStarReward);
        OBJ_reward.SetActive(hasReward && isOpen && !episode.RewardedStar3);
        ABC_ItemIcon.GotoAndStop(GetItemAbcSpriteIndex(episode.StarReward));
        TXT_ItemAmount.Text = $"x{episode.StarReward.item_count}";
    }

    public override void OnButtonEvent(Button button)
    {
        if (_lockedBtn || _episode is not { } episode)
            return;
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
            _lockedBtn = false;
            if (isSuccess)
                PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo([episode.StarReward]));
            WorldMapSceneMain.Instance?.RefreshBottomUI();
        });
    }
}

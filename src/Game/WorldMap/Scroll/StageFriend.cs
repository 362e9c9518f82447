using R3;
using ServerDatas;
using Zemvora2.Managers;
using static KzmGameService.KzmServerModel;
using static ServerDatas.Friend;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>A friend's marker beside the stage that the friend plays next.</summary>
public sealed partial class StageFriend : KzmUI
{
    public enum HeartState
    {
        CanSend,
        Sended,
        Disabled,
    }

    string _platformId = "";
    EWorldType _worldType = EWorldType.SPACE;
    IDisposable? _listening;

    ClientDatas.Friend? Friend => AppFriendManager.Instance.GetFriend(_platformId);

    protected override void OnStart() =>
        _listening = Broker
            .Receive<EServerModelUpdateEventKey>()
            .Where(key => key == EServerModelUpdateEventKey.friend_set && _platformId.Length > 0)
            .Subscribe(_ =>
            {
                ResetSendHeart();
                ResetBadge();
            });

    protected override void OnEnable() => _word.StartGlitter();

    protected override void OnDestroy() => _listening?.Dispose();

    /// <summary>The picture comes only with <see cref="ResetThumbnailImage"/>.</summary>
    public bool SetView(string platformId, FriendStage? record, ClientDatas.Stage stage, bool showWord)
    {
        if (platformId.IsNullOrEmpty() || record is null)
            return false;
        (_platformId, _worldType) = (platformId, stage.Season!.WorldType);
        Object.SetActive(true);
        UMG_thumbnail.SetImage(null);
        ResetBadge();
        ResetSendHeart();

        var profile = ServerModel.Instance.user_profile_set.GetValueOrDefault(record.user_id);
        ShowWord(showWord ? profile?.my_word : null, stage);
        return true;
    }

    /// <summary>The word stands where it covers nothing. Where there is no such place, the friend says nothing.</summary>
    public void ShowWord(string? word, ClientDatas.Stage stage)
    {
        _word.SetWord(word);
        var map = GetInParents<WorldMapScrollView>()!;
        var tail = map.OnMap(_word.Object.Rect!.InWorld);
        var (left, right) = map.RoomForWord(stage, tail);
        if (!_word.StayWithin(left - tail.Min.X, right - tail.Min.X))
            _word.SetWord(null);
        _word.StopGlitter();
        _word.StartGlitter();
    }

    public void ResetThumbnailImage() => UMG_thumbnail.SetImage(Sns.Instance?.GetFriend(_platformId)?.profileImageUrl);

    void ResetBadge()
    {
        if (Friend is { } friend)
            PlayerBoxView.ShowBadge(AIMG_badge, friend.StarLevel);
        else
            Log.Error($"[PopupUserProfile.SetInfoFriend] Do not found Friend. {_platformId}");
    }

    void ResetSendHeart()
    {
        if (Friend is null)
            Log.Info("[ StageFriend ] AppFriendManager.Instance.GetFriend data is null.");
        var state = StateOf(Friend);
        ABC_HeartState.SetActive(state is not null);
        if (state is not null)
            ABC_HeartState.GotoAndStop((int)state);
    }

    /// <summary>The marker tells only of sleepers, and of those who take no messages.</summary>
    static HeartState? StateOf(ClientDatas.Friend? friend)
    {
        if (friend is { BlocksAnyMessages: true })
            return HeartState.Disabled;
        if (friend is not { Status: EFriendStatus.SLEEP or EFriendStatus.DEEP_SLEEP })
            return null;
        return friend.CheckAvailableTime(ELastRequestTimeStyle.SendWakeUp) ? HeartState.CanSend : HeartState.Sended;
    }

    public override void OnButtonEvent(Button button) =>
        PopupManager.Instance.Show<PopupUserProfile>(popup => popup.SetInfo(_platformId, _worldType));
}

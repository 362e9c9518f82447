/*
 * Gathers what the screens show of the player, read anew at each access: name, picture and
 * platform id from the social platform, greeting and picture visibility from the server's profile,
 * stars and money from their own models. Both ways of changing the profile end in UpdateProfile,
 * which sends it to the server and then raises OnChangedMyWord.
 */
using KzmGameService;
using R3;
using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

/// <summary>The player, as the screens show them.</summary>
public sealed class Me
{
    public static Me Instance => SingletonController.Get<Me>();

    /// <summary>The player's greeting or the visibility of the picture may have changed.</summary>
    public event Action? OnChangedMyWord;

    public Me() =>
        Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(key => key == KzmServerModel.EServerModelUpdateEventKey.user_profile)
            .Subscribe(_ => OnChangedMyWord?.Invoke());

    static ServerDatas.UserProfile Profile => ServerModel.Instance.user_profile;
    static SnsUser? Player => Sns.Instance?.userInfo;

    public string PlatformId => Player?.userId ?? "";
    /// <summary>
    /// The pattern also fails while no platform is chosen, so a missing platform is treated like a
    /// guest and yields the server model's id.
    /// </summary>
    public string UserId => Sns.Instance is { isGuest: false } ? Profile.id : ServerModel.Instance.user_id ?? "";
    public string Nickname => Player?.nickName ?? "";

    /// <summary>The nickname as the game speaks to the player.</summary>
    public string SpokenName => Zemvora2.Nickname.Spoken(Nickname);

    public string NicknameShort => Nickname.Short();
    public string ProfileImageUrl => Player?.profileImageUrl ?? "";
    public string MyWord => Profile.my_word;

    /// <summary>Friends see the picture.</summary>
    public bool IsVisibleImage => Profile.img_visible == "1";

    public int StarCount => StageManager.Instance.CollectStarCountOfAllWorlds;
    public int StarLevel => StarLevelHelper.GetLevel(StarCount);
    public int CurrentStarExp => StarLevelHelper.GetCurrentExp(StarLevel, StarCount);
    public int DestStarExp => StarLevelHelper.GetDestExp(StarLevel, StarCount);

    public long GetMoney(EItemType kind) => ServerModel.Instance.user_attr.GetMoney(kind);

    public long HeartCount => GetMoney(EItemType.HEART);

    public void SetMyWord(string word, Action? done = null)
    {
        // An unchanged greeting finishes at once, without a request. Otherwise done runs after the
        // answer, and it runs on failure too, because the result is dropped here.
        if (word == MyWord)
            done?.Invoke();
        else
            UpdateProfile(word, IsVisibleImage, _ => done?.Invoke());
    }

    public void SetThumbnailImageVisible(Action<bool>? callback, bool isVisible) =>
        UpdateProfile(MyWord, isVisible, callback);

    void UpdateProfile(string word, bool isVisible, Action<bool>? callback)
    {
        var wait = SimpleLoading.Wait();
        // The request carries the whole profile, so fields that aren't being changed are sent with
        // their present values.
        Server.Instance.userProfile_update(
            isSuccess =>
            {
                wait.Dispose();
                // Raised on failure as well, so that listeners read the profile again, and before
                // the caller's callback.
                OnChangedMyWord?.Invoke();
                callback?.Invoke(isSuccess);
            },
            Nickname,
            word,
            ProfileImageUrl,
            Profile.img_url_ex,
            isVisible ? 1 : 0,
            Profile.gender,
            Profile.etc,
            Profile.flag.ToInt()
        );
    }
}

using System.Diagnostics.CodeAnalysis;
using KzmGameService;
using R3;
using ServerDatas;

namespace Zemvora2;

/// <summary>The player's state, and what moves between the server's answers: its clock and the recharging hearts.</summary>
public sealed partial class ServerModel : KzmServerModel
{
    public const int NOERROR = -1,
        NODATA = 0;

    readonly IDisposable _serverModelUpdateReceiver;

    public ServerModel()
    {
        Initialze();
        _serverModelUpdateReceiver = Broker.Receive<EServerModelUpdateEventKey>().Subscribe(ReceiveEvent);
    }

    public static ServerModel Instance => SingletonController.Get<ServerModel>();

    public TimeSimulator TimeSimulator { get; private set; }
    public HeartSimulator HeartSimulator { get; private set; }

    /// <summary>None before the login. Only the server gives it: setting it does nothing.</summary>
    public override string? user_id
    {
        get => user_info.id.IsNullOrEmpty() ? null : user_info.id;
        set { }
    }

    /// <inheritdoc cref="TimeSimulator.serverTime"/>
    public DateTime serverTime => TimeSimulator.serverTime;

    /// <inheritdoc cref="TimeSimulator.localServerTime"/>
    public DateTime localServerTime => TimeSimulator.localServerTime;

    public int latestErrorCode => error?.code.ToInt() ?? NOERROR;
    public string? latestErrorMessage => error?.msg;

    /// <summary>Makes a new clock and a new recharge, both stopped. The player's state stays.</summary>
    [MemberNotNull(nameof(TimeSimulator), nameof(HeartSimulator))]
    public override void Initialze()
    {
        TimeSimulator?.Stop();
        HeartSimulator?.Release();
        TimeSimulator = new(this);
        HeartSimulator = new(this);
    }

    public override void Clear()
    {
        base.Clear();
        TimeSimulator.Stop();
        HeartSimulator.Stop();
    }

    /// <summary>Ends this model; the next who asks for one gets a new one.</summary>
    public void Dispose()
    {
        _serverModelUpdateReceiver.Dispose();
        Clear();
        HeartSimulator.Release();
        SingletonController.Remove<ServerModel>();
    }

    /// <summary>Starts the recharge anew, with the present interval and number of hearts.</summary>
    public void ResetHeartSimulator()
    {
        HeartSimulator.Stop();
        HeartSimulator.Start();
    }

    public void ReceiveEvent(EServerModelUpdateEventKey key)
    {
        if (key == EServerModelUpdateEventKey.friend_set)
            ServerModelCacheManager.Instance.Save(key);
        else if (key == EServerModelUpdateEventKey.user_attr)
            Zemvora2Analytics.UpdateVirtualCurrency(user_attr.cash, user_attr.coin, user_attr.heart);
    }

    /// <summary>None when the player has never had the item.</summary>
    public Item? GetItem(int subType) => item_set.GetValueOrDefault($"{subType}");

    public Item? GetItem(EItemSubType subType) => GetItem((int)subType);

    public int GetItemCount(int subType) => (int)(GetItem(subType)?.count ?? 0);

    public int GetItemCount(EItemSubType subType) => GetItemCount((int)subType);

    public void ClearItemSet() => item_set.Clear();

    /// <summary>Timed items run out by the server's word, never here.</summary>
    public override bool CheckExpireItem(int subId) => false;

    public override double GetItemExpiringUnixTimeStamp(int subId) => 0;

    public override double GetUnixTimeStamp() => (Time.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds;

    public string? GetUserFlag(string key) => user_flag_set.GetValueOrDefault(key)?.value;

    /// <summary>Whether that user, or else the player, lets others see their picture.</summary>
    public bool IsAllowedProfileOpen(string? userId = null) =>
        user_profile_set.GetValueOrDefault(userId ?? user_id ?? "")?.img_visible == "1";

    /// <summary>Changes the stars, with an entry in the goods log.</summary>
    public override void UpdateAddtionalGoodsActionLog(int actionId, int id, int subId, long countDiff)
    {
        if (id != (int)EGoods.STAR)
        {
            Log.Error($"Invalid goods id[{id}].");
            return;
        }
        var before = user_attr.star;
        var after = before + countDiff;
        if (after < 0)
        {
            Log.Error(
                $"action_id: {actionId}, item_id: {id}, sub: {subId}, count: {after}, count_diff: {countDiff}, prev_count:{before}"
            );
            return;
        }
        user_attr.star = after;
        CommitGoodsChange(actionId, id, subId, after, countDiff);
    }
}

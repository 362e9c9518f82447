using KzmGameService;
using R3;
using ServerDatas;

namespace Zemvora2;

/// <summary>Keeps what the server gave until the screen that caused it has shown it.</summary>
public sealed class RewardManager
{
    readonly List<Reward> _rewards = [];
    readonly HashSet<Reward> _known = new(ReferenceEqualityComparer.Instance);
    string? _userId;

    public static RewardManager Instance => SingletonController.Get<RewardManager>();

    public RewardManager() =>
        Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(key => key == KzmServerModel.EServerModelUpdateEventKey.reward_list)
            .Subscribe(_ => Take());

    /// <summary>Starts afresh, before a login.</summary>
    public void Init()
    {
        _userId = null;
        _rewards.Clear();
    }

    /// <summary>All that waits under a reason; it stays until it is removed.</summary>
    public bool GetRewards(string reason, out ItemIdsData[] items)
    {
        var waiting = IsMine
            ? _rewards.Where(reward => reward.reason == reason && !reward.item_ids.IsNullOrEmpty())
            : [];
        items = [.. waiting.SelectMany(reward => ItemIdsData.ParseItemIDs(reward.item_ids))];
        return items.Length > 0;
    }

    public void RemoveRewards(string reason)
    {
        if (IsMine)
            _rewards.RemoveAll(reward => reward.reason == reason);
    }

    bool IsMine => _userId is not null && _userId == ServerModel.Instance.user_id;

    /// <summary>The model keeps its list when an answer brings an empty one, so some may be known already.</summary>
    void Take()
    {
        if (!IsMine)
            _rewards.Clear();
        _userId = ServerModel.Instance.user_id;
        _rewards.AddRange(ServerModel.Instance.reward_list.Where(reward => !_known.Contains(reward)));
        _known.Clear();
        _known.UnionWith(ServerModel.Instance.reward_list);
    }
}

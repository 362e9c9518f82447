using System.Text.Json.Serialization;

namespace GameServer.Players;

/// <summary>Everything the server keeps of one player. Times are unix milliseconds.</summary>
sealed class Player
{
    [JsonIgnore]
    public long Id { get; set; }

    public string PlatformId { get; set; } = "";
    public string DeviceId { get; set; } = "";
    public AccountStatus Status { get; set; } = AccountStatus.Normal;
    public long Created { get; set; }
    public long Updated { get; set; }

    public long Cash { get; set; }
    public long Coin { get; set; }
    public long Heart { get; set; }

    /// <summary>The moment from which the next heart is counted.</summary>
    public long HeartLastChanged { get; set; }

    /// <summary>When the latest hearts came back by themselves.</summary>
    public List<long> Recharges { get; set; } = [];

    public int PayCount { get; set; }
    public long PayTotal { get; set; }
    public long LastPaid { get; set; }

    public Dictionary<int, Item> Items { get; set; } = [];

    public SortedDictionary<int, Season> Seasons { get; set; } =
        new() { [Season.Island] = new(), [Season.Space] = new() };

    public Dictionary<string, Flag> Flags { get; set; } = [];

    /// <summary>Platform friends by platform id, with the times of the last requests to each by their wire names.</summary>
    public Dictionary<string, Dictionary<string, long>> Friends { get; set; } = [];

    public List<Letter> Mailbox { get; set; } = [];

    /// <summary>Today's adverts by placement.</summary>
    public Dictionary<int, AdvertViews> Adverts { get; set; } = [];

    /// <summary>Purchases that the store has not confirmed yet: ticket and row of the table "payment".</summary>
    public Dictionary<string, int> OpenPayments { get; set; } = [];

    /// <summary>The tickets of purchases whose goods were given.</summary>
    public HashSet<string> ClosedPayments { get; set; } = [];

    /// <summary>How often each product was bought, and when first.</summary>
    public Dictionary<int, Purchases> Payments { get; set; } = [];

    public Profile Profile { get; set; } = new();
    public Settings Settings { get; set; } = new();

    /// <summary>The last stage result, and the last item uses that came in a batch: what comes again is not applied again.</summary>
    public string LastResult { get; set; } = "";
    public string LastItemUses { get; set; } = "";
}

enum AccountStatus
{
    Normal = 1,
    DeletionRequested = 6,
    Banned = 9,
}

sealed class Item
{
    public long Count { get; set; }

    /// <summary>When a timed item runs out; 0 for items that are counted.</summary>
    public long ExpireAt { get; set; }
}

/// <summary>Progress in one world.</summary>
sealed class Season
{
    public const int Island = 1,
        Space = 2,
        StagesPerEpisode = 20;

    public int CurrentStage { get; set; } = 1;
    public int CurrentEpisode { get; set; } = 1;
    public SortedDictionary<int, StageResult> Stages { get; set; } = [];

    /// <summary>When the star reward of an episode was taken.</summary>
    public Dictionary<int, long> EpisodeRewards { get; set; } = [];

    public static int EpisodeOf(int stage) => (stage - 1) / StagesPerEpisode + 1;

    public IEnumerable<KeyValuePair<int, StageResult>> StagesOf(int episode) =>
        Stages.Where(stage => EpisodeOf(stage.Key) == episode);
}

sealed class StageResult
{
    public long Score { get; set; }
    public int Stars { get; set; }
    public int Plays { get; set; }
    public long Updated { get; set; }

    /// <summary>When the reward for three stars was taken.</summary>
    public long Rewarded { get; set; }
}

sealed class Flag
{
    public string Value { get; set; } = "";
    public long Updated { get; set; }
}

/// <summary>What other players may see.</summary>
sealed class Profile
{
    public string Name { get; set; } = "";
    public string MyWord { get; set; } = "";
    public string ImgUrl { get; set; } = "";
    public string ImgUrlEx { get; set; } = "";
    public int ImgVisible { get; set; } = 1;
    public int Gender { get; set; }
    public string Etc { get; set; } = "";
    public int Flag { get; set; }
    public int Age { get; set; }
    public string Birthday { get; set; } = "";
    public long AgeUpdated { get; set; }
    public long Updated { get; set; }
}

sealed class Settings
{
    public bool PushDisabled { get; set; }
    public bool MessagesBlocked { get; set; }
    public int InviteCount { get; set; }

    /// <summary>The last visit.</summary>
    public long LastSeen { get; set; }
}

sealed class Letter
{
    public string Id { get; set; } = "";

    /// <summary>The row of the table "message" that says what it is.</summary>
    public int Type { get; set; }

    /// <summary>The sending player, or 0.</summary>
    public long Sender { get; set; }
    public long Sent { get; set; }
    public string ItemIds { get; set; } = "";
}

sealed class AdvertViews
{
    public int Count { get; set; }
    public long Last { get; set; }
}

sealed class Purchases
{
    public int Count { get; set; }
    public long First { get; set; }
}

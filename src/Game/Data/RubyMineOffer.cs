using ServerStatics;

namespace Zemvora2.ClientDatas;

/// <summary>An offer of the ruby mine: where the player met it, and how much of it was paid out.</summary>
public sealed class RubyMineOffer(
    RubyMine? row,
    RubyMineOffer.EState state,
    int seasonId = -1,
    int episodeId = -1,
    int stageId = -1,
    int currentRewardStep = 0,
    DateTime? expireAt = null
)
{
    public enum EState
    {
        None,
        Purchasable,
        Running,
        Finished,
    }

    /// <summary>None after <see cref="Release"/>.</summary>
    public RubyMine? Static { get; private set; } = row;
    public EState State => state;
    public DateTime ExpireAt => expireAt ?? KZMCommon.Time1970;
    public int SeasonId => seasonId;
    public int EpisodeId => episodeId;
    public int StageId => stageId;

    /// <summary>Steps of the reward that were taken.</summary>
    public int CurrentRewardStep => currentRewardStep;

    public int Offer => Static?.offer ?? 0;
    public int MaxRewardStep => Static?.max_step ?? 0;
    public int RewardGroupId => Static?.group_id ?? -1;
    public int PaymentStandardId => Static?.payment_standard_id ?? -1;
    public string OfferImageUrl => Static?.offer_img_url ?? "";
    public string ResultImgUrl => Static?.result_img_url ?? "";

    /// <summary>-1 when this store doesn't sell it.</summary>
    public int PriceWon => Statics.Instance.payment.GetByStandardId(PaymentStandardId)?.won ?? -1;

    public void Release() => Static = null;
}

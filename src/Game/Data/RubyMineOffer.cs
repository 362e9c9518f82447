using ServerStatics;

namespace Zemvora2.ClientDatas;

/// <summary>An offer of the ruby mine: where the player met it, and how much of it was paid out.</summary>
public sealed record RubyMineOffer(RubyMine? Static, RubyMineOffer.EState State)
{
    public enum EState
    {
        None,
        Purchasable,
        Running,
        Finished,
    }

    /// <summary>None after <see cref="Release"/>.</summary>
    public RubyMine? Static { get; private set; } = Static;
    public DateTime ExpireAt { get; init; } = KZMCommon.Time1970;
    public int SeasonId { get; init; } = -1;
    public int EpisodeId { get; init; } = -1;
    public int StageId { get; init; } = -1;

    /// <summary>Steps of the reward that were taken.</summary>
    public int CurrentRewardStep { get; init; }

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

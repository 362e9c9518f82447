namespace KzmGameService;

using ServerDatas; // within the namespace, where it wins against others of the same names

/// <summary>
/// All that an answer can hold, each property under its key there. Declared here, a key is read and announced; nothing else has to
/// know of it.
/// </summary>
public abstract partial class KzmServerModel
{
    /// <summary>Published after an answer, once for each key that it held. The whole answer is in the model by then.</summary>
    public enum EServerModelUpdateEventKey
    {
        ads_info_set,
        agree_per_device,
        agree_per_user,
        attend,
        attend_checkin,
        attend_set,
        bakery_cook_result,
        bakery_history_set,
        bakery_info,
        bakery_oven_list,
        contest_info_set,
        contest_item_set,
        contest_member_set_set,
        contest_profile_set_set,
        coupon_result,
        daily_stage_info_set,
        episode_set,
        episode_set_set,
        event_flag,
        event_info_set,
        event_reward_step_set_set,
        exist_attr,
        exist_item_set,
        exist_stage,
        exist_user,
        fail_reason,
        fishing_info,
        fishing_result_list,
        friend_score_set_set,
        friend_set,
        friend_stage_set,
        friend_stage_set_set,
        gacharace_firstcome_list,
        gacharace_history_list,
        gacharace_info,
        game_rsc_set,
        game_status,
        gamefriend_set,
        vyq_platform_list,
        invite_reward,
        invite_reward_id_list,
        item_list,
        item_set,
        left,
        luckybox_reward,
        message,
        message_set,
        message_stat,
        monitor_list,
        notice,
        offline_history,
        otp,
        package_status_list,
        payment_enc,
        payment_log_week_list,
        payment_stats_daily,
        payment_stats_monthly,
        payment_stats_total_set,
        payment_ticket,
        platform_type,
        player_remove_resp,
        registered,
        report_result,
        reward_destroyed,
        reward_list,
        reward_list_set,
        roulette_interval,
        roulette_reward,
        server_platform_info,
        server_platform_info_set,
        sleep_info,
        slot_info_set,
        spinboard_info,
        spinboard_step_set,
        stage_clear_all_reward_list,
        stage_info,
        stage_info_set,
        stage_set,
        statics,
        success,
        ticket_info,
        tier_info,
        todo,
        treasure_reward_status_set,
        tutorial_reward_status_set,
        user_attr,
        user_candy_factory,
        user_candy_mission_set,
        user_daily_stage,
        user_data,
        user_fishing_bait,
        user_flag_set,
        user_gift_info,
        user_info,
        user_platform,
        user_platform_list,
        user_profile,
        user_profile_set,
        wonderland_info,
    }

    // one record each
    public AgreePerDevice agree_per_device { get; set; } = new();
    public AgreePerUser agree_per_user { get; set; } = new();
    public Attend attend { get; set; } = new();
    public BakeryCookResult bakery_cook_result { get; set; } = new();
    public BakeryInfo bakery_info { get; set; } = new();
    public CouponResult coupon_result { get; set; } = new();
    public EventFlag event_flag { get; set; } = new();
    public ExistAttr exist_attr { get; set; } = new();
    public ExistStage exist_stage { get; set; } = new();
    public ExistUser exist_user { get; set; } = new();
    public FishingInfo fishing_info { get; set; } = new();
    public GacharaceInfo gacharace_info { get; set; } = new();
    public GameStatus game_status { get; set; } = new();
    public InviteReward invite_reward { get; set; } = new();
    public LuckyboxReward luckybox_reward { get; set; } = new();
    public Message message { get; set; } = new();
    public MessageStat message_stat { get; set; } = new();
    public OfflineHistory offline_history { get; set; } = new();
    public PaymentStatsDaily payment_stats_daily { get; set; } = new();
    public PaymentStatsMonthly payment_stats_monthly { get; set; } = new();
    public PlatformType platform_type { get; set; } = new();
    public PlayerRemoveResp player_remove_resp { get; set; } = new();
    public ReportResult report_result { get; set; } = new();
    public RouletteInterval roulette_interval { get; set; } = new();
    public RouletteReward roulette_reward { get; set; } = new();
    public ServerPlatformInfo server_platform_info { get; set; } = new();
    public SleepInfo sleep_info { get; set; } = new();
    public SpinboardInfo spinboard_info { get; set; } = new();
    public StageInfo stage_info { get; set; } = new();
    public TicketInfo ticket_info { get; set; } = new();
    public TierInfo tier_info { get; set; } = new();
    public Todo todo { get; set; } = new();
    public UserAttr user_attr { get; set; } = new();
    public UserCandyFactory user_candy_factory { get; set; } = new();
    public UserDailyStage user_daily_stage { get; set; } = new();
    public UserData user_data { get; set; } = new();
    public UserFishingBait user_fishing_bait { get; set; } = new();
    public UserGiftInfo user_gift_info { get; set; } = new();
    public UserInfo user_info { get; set; } = new();
    public UserPlatform user_platform { get; set; } = new();
    public UserProfile user_profile { get; set; } = new();
    public WonderlandInfo wonderland_info { get; set; } = new();

    // lists
    public KzmList<BakeryOven> bakery_oven_list { get; } = [];
    public KzmList<FishingResult> fishing_result_list { get; } = [];
    public KzmList<GacharaceFirstcome> gacharace_firstcome_list { get; } = [];
    public KzmList<GacharaceHistory> gacharace_history_list { get; } = [];
    public KzmList<VyqPlatform> vyq_platform_list { get; } = [];
    public KzmList<InviteRewardId> invite_reward_id_list { get; } = [];
    public KzmList<Item> item_list { get; } = [];
    public KzmList<Monitor> monitor_list { get; } = [];
    public KzmList<PackageStatus> package_status_list { get; } = [];
    public KzmList<PaymentLogWeek> payment_log_week_list { get; } = [];
    public KzmList<Reward> reward_list { get; } = [];
    public KzmList<StageClearAllReward> stage_clear_all_reward_list { get; } = [];
    public KzmList<UserPlatform> user_platform_list { get; } = [];

    // by key
    public KzmDictionary<AdsInfo> ads_info_set { get; } = [];
    public KzmDictionary<Attend> attend_set { get; } = [];
    public KzmDictionary<BakeryHistory> bakery_history_set { get; } = [];
    public KzmDictionary<ContestInfo> contest_info_set { get; } = [];
    public KzmDictionary<ContestItem> contest_item_set { get; } = [];
    public KzmDictionary<DailyStageInfo> daily_stage_info_set { get; } = [];
    public KzmDictionary<Episode> episode_set { get; } = [];
    public KzmDictionary<EventInfo> event_info_set { get; } = [];
    public KzmDictionary<ExistItem> exist_item_set { get; } = [];
    public KzmDictionary<Friend> friend_set { get; } = [];
    public KzmDictionary<FriendStage> friend_stage_set { get; } = [];
    public KzmDictionary<GameRsc> game_rsc_set { get; } = [];
    public KzmDictionary<Gamefriend> gamefriend_set { get; } = [];
    public KzmDictionary<Item> item_set { get; } = [];
    public KzmDictionary<Message> message_set { get; } = [];
    public KzmDictionary<PaymentStatsTotal> payment_stats_total_set { get; } = [];
    public KzmDictionary<ServerPlatformInfo> server_platform_info_set { get; } = [];
    public KzmDictionary<SlotInfo> slot_info_set { get; } = [];
    public KzmDictionary<SpinboardStep> spinboard_step_set { get; } = [];
    public KzmDictionary<StageInfo> stage_info_set { get; } = [];
    public KzmDictionary<Stage> stage_set { get; } = [];
    public KzmDictionary<TreasureRewardStatus> treasure_reward_status_set { get; } = [];
    public KzmDictionary<TutorialRewardStatus> tutorial_reward_status_set { get; } = [];
    public KzmDictionary<UserCandyMission> user_candy_mission_set { get; } = [];
    public KzmDictionary<UserFlag> user_flag_set { get; } = [];
    public KzmDictionary<UserProfile> user_profile_set { get; } = [];

    // by two keys
    public KzmDictionary<KzmDictionary<ContestMember>> contest_member_set_set { get; } = [];
    public KzmDictionary<KzmDictionary<ContestProfile>> contest_profile_set_set { get; } = [];
    public KzmDictionary<KzmDictionary<Episode>> episode_set_set { get; } = [];
    public KzmDictionary<KzmDictionary<EventRewardStep>> event_reward_step_set_set { get; } = [];
    public KzmDictionary<KzmDictionary<FriendScore>> friend_score_set_set { get; } = [];
    public KzmDictionary<KzmDictionary<FriendStage>> friend_stage_set_set { get; } = [];
    public KzmDictionary<KzmList<Reward>> reward_list_set { get; } = [];

    // plain values
    public bool attend_checkin { get; set; }
    public bool registered { get; set; }
    public bool reward_destroyed { get; set; }
    public bool success { get; set; }
    public string fail_reason { get; set; } = "";
    public string left { get; set; } = "";
    public string notice { get; set; } = "";
    public string otp { get; set; } = "";
    public string payment_enc { get; set; } = "";
    public string payment_ticket { get; set; } = "";
}

/*
 * Holds the rows that the game looks up, one property for each table. The constructor collects by
 * reflection the public properties whose type is an ITable, keyed by property name, and Apply uses
 * that dictionary to hand the rows of an answer to the table of the same name. The names are
 * therefore data: a renamed property no longer receives its rows. A table's instance must stay the
 * same, because the dictionary holds the one made here and fills that. The texts are no ITable;
 * Apply knows them by name and replaces the whole object.
 */
namespace KzmGameService;

using ServerStatics; // within the namespace, where it wins against others of the same names

/// <summary>
/// The game's tables as the server last delivered them, each under its own name there. Declared here, a table is read, kept and
/// asked for; nothing else has to know of it.
/// </summary>
public partial class KzmServerStatics
{
    // the system
    public Table<string, Systems> systems { get; } = new();
    /// <summary>
    /// The first type argument is the key's type. ParseSheetData takes only rows whose GetKey
    /// returns that same type, so the two must change together.
    /// </summary>
    public Table<int, ErrorMsgs> error_msgs { get; } = new();
    public Table<Maintenance> maintenance { get; } = new();
    public Table<CdnUrl> cdn_url { get; } = new();
    public Table<int, ServerDetourUrl> server_detour_url { get; } = new();
    public Table<string, AgeGate> age_gate { get; } = new();
    public Table<AdsPlacement> ads_placement { get; } = new();
    public Table<AdsTier> ads_tier { get; } = new();
    public Table<GroupingRuleAdv> grouping_rule_adv { get; } = new();

    // messages
    public Table<Message> message { get; } = new();
    public Table<MsgNotice> msg_notice { get; } = new();
    public Table<Notice> notice { get; } = new();
    public Table<PushMsg> push_msg { get; } = new();

    // stages
    public Table<StageS1> stage_s1 { get; } = new();
    /// <summary>
    /// The row type bears the table's name as ConvertClassString turns it: "stage_s2" splits into
    /// "stage" and "s2" and gives "StageS2".
    /// </summary>
    public Table<StageS2> stage_s2 { get; } = new();
    public Table<StageMission> stage_mission { get; } = new();
    public Table<StageReward> stage_reward { get; } = new();
    public Table<StageClearEventReward> stage_clear_event_reward { get; } = new();
    public Table<EpisodeConfig> episode_config { get; } = new();
    public Table<EpisodeReward> episode_reward { get; } = new();
    public Table<StarLevel> star_level { get; } = new();
    public Table<DailyStage> daily_stage { get; } = new();
    public Table<TutorialPattern> tutorial_pattern { get; } = new();
    public Table<LightningPriority> lightning_priority { get; } = new();
    public Table<string, IngameAnimation> ingame_animation { get; } = new();
    public Table<GameContinue> game_continue { get; } = new();

    // items
    public Table<Item> item { get; } = new();
    public Table<ItemPackage> item_package { get; } = new();
    public Table<ItemShop> item_shop { get; } = new();
    public Table<ItemPowerUpEvent> item_power_up_event { get; } = new();
    public Table<EventItem> event_item { get; } = new();
    public Table<Randombox> randombox { get; } = new();

    // offers for money
    public Table<Payment> payment { get; } = new();
    public Table<RubyCard> ruby_card { get; } = new();
    /// <summary>
    /// A table that an answer doesn't name keeps its rows, but drops out of versions, which Apply
    /// builds anew each time.
    /// </summary>
    public Table<RubyMine> ruby_mine { get; } = new();
    public Table<RubyBonusEvent> ruby_bonus_event { get; } = new();
    public Table<ItemCard> item_card { get; } = new();
    public Table<Coupon> coupon { get; } = new();
    public Table<DiscountCoupon> discount_coupon { get; } = new();
    public Table<SpecialOfferPackage> special_offer_package { get; } = new();
    public Table<Gift> gift { get; } = new();
    public Table<PresentOld> present_old { get; } = new();

    // events
    public Table<GameEvent> game_event { get; } = new();
    /// <summary>
    /// An answer with version 7 and an empty array sets versions["contest"] to 7 and leaves the
    /// rows alone; the stored JSON gets the new version with its former rows, if it had some.
    /// </summary>
    public Table<Contest> contest { get; } = new();
    public Table<EventReward> event_reward { get; } = new();
    public Table<AttendReward> attend_reward { get; } = new();
    public Table<InviteReward> invite_reward { get; } = new();
    public Table<SleepReward> sleep_reward { get; } = new();
    public Table<RunningEndEvent> running_end_event { get; } = new();
    public Table<BlivblivFestivalEvent> blivbliv_festival_event { get; } = new();

    // events that produce something
    public Table<CandyFactoryEvent> candy_factory_event { get; } = new();
    public Table<CandyFactoryCandy> candy_factory_candy { get; } = new();
    public Table<CandyFactoryMission> candy_factory_mission { get; } = new();
    public Table<BakeryEvent> bakery_event { get; } = new();
    /// <summary>
    /// Rows under a name that has no property here reach no table but are stored all the same, so a
    /// property added later can be filled from the file.
    /// </summary>
    public Table<BakeryCookData> bakery_cook_data { get; } = new();
    public Table<BakeryAdvancedReward> bakery_advanced_reward { get; } = new();
    public Table<FishingEvent> fishing_event { get; } = new();
    public Table<FishData> fish_data { get; } = new();

    // boards, wheels and capsules
    public Table<WonderlandEvent> wonderland_event { get; } = new();
    public Table<WonderlandBoard> wonderland_board { get; } = new();
    public Table<WonderlandCard> wonderland_card { get; } = new();
    public Table<WonderlandMission> wonderland_mission { get; } = new();
    public Table<WonderlandRoulette> wonderland_roulette { get; } = new();
    public Table<SpinboardEvent> spinboard_event { get; } = new();
    public Table<RouletteReward> roulette_reward { get; } = new();
    public Table<GachaEvent> gacha_event { get; } = new();
    /// <summary>
    /// Where an answer's data is no array, Apply notes the version only: the table's rows and the
    /// stored JSON stay as they were.
    /// </summary>
    public Table<GachaReward> gacha_reward { get; } = new();

    /// <summary>The texts in the player's language.</summary>
    public LocaleUrl locale { get; private set; } = new();
}

/*
 * Reads and writes progress through two parallel families of calls, a plain one for stages and
 * episodes and an Ext one that also names a season, plus a small group for the daily stage. Each
 * method hands its arguments to Call under its own constant and returns the JsonNode that comes
 * back. The families share no code, so a change to one has to be repeated by hand in the other.
 * Three Ext calls carry no season: stageExt_warmup, episodeext_star_mission and episodeext_reset.
 * Results of stages also meet Errand, which tells them apart from the payments made for a stage.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>Progress in both worlds.</summary>
public abstract partial class KzmServer
{
    /// <summary>
    /// Inside the body the name episode means the parameter, which hides the method, so the object
    /// gets the number. The same holds for stage in the method of that name.
    /// </summary>
    public virtual JsonNode episode(Callback? callback, long episode, bool isBatch = false) =>
        Call(EPISODE, callback, isBatch, new { episode });

    /// <summary>
    /// The help is tied to one episode and one friend. Both are longs, so swapped ids compile.
    /// </summary>
    public virtual JsonNode episode_accept_help(
        Callback? callback,
        long episode,
        long friend_id,
        bool isBatch = false
    ) => Call(EPISODE_ACCEPT_HELP, callback, isBatch, new { episode, friend_id });

    /// <summary>
    /// The type is free text that is not checked against a list here; null is handed on as well.
    /// </summary>
    public virtual JsonNode episode_unlock(Callback? callback, long episode, string? type, bool isBatch = false) =>
        Call(EPISODE_UNLOCK, callback, isBatch, new { episode, type });

    /// <summary>
    /// Takes no episode, so the caller cannot limit it to one, whereas stage_reset names its stage.
    /// </summary>
    public virtual JsonNode episode_reset(Callback? callback, bool isBatch = false) =>
        Call(EPISODE_RESET, callback, isBatch);

    public virtual JsonNode stage_info(Callback? callback, bool isBatch = false) => Call(STAGE_INFO, callback, isBatch);

    public virtual JsonNode stage_reset(Callback? callback, long stage, bool isBatch = false) =>
        Call(STAGE_RESET, callback, isBatch, new { stage });

    /// <summary>
    /// The stage comes before the episode: 12, 2 gives stage = 12 and episode = 2. Nothing here
    /// checks that the stage belongs to that episode.
    /// </summary>
    public virtual JsonNode stage_info_set(
        Callback? callback,
        long stage,
        long episode,
        bool force,
        bool isBatch = false
    ) =>
        Call(
            STAGE_INFO_SET,
            callback,
            isBatch,
            new
            {
                stage,
                episode,
                force,
            }
        );

    /// <summary>
    /// Sends no stage, so a caller who wants to give both in one call needs stage_info_set.
    /// </summary>
    public virtual JsonNode stage_episode_set(Callback? callback, long episode, bool force, bool isBatch = false) =>
        Call(STAGE_EPISODE_SET, callback, isBatch, new { episode, force });

    public virtual JsonNode stage(Callback? callback, long stage, bool isBatch = false) =>
        Call(STAGE, callback, isBatch, new { stage });

    /// <summary>
    /// The bounds are neither ordered nor clamped: 20 and 10 go out as stage_min = 20 and stage_max
    /// = 10.
    /// </summary>
    public virtual JsonNode stage_all(Callback? callback, long stage_min, long stage_max, bool isBatch = false) =>
        Call(STAGE_ALL, callback, isBatch, new { stage_min, stage_max });

    public virtual JsonNode stage_attr_set(Callback? callback, long stage, JsonNode? attr_set, bool isBatch = false) =>
        Call(STAGE_ATTR_SET, callback, isBatch, new { stage, attr_set });

    /// <summary>
    /// The flag is a negative one, so false is the value that does not hold the heart reward back.
    /// Errand does not count this call as a payment. If a lost errand holds only
    /// userAttr_heart_decr and the new batch holds the same call plus this one, one entry of two is
    /// left over, and PaysPartOf is true.
    /// </summary>
    public virtual JsonNode stage_reward_clear(
        Callback? callback,
        long stage,
        string? difficulty,
        bool not_offer_heart_reward,
        bool isBatch = false
    ) =>
        Call(
            STAGE_REWARD_CLEAR,
            callback,
            isBatch,
            new
            {
                stage,
                difficulty,
                not_offer_heart_reward,
            }
        );

    /// <summary>
    /// Names the stage stage_id, where stage_reward_clear says stage. The name becomes a property
    /// of the argument object, so the two must not be evened out for looks.
    /// </summary>
    public virtual JsonNode stage_fail(Callback? callback, long stage_id, JsonNode? attr_set, bool isBatch = false) =>
        Call(STAGE_FAIL, callback, isBatch, new { stage_id, attr_set });

    public virtual JsonNode stage_friend_stage(Callback? callback, bool isBatch = false) =>
        Call(STAGE_FRIEND_STAGE, callback, isBatch);

    public virtual JsonNode stage_friend_score(Callback? callback, long stage, bool isBatch = false) =>
        Call(STAGE_FRIEND_SCORE, callback, isBatch, new { stage });

    /// <summary>
    /// Takes seasons as strings, although the other calls here take a season as a long; the caller
    /// turns 3 into "3". The sequence is not read here, so a lazy one runs later, behind Call.
    /// </summary>
    public virtual JsonNode stageExt_info(Callback? callback, IEnumerable<string>? seasons, bool isBatch = false) =>
        Call(STAGEEXT_INFO, callback, isBatch, new { seasons });

    /// <summary>
    /// Needs both numbers, with the season first; stage_reset has the stage in that place.
    /// </summary>
    public virtual JsonNode stageExt_reset(Callback? callback, long season, long stage, bool isBatch = false) =>
        Call(STAGEEXT_RESET, callback, isBatch, new { season, stage });

    /// <summary>
    /// The season pushes the arguments of stage_info_set one place on: 3, 12, 2 gives season = 3,
    /// stage = 12 and episode = 2. All three are longs, so a call carried over from the plain
    /// family needs its order checked.
    /// </summary>
    public virtual JsonNode stageExt_info_set(
        Callback? callback,
        long season,
        long stage,
        long episode,
        bool force,
        bool isBatch = false
    ) =>
        Call(
            STAGEEXT_INFO_SET,
            callback,
            isBatch,
            new
            {
                season,
                stage,
                episode,
                force,
            }
        );

    public virtual JsonNode stageExt_episode_set(
        Callback? callback,
        long season,
        long episode,
        bool force,
        bool isBatch = false
    ) =>
        Call(
            STAGEEXT_EPISODE_SET,
            callback,
            isBatch,
            new
            {
                season,
                episode,
                force,
            }
        );

    public virtual JsonNode stageExt(Callback? callback, long season, long stage, bool isBatch = false) =>
        Call(STAGEEXT, callback, isBatch, new { season, stage });

    /// <summary>
    /// One season per call: a range that spans two seasons takes two calls, each with its own
    /// bounds.
    /// </summary>
    public virtual JsonNode stageExt_all(
        Callback? callback,
        long season,
        long stage_min,
        long stage_max,
        bool isBatch = false
    ) =>
        Call(
            STAGEEXT_ALL,
            callback,
            isBatch,
            new
            {
                season,
                stage_min,
                stage_max,
            }
        );

    public virtual JsonNode stageExt_attr_set(
        Callback? callback,
        long season,
        long stage,
        JsonNode? attr_set,
        bool isBatch = false
    ) =>
        Call(
            STAGEEXT_ATTR_SET,
            callback,
            isBatch,
            new
            {
                season,
                stage,
                attr_set,
            }
        );

    /// <summary>
    /// Keeps the arguments of stage_reward_clear, the negative flag included, and puts the season
    /// in front.
    /// </summary>
    public virtual JsonNode stageExt_reward_clear(
        Callback? callback,
        long season,
        long stage,
        string? difficulty,
        bool not_offer_heart_reward,
        bool isBatch = false
    ) =>
        Call(
            STAGEEXT_REWARD_CLEAR,
            callback,
            isBatch,
            new
            {
                season,
                stage,
                difficulty,
                not_offer_heart_reward,
            }
        );

    /// <summary>
    /// Uses stage_id like stageExt_fail, not stage like stageExt and stageExt_reset.
    /// </summary>
    public virtual JsonNode stageExt_star_mission(
        Callback? callback,
        long season,
        long stage_id,
        bool isBatch = false
    ) => Call(STAGEEXT_STAR_MISSION, callback, isBatch, new { season, stage_id });

    /// <summary>
    /// As with stage_fail, this is a result and not a payment to Errand, so an errand that holds it
    /// cannot pass PaysPartOf, which wants payments alone.
    /// </summary>
    public virtual JsonNode stageExt_fail(
        Callback? callback,
        long season,
        long stage_id,
        JsonNode? attr_set,
        bool isBatch = false
    ) =>
        Call(
            STAGEEXT_FAIL,
            callback,
            isBatch,
            new
            {
                season,
                stage_id,
                attr_set,
            }
        );

    /// <summary>
    /// Asks for several seasons at once, while stageExt_friend_score asks for one stage of one
    /// season.
    /// </summary>
    public virtual JsonNode stageExt_friend_stage(
        Callback? callback,
        IEnumerable<string>? seasons,
        bool isBatch = false
    ) => Call(STAGEEXT_FRIEND_STAGE, callback, isBatch, new { seasons });

    public virtual JsonNode stageExt_friend_score(Callback? callback, long season, long stage, bool isBatch = false) =>
        Call(STAGEEXT_FRIEND_SCORE, callback, isBatch, new { season, stage });

    public virtual JsonNode stageExt_warmup(Callback? callback, bool isBatch = false) =>
        Call(STAGEEXT_WARMUP, callback, isBatch);

    public virtual JsonNode episodeext(Callback? callback, long season, long episode, bool isBatch = false) =>
        Call(EPISODEEXT, callback, isBatch, new { season, episode });

    /// <summary>
    /// The bounds are episodes here and stages in stageExt_all. Both are plain longs, so only the
    /// names tell them apart.
    /// </summary>
    public virtual JsonNode episodeext_all(
        Callback? callback,
        long season,
        long episode_min,
        long episode_max,
        bool isBatch = false
    ) =>
        Call(
            EPISODEEXT_ALL,
            callback,
            isBatch,
            new
            {
                season,
                episode_min,
                episode_max,
            }
        );

    public virtual JsonNode episodeext_unlock(
        Callback? callback,
        long season,
        long episode,
        string? type,
        bool isBatch = false
    ) =>
        Call(
            EPISODEEXT_UNLOCK,
            callback,
            isBatch,
            new
            {
                season,
                episode,
                type,
            }
        );

    /// <summary>
    /// Identifies its target by the episode alone, while stageExt_star_mission also sends a season.
    /// </summary>
    public virtual JsonNode episodeext_star_mission(Callback? callback, long episode, bool isBatch = false) =>
        Call(EPISODEEXT_STAR_MISSION, callback, isBatch, new { episode });

    /// <summary>
    /// Has neither season nor episode to narrow it, unlike stageExt_reset, which needs a season and
    /// a stage.
    /// </summary>
    public virtual JsonNode episodeext_reset(Callback? callback, bool isBatch = false) =>
        Call(EPISODEEXT_RESET, callback, isBatch);

    /// <summary>
    /// Hands on star_cnt as given. It is not added up from stages here, nor held to a range.
    /// </summary>
    public virtual JsonNode episodeext_star_set(
        Callback? callback,
        long season,
        long episode,
        long star_cnt,
        bool isBatch = false
    ) =>
        Call(
            EPISODEEXT_STAR_SET,
            callback,
            isBatch,
            new
            {
                season,
                episode,
                star_cnt,
            }
        );

    public virtual JsonNode dailystage(Callback? callback, bool isBatch = false) => Call(DAILYSTAGE, callback, isBatch);

    /// <summary>
    /// Sends no day and no stage, so the caller cannot choose which reward is meant.
    /// </summary>
    public virtual JsonNode dailystage_reward(Callback? callback, bool isBatch = false) =>
        Call(DAILYSTAGE_REWARD, callback, isBatch);

    public virtual JsonNode dailystage_del(Callback? callback, bool isBatch = false) =>
        Call(DAILYSTAGE_DEL, callback, isBatch);

    /// <summary>
    /// Takes created as a plain long, so a caller with a DateTime converts it first; neither unit
    /// nor range is checked here.
    /// </summary>
    public virtual JsonNode dailystage_set(
        Callback? callback,
        long created,
        bool is_set_reward_enabled,
        bool isBatch = false
    ) => Call(DAILYSTAGE_SET, callback, isBatch, new { created, is_set_reward_enabled });
}

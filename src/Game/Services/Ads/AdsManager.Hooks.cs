using Zemvora2;

namespace KZMAds;

// What the wrapper gets of the game: settings, sound, the overlay and the server's log.
public sealed partial class AdsManager
{
    /// <summary>Loading overlays that are this manager's to lift; those of others it leaves alone.</summary>
    int _overlays;

    /// <summary>Whether this version lies in one of the ranges for which the table "systems" switches adverts on.</summary>
    public static bool IsSwitchedOn =>
        Setting("ad_on_", "0.0.0-0.0.0")
            .Split(',')
            .Any(static range =>
                range.Split('-', StringSplitOptions.TrimEntries) is [var from, var to]
                && KZMCommon.CheckEnableVersion(KzmBuildSettings.CLIENT_VERSION, from, to)
            );

    /// <summary>Tells the server that the player sees a video's button.</summary>
    public void LogExposure(ERewardVideoPlacementId placement) =>
        SendLogToServerV2(EAdsType.REWARD_VIDEO, (int)placement, ELogStateV2.EXPOSED);

    public void LogExposure(EInterstitialPlacementId placement) =>
        SendLogToServerV2(EAdsType.INTERSTITIAL, (int)placement, ELogStateV2.EXPOSED);

    public override JsonNode SendLogToServer(string message, bool isBatch = false) =>
        Server.Instance.logs_stats(null, message, null, isBatch);

    /// <summary>A failure or a reward of which nothing is known is not recorded.</summary>
    public override JsonNode SendLogToServerV2(EAdsType adsType, int placement, ELogStateV2 state, bool isBatch = false)
    {
        var letter = GetEvtString(state);
        if (state is not (ELogStateV2.FAILED or ELogStateV2.REWARDED))
            return Server.Instance.logs_ad(null, KZMCommon.OS, (int)adsType, letter, GetAdTier(), placement, isBatch);
        var vars = state == ELogStateV2.FAILED ? GetFailedVars() : GetRewardedVars();
        return vars is null
            ? JsonNode.Null
            : Server.Instance.logs_ad(null, KZMCommon.OS, (int)adsType, letter, GetAdTier(), placement, vars, isBatch);
    }

    protected override bool GetLogUsable() => !KzmBuildSettings.IsService;

    protected override bool IsOnline() => NetworkHelper.IsOnline;

    protected override DateTime GetServerTime() => TimeManager.serverTime;

    protected override void SetMuteSoundState()
    {
        SoundManager.Instance.SetMuteBGM(true, saveToLocal: false);
        SoundManager.Instance.SetMuteSFX(true, saveToLocal: false);
    }

    protected override void ReturnToPrevSoundState()
    {
        var sounds = SoundManager.Instance;
        sounds.SetMuteBGM(sounds.GetGroupMute(ESoundGroup.BGM), saveToLocal: false);
        sounds.SetMuteSFX(sounds.GetGroupMute(ESoundGroup.SFX_UI), saveToLocal: false);
    }

    protected override string GetRewardVideoUnitId() => Setting("reward_video_ad_unit_id_", "");

    protected override string GetInterstitialAdUnitId() => Setting("interstitial_ad_unit_id_", "");

    public override int GetInterstitialDelaySec() => Setting("interstitial_delay_sec_", "0").ToInt();

    protected override int GetInterstitialLoadingDelaySec() => Setting("interstitial_loading_delay_sec_", "0").ToInt();

    protected override void ShowLoading()
    {
        _overlays++;
        SimpleLoading.Show(showAni: true);
    }

    protected override void HideLoading()
    {
        if (_overlays == 0)
            return;
        _overlays--;
        SimpleLoading.Hide(forceHide: false);
    }

    /// <summary>Each store has settings of its own.</summary>
    static string Setting(string prefix, string missing) =>
        Statics.Instance.systems.Get(prefix + KZMCommon.market.ToLowerInvariant(), missing);
}

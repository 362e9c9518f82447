/*
 * Announces the stages of the newest space episode and remembers that under a key ending in the
 * episode's number, so that a later episode counts as new again. Ask IsNew before showing the
 * popup, because PrevOpen already marks the episode as seen.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Tells once of each new episode in space.</summary>
public sealed partial class PopupEpisodeOpen : KzmPopup
{
    public const string CACHE_KEY = "POPUP_EPISODE_OPEN";

    /// <summary>0 when the table has no row for space.</summary>
    static int NewestEpisode =>
        Statics
            .Instance.episode_config.Values.FirstOrDefault(static row => row.season == (int)EWorldType.SPACE)
            ?.max_episode
        ?? 0;

    static string Key => CACHE_KEY + $"{NewestEpisode}";

    public static bool IsNew => NewestEpisode > 0 && PlayerPrefsHelper.GetInt(Key) != 1;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        var lastStage = NewestEpisode * ClientDatas.Stage.StageCountByEpisode;
        // If an episode had 20 stages, the third would end at 60 and begin at 60 - 20 + 1 = 41.
        var firstStage = lastStage - ClientDatas.Stage.StageCountByEpisode + 1;
        TXT_stage.Text = "POPUP_EPISODE_OPEN_DESC".Locale(firstStage, lastStage);
        PlayerPrefsHelper.SetInt(Key, 1);
        SetButton();
    }

    public void SetButton()
    {
        // The update button and the confirm button exclude each other; without a newer version
        // only the confirm button is shown.
        var isOld = MarketVersion.Newer is not null;
        OBJ_update.SetActive(isOld);
        BTN_btnConfirm.SetActive(!isOld);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_update)
            Browser.Open(KZMCommon.marketUrl);
        else
            Close();
    }
}

using System.Globalization;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Tells once of each new episode in space.</summary>
public sealed partial class PopupEpisodeOpen : KzmPopup
{
    const string CACHE_KEY = "POPUP_EPISODE_OPEN";

    static Season Space => StageManager.Instance.GetSeason(EWorldType.SPACE);
    static string Key => CACHE_KEY + Space.MaxEpisodeId.ToString(CultureInfo.InvariantCulture);

    public static bool IsNew => PlayerPrefsHelper.GetInt(Key) != 1;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        PlayerPrefsHelper.SetInt(Key, 1);
        // Newcomers to space read it, too: it tells how far the road leads.
        TXT_stage.Text = "POPUP_EPISODE_OPEN_DESC".Locale(Space.GetEpisode(Space.MaxEpisodeId)!.EndStageId);
        var isOld =
            Statics.Instance.systems.Get("aos_market_version", "") is { Length: > 0 } version
            && KZMCommon.CheckVersion(KzmBuildSettings.CLIENT_VERSION, version) < 0;
        OBJ_update.SetActive(isOld);
        BTN_update.SetActive(isOld);
        BTN_btnConfirmWithoutUpdate.SetActive(isOld);
        BTN_btnConfirm.SetActive(!isOld);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_update)
            Device.OpenAddress(KZMCommon.marketUrl);
        else
            Exit();
    }
}

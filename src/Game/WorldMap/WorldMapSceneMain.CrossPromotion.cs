/*
 * Tells the player of completed promotions that concern this game and have not been announced yet,
 * one alert at a time. The ids are filtered by app id, then by the user's record, and those
 * announced are confirmed together in one call. Only then is the message state requested and the
 * money display refreshed.
 */
using CrossPromotion;
using CrossPromotion.Server;

namespace Zemvora2.WorldMap;

// Telling the player of completed promotions.
public sealed partial class WorldMapSceneMain
{
    Step? _xpromoSequence;

    /// <summary>Once in the life of the scene; the rewards lie in the mailbox either way.</summary>
    public void ShowXpromoCompletePopup(IReadOnlyList<int>? promotionIds)
    {
        // A null or empty list leaves the field unset, so a later call with ids can still start
        // the run.
        if (promotionIds is { Count: > 0 })
            _xpromoSequence ??= Run(Co_ShowXpromoCompletePopup(promotionIds));
    }

    IEnumerator Co_ShowXpromoCompletePopup(IReadOnlyList<int> promotionIds)
    {
        List<UserPromo> told = [];
        foreach (var id in promotionIds.Where(ConcernsThisGame))
        {
            var text = Manager.GetXPromoContents($"{id}");
            // Ids skipped here stay out of told and are not confirmed.
            if (text.IsNullOrEmpty() || Manager.GetUserPromo(id) is not { ShowedWasRewarded: false } record)
                continue;
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", text);
            told.Add(record);
        }
        if (told.Count == 0)
            yield break;
        Manager.SendXPromoRewardConfirmDone(told);
        using (SimpleLoading.Wait())
        {
            var counted = new Reply();
            Server.Instance.message_stat(counted.Take);
            yield return counted;
        }
        TopUI?.UpdateAllMoneys(true);
    }

    static bool ConcernsThisGame(int promotionId) =>
        Manager.GetXpromo(promotionId) is { } promotion
        && (
            promotion.SrcAppId == KzmBuildSettings.XPROMO_APP_ID
            || promotion.DestAppId == KzmBuildSettings.XPROMO_APP_ID
        );
}

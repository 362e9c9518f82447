/*
 * Runs the two actions that need the server: Co_Finish sends the box off, Co_Repack puts its
 * candies in another order. Both close the lid, which also locks the buttons, wait for the answer,
 * and after a failure fetch the factory state to see whether the call took effect after all. The
 * running step is kept in _action, so IsBusy can refuse a second one. A path through them has to
 * end in RemoveLid or Exit, or the buttons stay locked.
 */
using static KZMAds.AdsManager.ERewardVideoPlacementId;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryEffects;
using static Zemvora2.CandyFactoryPrompts;

namespace Zemvora2;

// What happens under the lid: a shake for other lines, or the seal.
public sealed partial class PopupCandyFactoryBox
{
    const int ShakesBeforeRequest = 2;

    void TryFinish()
    {
        if (CheckContestPeriod(whenTold: Exit))
            _action = Run(Co_Finish());
    }

    IEnumerator Co_Finish()
    {
        yield return CloseLid();
        var finished = new Reply();
        Server.Instance.candyfactory_box_finish(
            CandyFactoryCalls.LoggingScore(finished.Take),
            GetScoreForServer(score)
        );
        yield return finished;
        if (!finished.IsSuccess)
            yield return CandyFactoryCalls.FetchFactory();

        // An empty box after a failed call means that the finish did reach the server, so it
        // counts as done.
        if (finished.IsSuccess || BoxCount == 0)
        {
            PlayUiSound("candybox_wrapping_complete");
            yield return PlayOnce(SSP_box, "sticker");
            Exit();
            yield break;
        }
        RemoveLid();
        // If the box is still the same, it stays as drawn, with its score, and the player can try
        // again.
        if (Factory.box != _box)
            ShowNewBox();
    }

    void ConfirmRepack()
    {
        var type = Repacks.Stored == 0 ? ERepackType.FREE : ERepackType.RUBY;
        Action<string, Action> ask = type == ERepackType.FREE ? Confirm : ConfirmPayment;
        ask("POPUP_CANDY_FACTORY_BOX_REPACK_CONFIRM", () => TryRepack(type));
    }

    void TryRepackByAds() =>
        PlayAdvert(
            this,
            BTN_ads,
            CANDY_FACTORY_REPACK_BOX,
            RewardReason.CANDY_FACTORY_REPACK_BOX,
            () => TryRepack(ERepackType.ADS)
        );

    void TryRepack(ERepackType type)
    {
        // Asked again, since the player's answer or the end of the film comes later than the
        // button press that passed the check.
        if (IsBusy || !CheckContestPeriod(whenTold: Exit))
            return;
        if (type == ERepackType.RUBY && !CheckEnoughRubyOrGotoCashShop(Repacks.NextPrice ?? 0))
            return;
        if (GetCandyIdList(_box) is not { } ids)
            return;
        // The new order is drawn here and sent along; what is then shown comes from Factory.box.
        ids.Shuffle();
        _action = Run(Co_Repack(type, GetCandyString(ids)));
    }

    IEnumerator Co_Repack(ERepackType type, string shuffled)
    {
        yield return CloseLid();
        IMG_bg.SetActive(false);
        PlayUiSound("candybox_shacking");
        for (var shake = 0; shake < ShakesBeforeRequest; shake++)
            yield return PlayOnce(SSP_box, "shake2");
        // Loops for as long as the answer takes.
        SSP_box.PlayAnimation("shake2", loop: true);

        var repacked = new Reply();
        Server.Instance.candyfactory_box_repack(repacked.Take, (int)type, shuffled);
        yield return repacked;
        if (!repacked.IsSuccess)
            yield return CandyFactoryCalls.FetchFactory();

        IMG_bg.SetActive(true);
        PlayUiSound("candybox_rewrapping");
        // A box that differs from the drawn one shows that the repack went through although the
        // call failed.
        if (repacked.IsSuccess || Factory.box != _box)
            ShowNewBox();
        yield return PlayOnce(SSP_box, "open");
        RemoveLid();
    }

    void ShowNewBox()
    {
        Refresh();
        StartCombos();
    }

    Reply CloseLid()
    {
        SetButtonsInteractable(false);
        SSP_box.SetActive(true);
        PlayUiSound("candybox_close");
        return PlayOnce(SSP_box, "close");
    }

    void RemoveLid()
    {
        SSP_box.SetActive(false);
        SetButtonsInteractable(true);
    }

    void SetButtonsInteractable(bool isOn)
    {
        foreach (var button in (Button[])[BTN_ok, BTN_repack, BTN_ads, BTN_close])
            button.IsInteractable = isOn;
    }
}

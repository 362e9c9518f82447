/*
 * Carries a make from its payment to the popup of the finished batch. Co_Make draws the candies on
 * the client and sends their ids, while RequestMakeCandy plays the kettle show beside the request.
 * The two share _isRefused, and _isSkipped is set from OnButtonEvent. After a failure the factory
 * is fetched again, because only its candy text tells whether the make went through after all.
 */
using static KZMAds.AdsManager.ERewardVideoPlacementId;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryEffects;
using static Zemvora2.CandyFactoryPrompts;
using EMakeType = Zemvora2.PopupCandyFactoryMake.EMakeType;

namespace Zemvora2;

// A make, from the price to the batch on its tray.
public sealed partial class PopupCandyFactoryMain
{
    const float GaugeWidth = 112;
    const int GaugeSteps = 40;
    const double GaugeStepSeconds = 0.05,
        CheerSeconds = 1;

    bool _isSkipped;

    /// <summary>The server has said why it made no candy, and an alert has told it.</summary>
    bool _isRefused;

    /// <summary>
    /// Rubies are checked before the purchase limit, so a player short of both is sent to the shop
    /// and doesn't see the limit alert. The make itself is left to the callback given to
    /// ConfirmPayment.
    /// </summary>
    static void ConfirmMakeCandyByRuby(Action then)
    {
        var settings = Settings;
        if (!CheckEnoughRubyOrGotoCashShop(settings.juice_ruby))
            return;
        if (!IsPossibleToMakeCandyWithRuby)
        {
            Alert("POPUP_CANDY_FACTORY_MAIN_BOUGHT_JUICE_ALL");
            return;
        }
        var bought = Factory.juice_buy.ToInt();
        ConfirmPayment(
            "POPUP_CANDY_FACTORY_MAIN_BUY_JUICE_DESC".Locale(settings.juice_ruby, bought, settings.buy_juice_count),
            then
        );
    }

    void TryMakeCandyByAds() =>
        PlayAdvert(
            this,
            BTN_ads,
            CANDY_FACTORY_MAKE_CANDY,
            RewardReason.CANDY_FACTORY_MAKE_CANDY,
            () => TryMakeCandy(EMakeType.ADS)
        );

    void TryMakeCandy(EMakeType type) => Begin(Co_Make(type));

    IEnumerator Co_Make(EMakeType type)
    {
        // A failed make may have gone through: then its batch waits, and no other is made.
        while (!IsBatchWaiting && CheckContestPeriod())
        {
            // Drawn anew in each round, so a retry sends other candies than the failed try did.
            var batch = Current!.MakeRandomCandyInfo();
            if (!TryGetCandyIdsOrAlert(batch, out var ids))
                yield break;
            yield return PopupCandyFactoryTuto.Co_ShowOnce(PopupCandyFactoryTuto.EMode.MAKE);
            // Checked again because the contest can end while the tutorial is open.
            if (!CheckContestPeriod())
                yield break;

            var made = new Reply();
            yield return RequestMakeCandy(type, ids, made);
            if (made.IsSuccess)
            {
                SetText();
                PlayUiSound("candy_make_complete");
                yield return PopupManager.Instance.ShowUntilClosed<PopupCandyFactoryMake>(popup =>
                    popup.SetInfo(batch)
                );
                yield break;
            }

            // IsBatchWaiting reads the fetched factory, so without this the loop would judge by
            // the state from before the request.
            yield return CandyFactoryCalls.FetchFactory();
            if (_isRefused || !CheckContestPeriod())
                yield break;
            var retry = SimplePopup.ConfirmUntilClosed<PopupManager>("TITLE_ALARM", "CONFIRM_NETWORK_ERROR_RETRY");
            yield return retry;
            if (!retry.IsSuccess || Current is not { } machine)
                yield break;
            var refreshed = new Reply();
            // If the fetch finds a batch, the machine opens it and the loop condition then ends
            // the make; if not, the next round tries again.
            machine.RefreshServerModel(refreshed.Take, batchClosed: Refresh);
            yield return refreshed;
        }
    }

    /// <summary>Ends with the show of the kettle, which can be skipped once the server has answered.</summary>
    IEnumerator RequestMakeCandy(EMakeType type, string ids, Reply made)
    {
        // A press left over from an earlier make would cut this show short.
        _isSkipped = false;
        SetOtherButtons(isOn: false);
        Server.Instance.candyfactory_candy_make(made.Take, (int)type, ids);
        var show = Run(Co_ShowGauge(made));
        yield return made;
        _isRefused = !made.IsSuccess && ServerModel.Instance.error is { IsFromServer: true };
        BTN_skip.SetActive(true);
        yield return Wait.For(() => show.IsDone || _isSkipped);
        // A skip can stop the show halfway through the gauge, before it hides IMG_make itself, so
        // the picture is hidden again below.
        show.Stop();
        BTN_skip.SetActive(false);
        IMG_make.SetActive(false);
        SetOtherButtons(isOn: true);
    }

    /// <summary>While the kettle works only the skipping takes a press.</summary>
    void SetOtherButtons(bool isOn)
    {
        foreach (var button in (Button[])[BTN_close, BTN_mission, BTN_detail, BTN_candyBox, BTN_ads])
            button.IsInteractable = isOn;
        SetMakeButtonTextByMakeState(isWorking: !isOn);
    }

    IEnumerator Co_ShowGauge(Reply made)
    {
        PlayUiSound("injecting_juice");
        yield return PlayOnce(SSP_main, "juice");

        IMG_make.SetActive(true);
        PlayUiSound("candy_make_loading");
        SSP_main.PlayAnimation("boil", loop: true);
        for (var step = 0; step < GaugeSteps; step++)
        {
            // The float width comes first, so nothing is lost to whole-number division: step 0
            // gives 112 * 1 / 40 = 2.8 and step 39 the full 112.
            IMG_makeGauge.Object.Rect!.Width = GaugeWidth * (step + 1) / GaugeSteps;
            // From step 20 on the gauge waits for the reply, standing at 112 * 21 / 40 = 58.8
            // until it comes. Filling it takes at least 40 * 0.05 = 2 seconds.
            if (step >= GaugeSteps / 2 && !made.IsDone)
                yield return made;
            yield return Wait.Seconds(GaugeStepSeconds);
        }

        IMG_make.SetActive(false);
        SSP_main.PlayAnimation("make", loop: false);
        yield return Wait.Seconds(CheerSeconds);
    }

    static IEnumerator Co_ShowWaitingBatch()
    {
        yield return PopupCandyFactoryMake.ShowWaitingBatch();
    }
}

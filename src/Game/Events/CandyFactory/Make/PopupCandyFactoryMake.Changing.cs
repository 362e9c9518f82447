/*
 * Lets the player swap one candy of the batch for another, free, for rubies or after an advert.
 * Both ways in end at BeginChange, whose coroutine waits until Choose, fed by the buttons, sets
 * _selectedCandyIndex. The change is then made on the client, sent as ids, and shown when the
 * server has agreed. Matched candies may upgrade afterwards.
 */
using static KZMAds.AdsManager.ERewardVideoPlacementId;
using static KZMGameEventMachine.GameEventMachine_CANDY_FACTORY;
using static Zemvora2.CandyFactoryEffects;
using static Zemvora2.CandyFactoryPrompts;

namespace Zemvora2;

// Choosing a candy and giving it another colour.
public sealed partial class PopupCandyFactoryMake
{
    /// <summary>
    /// Real choices run from 0 to 4. A cancel lies beyond the tray, so the test against
    /// Candies.Count sorts it out, while -1 keeps the wait going.
    /// </summary>
    const int NothingChosen = -1,
        ChoiceCancelled = 999;

    int _selectedCandyIndex = NothingChosen;
    bool _isChoosing;

    /// <summary>
    /// Refuses when every candy is upgraded or there is no next price. The price check comes before
    /// the type is chosen, and the first change is sent as FREE, later ones as RUBY.
    /// </summary>
    void TryChangeCandy()
    {
        if (IsCandyUpgradedAll)
            RefuseChange("POPUP_CANDY_FACTORY_MAKE_CHANGE_ERROR");
        else if (Changes.NextPrice is not { } price)
            RefuseChange("POPUP_CANDY_FACTORY_MAKE_ERROR");
        else if (CheckEnoughRubyOrGotoCashShop(price))
            BeginChange(Changes.Count == 0 ? ERemakeType.FREE : ERemakeType.RUBY);
    }

    void TryChangeCandyByAds()
    {
        if (IsCandyUpgradedAll)
        {
            RefuseChange("POPUP_CANDY_FACTORY_MAKE_CHANGE_ERROR");
            return;
        }
        PlayAdvert(
            this,
            BTN_ads,
            CANDY_FACTORY_REMAKE_CANDY,
            RewardReason.CANDY_FACTORY_REMAKE_CANDY,
            () => BeginChange(ERemakeType.ADS)
        );
    }

    void RefuseChange(string text)
    {
        Alert(text);
        Refresh();
    }

    /// <summary>
    /// Checked here as well, because an advert's callback can arrive after another action has
    /// begun.
    /// </summary>
    void BeginChange(ERemakeType type)
    {
        if (!IsBusy)
            _action = Run(Co_AwaitChooseCandyToChange(type));
    }

    void Choose(Button button)
    {
        if (button == BTN_cancel)
            _selectedCandyIndex = ChoiceCancelled;
        else if (BTN_candy.Contains(button))
            _selectedCandyIndex = BTN_candy.IndexOf(button);
    }

    IEnumerator Co_AwaitChooseCandyToChange(ERemakeType type)
    {
        SetButtonsInteractable(false);
        // An advert change begins only after PlayAdvert has called back, and it offers no cancel,
        // so a candy must be chosen.
        SetToChooseMode(canCancel: type != ERemakeType.ADS);
        var glow = Run(Co_GlowHighlight(SetHighlightAlpha));
        yield return Wait.For(() => _selectedCandyIndex != NothingChosen);
        glow.Stop();
        SetToNotChooseMode();
        if (_selectedCandyIndex < Candies.Count)
            yield return RequestChangeCandy(type, _selectedCandyIndex);
        else
            SetAds();
        SetButtonsInteractable(true);
    }

    void SetButtonsInteractable(bool isOn)
    {
        foreach (var button in (Button[])[BTN_ok, BTN_changeCandy, BTN_ads, BTN_tuto, BTN_box])
            button.IsInteractable = isOn;
    }

    void SetToChooseMode(bool canCancel)
    {
        _isChoosing = true;
        // Without this reset the last choice would end the new wait at once.
        _selectedCandyIndex = NothingChosen;
        SetButtonsActive(false);
        TXT_choose.SetActive(true);
        BTN_cancel.SetActive(canCancel);
        foreach (var (position, candy) in Candies.Index())
        {
            // Highlights mean something else while choosing: they mark the candies that can still
            // be changed, and upgraded ones are covered.
            IMG_dimmed[position].SetActive(candy.isUpgraded);
            SetHighlight(position, !candy.isUpgraded);
        }
    }

    void SetToNotChooseMode()
    {
        _isChoosing = false;
        IMG_dimmed.ForEach(static cover => cover.SetActive(false));
        // The glow was stopped at whatever alpha it had reached, so full strength is restored
        // before the match highlights return.
        SetHighlightAlpha(1);
        SetButtonsActive(true);
        TXT_choose.SetActive(false);
        BTN_cancel.SetActive(false);
        DisplayCandyAfterUpgraded();
    }

    void SetHighlightAlpha(float alpha)
    {
        foreach (var highlight in ABC_highlight)
            highlight.CurrentImage.Alpha = alpha;
    }

    IEnumerator RequestChangeCandy(ERemakeType type, int position)
    {
        // The choosing has no time limit, so the contest may have ended meanwhile.
        if (!CheckContestPeriod(whenTold: Exit))
            yield break;
        Candies[position].ChangeCandy();
        // The former matches belong to the old colours and must be found again before the ids are
        // built.
        _candyMadeInfo.upgradedInfo = FindMatchedColorAndCount(Candies);
        if (!TryGetCandyIdsOrAlert(_candyMadeInfo, out var ids))
            yield break;

        var changed = new Reply();
        Server.Instance.candyfactory_candy_remake(changed.Take, (int)type, ids);
        yield return Co_DisplayChangeCandyEffect(position, changed);
    }

    IEnumerator Co_DisplayChangeCandyEffect(int position, Reply changed)
    {
        var effect = SSP_effect[position];
        effect.SetActive(true);
        effect.PlayAnimation("start", loop: true);
        // The start effect loops for as long as the reply takes.
        yield return changed;
        if (!changed.IsSuccess)
        {
            effect.SetActive(false);
            // The client's batch already holds a change that the server didn't confirm, so the
            // factory is fetched before the redraw.
            yield return CandyFactoryCalls.FetchFactory();
            Refresh();
            yield break;
        }

        PlayUiSound("char_gotPoint");
        effect.PlayAnimationAndHide("finish");
        ShowCandy(position, Candies[position].staticData);
        yield return Wait.Seconds(CandySeconds);
        // The new candy is shown for half a second before any upgrade, so the player sees both
        // steps.
        if (!UpgradeCandyInfo(_candyMadeInfo, ignoreUpgraded: false))
        {
            Refresh();
            yield break;
        }
        yield return Co_DisplayUpgradeEffect();
        SetButtonText();
        SetAds();
    }
}

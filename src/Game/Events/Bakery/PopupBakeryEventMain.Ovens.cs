/*
 * Draws the ovens and handles their buttons. A press reaches OnOvenButton, which picks the recipe
 * popup, the paid finish or taking out the dessert by the button pressed. Each path asks the
 * current machine again and ends in a redraw from the server model. The slots' countdowns also
 * lead back to RefreshOvens when a baking ends.
 */
using KzmGameService;
using ServerDatas;

namespace Zemvora2;

// Filling, hurrying and emptying the ovens.
public sealed partial class PopupBakeryEventMain
{
    /// <summary>
    /// Set only while the recipe popup is open, so that a change of the event's state can close it.
    /// </summary>
    PopupBakeryEventOven? _ovenPopup;

    void RefreshOvens()
    {
        if (!IsShown || Machine is not { } machine)
            return;
        // Outside the contest each slot gets null and so looks empty and takes no press, whatever
        // the model still holds.
        foreach (var (ovenId, slot) in _ovens.Index())
            slot.Show(machine.IsContestPeriod ? machine.GetOven(ovenId) : null, timeUp: RefreshOvens);
        SDB_Host.PlayAnimation(machine is { IsContestPeriod: true, HasCookingEndOven: true } ? "cheer" : "idle");
    }

    void OnOvenButton(int ovenId, Button button)
    {
        if (!TakesInput)
            return;
        var slot = _ovens[ovenId];
        if (button == slot.BTN_TryCook)
            ChooseRecipe(ovenId);
        else if (button == slot.BTN_FinishCookingNow)
            OfferToFinish(ovenId);
        else if (button == slot.BTN_GetDessert)
            TakeOut(ovenId);
    }

    void ChooseRecipe(int ovenId) =>
        PopupManager.Instance.Show<PopupBakeryEventOven>(
            popup => _ovenPopup = popup,
            closedCallback: result =>
            {
                _ovenPopup = null;
                // The recipe popup sets this key when the player leaves for another world; the
                // kitchen then closes too.
                if (result.ContainsKey(PopupBakeryEventOven.PARAM_KEY_CLOSE_MAIN_POPUP))
                    Close();
                RefreshMaterials();
                RefreshOvens();
            },
            param: KZMCommon.Hash(PopupBakeryEventOven.PARAM_KEY_OVEN_ID, ovenId)
        );

    void OfferToFinish(int ovenId)
    {
        // The baking may have ended since the slot was drawn, and then there is nothing left to
        // pay for.
        if (Machine is not { } machine || machine.GetOven(ovenId) is not { State: BakeryOven.EState.Cooking } oven)
            return;
        if (machine.GetCookData(oven.CookId) is not { } cook)
            return;

        // With a period of 600 seconds, 1250.7 seconds left are cut to 1250, make 2.08 periods and
        // cost 3 rubies. The price is fixed when the question opens and does not fall while it
        // stands.
        var price = machine.PriceToSkip(oven.EndAt - TimeManager.GetUtcNow());
        var particle = KZMCommon.GetJosa(cook.Name, KZMCommon.JosaType.UL_RL);
        SimplePopup.Confirm<PopupManager>(
            "TITLE_ALARM",
            "BAKERY_MAIN_CONFIRM_COMPLETE_IMMEDIATELY".Locale(price, cook.Name, particle),
            SimplePopup.Spends,
            inYesCallback: () =>
            {
                // The machine is looked up again because it may have been replaced while the
                // question was open. TryCompleteCookImmediately also checks again that the oven is
                // still baking, so a late yes sends no request.
                if (PackageBuying.HasMoney(EItemType.RUBY, price, "/popup/bakery_event"))
                    Machine?.TryCompleteCookImmediately(ovenId, ShowResultOf(cook.id, "TryCompleteImmediatley"));
            }
        );
    }

    void TakeOut(int ovenId)
    {
        if (Machine?.GetOven(ovenId) is { State: BakeryOven.EState.CookingEnd } oven)
            Machine.TryGetCook(ovenId, ShowResultOf(oven.CookId, "TryGetCook"));
    }

    /// <summary>
    /// Makes a callback that remembers the expected dessert. The result popup opens only if the
    /// server's result names that same dessert; otherwise an error is logged under the action's
    /// name.
    /// </summary>
    KzmServerRequestManager.Callback ShowResultOf(int cookId, string action) =>
        isSuccess =>
        {
            if (!isSuccess)
                RefreshOvensAndRanking(); // they were fetched anew after a refusal
            else if (ServerModel.Instance.bakery_cook_result.cook_id.ToInt() != cookId)
                Zemvora2Debug.LogError($"[PopupBakeryEventMain.{action}] Do not found bakery_cook_result.");
            else
                PopupManager.Instance.Show<PopupBakeryEventResult>(closedCallback: _ => RefreshOvensAndRanking());
        };

    void RefreshOvensAndRanking()
    {
        RefreshOvens();
        RefreshRanking();
    }
}

using KZMFramework;
using Zemvora2.Managers;
using Zemvora2.Popup.StageReady;

namespace Zemvora2;

/// <summary>
/// Sells the box that holds one booster for the next stage. Who doesn't like it draws again for less; the new one takes its place.
/// What the player has is in the model when it has closed.
/// </summary>
public sealed partial class PopupBuyRandomBox : KzmPopup
{
    const int RANDOMBOX_EVENT_ID = 5;
    const string From = "/popup/ingame_start",
        Reason = "roulette/randombox";

    Step? _buying;

    static int Price =>
        StageReadyHelper.GetObtainedItem() is null
            ? Statics.Instance.systems.Get("randombox_buy_cost", 1500)
            : Statics.Instance.systems.Get("randombox_rebuy_cost", 800);

    protected override void PrevOpen()
    {
        base.PrevOpen();
        Refresh(withDirecting: false);
    }

    void Refresh(bool withDirecting)
    {
        var item = StageReadyHelper.GetObtainedItem();
        TXT_name.Text = item?.Name ?? "";
        TXT_name.SetActive(item is not null);
        TXT_desc.Text = item?.Desc ?? "RANDOM_BOX_DESC".Locale();
        TXT_price.Text = Price.ToCommaString();
        TXT_buy.Text = (item is null ? "RANDOMBOX_OPEN" : "RANDOMBOX_AGAIN").Locale();
        BTN_use.SetActive(item is not null);
        BTN_buy.Object.SetWidth(item is null ? 320 : 218);
        if (item is not null && _box.Slot("prize") is { } prize)
            prize.Picture = Assets.Sprite($"item_3_{item.item_id}");
        _box.Play(
            item is null ? "closed"
            : withDirecting ? "opening"
            : "open"
        );
    }

    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_buy)
            Exit();
        else if (_buying is null or { IsDone: true })
            _buying = Run(Co_Buy());
    }

    IEnumerator Co_Buy()
    {
        if (!PackageBuying.HasMoney(EItemType.COIN, Price, From))
            yield break;
        JsonNode? condition = null;
        if (StageReadyHelper.GetObtainedItem() is { } held)
        {
            var answer = SimplePopup.ConfirmUntilClosed<PopupManager>(
                "RANDOM_BOX",
                "POPUP_RANDOMBOX_BUY_AGAIN".Locale(held.Name, Price.ToCommaString())
            );
            yield return answer;
            if (!answer.IsSuccess)
                yield break;
            condition = JsonNode.Object();
            condition["last_item"] = held.item_id;
        }
        var reply = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.zvroulette_pick(reply.Take, RANDOMBOX_EVENT_ID, condition);
            yield return reply;
        }
        if (!reply.IsSuccess)
            yield break;
        RewardManager.Instance.RemoveRewards(Reason); // it shows here
        SoundManager.Instance.Play("random_box_open", ESoundGroup.SFX_UI);
        Refresh(withDirecting: true);
        yield return Wait.For(() => !_box.IsPlaying);
        _box.Play("open");
    }
}

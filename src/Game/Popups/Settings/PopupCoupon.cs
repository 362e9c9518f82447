/*
 * Sends the typed code to the server and shows what it brought. Send passes the code on, OnAnswer
 * reads the result from ServerModel, and OnUsingCoupon looks up the matching reward and opens
 * PopupReward with its items. The callback given along with PopupReward closes this popup; errors
 * are shown over it and leave it open.
 */
using ServerStatics;
using ResultId = ServerDatas.CouponResult.CouponResultID;

namespace Zemvora2;

/// <summary>Takes a coupon code. After a wrong one it stays open for another try.</summary>
public sealed partial class PopupCoupon : KzmPopup
{
    const string InvalidCode = "E_COUPON_INVALID_NUMBER";

    protected override void PostOpen()
    {
        base.PostOpen();
        INF_couponNumber.Activate();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnOK)
            Send(INF_couponNumber.Text);
    }

    void Send(string code)
    {
        // An empty code is answered here with the same error as a wrong one, without a request.
        if (code.Length == 0)
        {
            ShowError(InvalidCode);
            Log.Info($"The coupon code's length is {code.Length}");
            return;
        }
        var wait = SimpleLoading.Wait();
        Server.Instance.coupon_use(OnAnswer, code);

        void OnAnswer(bool isSuccess)
        {
            wait.Dispose();
            // The result in ServerModel is read only after a successful answer; a failed request
            // counts as 0 instead.
            var result = isSuccess ? ServerModel.Instance.coupon_result.result.ToInt() : 0;
            if (result == ResultId.SUCCESS)
                OnUsingCoupon(code);
            else
                ShowError(ErrorOf(result));
        }
    }

    static string ErrorOf(int result) =>
        result switch
        {
            ResultId.ERROR_USED => "E_COUPON_ERROR_USED",
            ResultId.ERROR_EXPIRED => "E_COUPON_ERROR_EXPIRED",
            _ => InvalidCode,
        };

    static void ShowError(string text) => SimplePopup.Alert<PopupManager>("TITLE_COUPON_ERROR", text);

    public void OnUsingCoupon(string code)
    {
        if (ServerModel.Instance.reward_list is not { Count: > 0 } rewards)
        {
            Log.Error("rewardList is Null !");
            return;
        }
        // The list may hold rewards from elsewhere. The right one is known by its reason, which
        // must contain the code; the first match is taken.
        if (rewards.FirstOrDefault(reward => reward.reason.Contains(code)) is not { } found)
            return;
        var items = ItemIdsData.ParseItemIDs(found.item_ids);
        PopupManager.Instance.Show<PopupReward>(popup => popup.SetInfo(items), _ => Close());
    }
}

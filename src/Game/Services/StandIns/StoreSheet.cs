/*
 * Asks the player about one product and hands the choice to a callback. Show builds and fills the
 * sheet and returns at once; later a button or the back key leads to Finish, which removes the
 * sheet and reports the choice.
 */
namespace Zemvora2.StandIns;

/// <summary>The store's own question, over everything of the game: this product, for this price?</summary>
public sealed partial class StoreSheet : KzmUI, IBackKeyListener
{
    public enum Choice
    {
        Buy,
        Cancel,
        Fail,
    }

    const double OpenSeconds = 0.2;

    Action<Choice>? _chosen;

    public bool IsAbovePopups => true;

    public static void Show(PaymentService.ProductInfo product, Action<Choice> chosen)
    {
        var sheet = Layout.Create<StoreSheet>();
        SceneManager.Keep(sheet.Object);
        sheet._chosen = chosen;
        sheet.TXT_product.Text = product.title ?? "";
        sheet.TXT_goods.Text = product.description ?? "";
        sheet.TXT_goods.SetActive(sheet.TXT_goods.Text.Length > 0);
        sheet.TXT_price.Text = product.price ?? "";
        sheet.BTN_storeFail.SetActive(KzmPaymentSettings.StoreOffersFailure);
        sheet.OBJ_sheet.SetScale(0.8f);
        sheet.OBJ_sheet.ScaleTo(1, OpenSeconds).Ease(Eases.OutBack).RealTime();
    }

    /// <summary>
    /// Any button other than these two counts as a cancellation.
    /// </summary>
    public override void OnButtonEvent(Button button) =>
        Finish(
            button == BTN_storeBuy ? Choice.Buy
            : button == BTN_storeFail ? Choice.Fail
            : Choice.Cancel
        );

    public bool OnBackButton()
    {
        Finish(Choice.Cancel);
        return true;
    }

    void Finish(Choice choice)
    {
        // The callback is taken out first, so a second press can't answer twice. The sheet is
        // destroyed before the call, so whatever the callback opens doesn't meet it as an active
        // question.
        var chosen = _chosen;
        _chosen = null;
        Object.Destroy();
        chosen?.Invoke(choice);
    }
}

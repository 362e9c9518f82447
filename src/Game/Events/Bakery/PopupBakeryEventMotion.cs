namespace Zemvora2;

/// <summary>A short scene: the dough goes into the oven.</summary>
public sealed partial class PopupBakeryEventMotion : KzmPopup
{
    const double Seconds = 1.5;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Skip)
            Close();
    }

    protected override void PostOpen() => Run(Co_CloseSoon());

    IEnumerator Co_CloseSoon()
    {
        yield return Wait.Seconds(Seconds);
        Close();
    }
}

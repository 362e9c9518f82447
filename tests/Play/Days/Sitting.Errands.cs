namespace Zemvora2.Play.Days;

// What takes more right presses in a row than chance brings together. An errand that goes astray is simply dropped.
sealed partial class Sitting
{
    const double SecondsPerStep = 1,
        SecondsToOpenBox = 2;
    const int StepsInMailbox = 12;

    static readonly string[] _agreeing = ["Confirm", "OK", "Yes"];

    /// <summary>From the popup before a stage.</summary>
    void BuyRandomBoxTwice()
    {
        if (!Press(static target => target.Control.GetInParents<StageReadyItem>() is { IsRandomBox: true }))
            return;
        Press("PopupBuyRandomBox.BTN_buy");
        Pass(SecondsToOpenBox);
        Press("PopupBuyRandomBox.BTN_rebuy");
        Press("PopupBuyRandomBoxConfirm.BTN_yes");
        Pass(SecondsToOpenBox);
        Press("PopupBuyRandomBox.BTN_use");
    }

    /// <summary>From the map: opens letters and agrees to what they ask.</summary>
    void ReadMail()
    {
        Press("WorldMapBottomUI.BTN_message");
        for (var step = 0; step < StepsInMailbox && Autopilot.TopPopup is { } popup; step++)
        {
            if (popup is PopupMessageBox)
                Press(static target => !target.Name.Contains("Close", StringComparison.OrdinalIgnoreCase));
            else
                Agree();
        }
    }

    /// <summary>Fills every field, ticks every box and says yes; or leaves what offers no yes.</summary>
    void Agree()
    {
        foreach (var blank in Screen.Targets().Where(IsBlank))
            hand.Use(blank);
        if (Press(IsYes))
            return;
        hand.Escape();
        Pass(SecondsPerStep);
    }

    static bool IsBlank(Target target) => target.Control is InputField { Text: "" } or Toggle { IsOn: false };

    static bool IsYes(Target target) =>
        Array.Exists(_agreeing, word => target.Control.Object.Name.Contains(word, StringComparison.OrdinalIgnoreCase));

    bool Press(string name) => Press(target => target.Name == name);

    /// <summary>False when nothing of the kind can be pressed.</summary>
    bool Press(Predicate<Target> isWanted)
    {
        var wanted = Allowed(Screen.Targets()).FindAll(isWanted);
        if (wanted.Count == 0)
            return false;
        hand.Use(hand.Choose(wanted));
        Pass(SecondsPerStep);
        watch.Look();
        return true;
    }
}

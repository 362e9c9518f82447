namespace Zemvora2;

/// <summary>Opens pages outside the game. Where the system starts no browser, the player is given the address.</summary>
public static class Browser
{
    /// <summary>What follows comes once the page is open, or the player has read that it isn't.</summary>
    public static async void Open(string address, Action? then = null)
    {
        if (await Device.OpenAddress(address) || !Web.IsAddress(address, out _))
            then?.Invoke();
        else
            StepRunner.Start(Co_GiveAddress(address, then));
    }

    static IEnumerator Co_GiveAddress(string address, Action? then)
    {
        var wantsCopy = SimplePopup.ConfirmUntilClosed<SystemPopupManager>(
            "TITLE_ALARM",
            "BROWSER_NOT_OPENED".Locale(address),
            "BROWSER_COPY_ADDRESS",
            SimplePopup.BT_CLOSE
        );
        yield return wantsCopy;
        if (wantsCopy.IsSuccess)
            Clipboard.Text = address;
        then?.Invoke();
    }
}

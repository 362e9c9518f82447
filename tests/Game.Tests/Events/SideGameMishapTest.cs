namespace Zemvora2.Tests;

/// <summary>Lets every mishap befall a press that pays or gives something in a side game.</summary>
public abstract class SideGameMishapTest : GameTest
{
    public enum Mishap
    {
        LostAnswer,
        Refusal,
        DoublePress,
        Escape,
        EndOfEvent,
        Restart,
    }

    /// <param name="Approach">Leads from the game's main popup to the button that sends the call.</param>
    /// <param name="Change">What the deed does to the <see cref="Books"/>.</param>
    /// <param name="OutlastsPlay">It may still be done in the reward time.</param>
    protected sealed record Deed(string Call, Func<Button> Approach, long[] Change, bool OutlastsPlay = false);

    const int EscapeFrames = 400;

    /// <summary>The goods and counts that matter, as the game knows them.</summary>
    protected abstract long[] Books { get; }

    /// <summary>Asks the server for the game's records.</summary>
    protected abstract void Fetch(Callback done);

    /// <summary>The popups that are open show what the server has.</summary>
    protected virtual void CheckScreen() { }

    /// <summary>The button by which a popup that ignores Escape is left.</summary>
    protected virtual Button? WayOut(KzmPopupManager.KzmPopup popup) => null;

    protected virtual long[] ChangeSince(long[] before) => [.. Books.Zip(before, static (now, then) => now - then)];

    protected void Suffer(Mishap mishap, Deed deed)
    {
        var before = Books;
        var button = deed.Approach();
        Until(() => !button.IsLocked);

        PressWith(mishap, button, deed);
        Settle();
        if (mishap == Mishap.LostAnswer && Books.SequenceEqual(before))
        {
            Press(button.IsAlive ? button : deed.Approach());
            Settle();
        }

        CheckScreen();
        var expected = mishap is Mishap.Refusal or Mishap.EndOfEvent ? new long[before.Length] : deed.Change;
        Assert.Equal(expected, ChangeSince(before));
        Assert.True(Ask(Fetch) && Ask(static done => Server.Instance.userAttr(done)));
        Assert.Equal(expected, ChangeSince(before));
        LeaveAsAPlayer();
    }

    void PressWith(Mishap mishap, Button button, Deed deed)
    {
        var tooLate = (deed.OutlastsPlay ? Event!.End : Event!.RewardAt) + TimeSpan.FromMinutes(1);
        switch (mishap)
        {
            case Mishap.LostAnswer:
                Network.LoseAnswerOnce(deed.Call);
                button.Click();
                break;
            case Mishap.Refusal:
                Network.IsAway = call =>
                {
                    if (call == deed.Call && Now < tooLate)
                        Now = tooLate; // the event ends while the call is on its way
                    return false;
                };
                button.Click();
                Until(() => Now >= tooLate);
                break;
            case Mishap.DoublePress:
                button.Click();
                button.Click();
                App.Step();
                button.Click();
                break;
            case Mishap.Escape:
                button.Click();
                for (var frame = 0; frame < EscapeFrames && !IsAtRest; frame++)
                {
                    Input.Press(Key.Escape);
                    App.Step();
                }
                break;
            case Mishap.EndOfEvent:
                Now = tooLate;
                Pass(2);
                button.Click();
                break;
            case Mishap.Restart:
                var asked = Network.Asked.Count;
                Network.LoseAnswerOnce(deed.Call);
                button.Click();
                Until(() => Network.Asked.Skip(asked).Contains(deed.Call));
                Pass(0.5);
                Restart();
                break;
        }
    }

    /// <summary>Presses a button that asks first, and gives the question's "yes".</summary>
    protected static Button Confirm(Button button)
    {
        Press(button);
        return Opened<SimplePopup>().BTN_right;
    }

    /// <summary>Lets the shows run out, and says yes to what is asked meanwhile.</summary>
    static void Settle()
    {
        for (var quiet = 0; quiet < 8; quiet++)
        {
            Pass(1);
            if (TopPopup is not SimplePopup { TakesInput: true })
                continue;
            AnswerAlert();
            quiet = 0;
        }
    }

    void LeaveAsAPlayer() =>
        Until(() =>
        {
            if (TopPopup is not { TakesInput: true } popup || SimpleLoading.IsActive())
                return IsAtRest;
            if (popup is SimplePopup)
                AnswerAlert(yes: false);
            else if (WayOut(popup) is { } button)
                button.Click();
            else
                Input.Press(Key.Escape);
            return false;
        });
}

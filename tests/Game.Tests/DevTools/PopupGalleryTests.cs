/*
 * Opens the game's popups from the developers' gallery and checks that they appear, log no error
 * and show no raw markup. Popups on the stack are shown by type and closed without animation, and
 * their failures are gathered into one message. Those outside the stack are shown by their own
 * delegates and closed with the back key.
 */
namespace Zemvora2.Tests;

public sealed class PopupGalleryTests : ToolTest
{
    public PopupGalleryTests() => HoldsAllEvents = true;

    /// <summary>
    /// Looks through the roots of every scene, since a popup need not be the one on top.
    /// </summary>
    static IEnumerable<KzmPopup> Shown => SceneManager.AllRoots().SelectMany(Autopilot.Shown<KzmPopup>);

    [Fact]
    public void Every_popup_of_the_game_opens()
    {
        var gallery = Open<PopupGallery>(PopupGallery.Scene);
        gallery.INP_filter.Activate();
        Input.Type("runningdet");
        Pass(0.1);
        gallery.INP_filter.EndEdit();
        // Single proves that the typed filter leaves one name only.
        Press(Autopilot.Shown<Button>(gallery._names.Object).Single());
        Opened<PopupRunningDetail>();
        Input.Press(Key.Escape);
        Until(static () => TopPopup is null);

        // The query runs one popup at a time, and OfType drops the nulls of those that passed, so
        // one run reports every failure.
        var failures = PopupGallery.Popups.Values.Select(FailureOf).OfType<string>().ToList();

        Assert.True(
            failures.Count == 0,
            $"One that lacks data needs a [GallerySample]:\n{string.Join('\n', failures)}"
        );
    }

    [Fact]
    public void The_popups_outside_the_stacks_open_and_close_with_the_back_key()
    {
        Corvialta.KzmBuildSettings.Use(JsonNode.Parse("""{"devVersion": "1.0.0"}""")); // promotions are for some versions
        Open<PopupGallery>(PopupGallery.Scene);
        foreach (var show in FreePopups.ByName.Values)
        {
            show();
            Until(static () => FreePopups.IsAnyShown);
            // The condition itself presses the key and waits a second, so it's repeated for a
            // popup that a single press doesn't close.
            Until(static () =>
            {
                Input.Press(Key.Escape);
                Pass(1);
                return !FreePopups.IsAnyShown;
            });
        }
    }

    static string? FailureOf(Type popup)
    {
        // The count before opening marks where this popup's own errors begin, as the list goes on
        // growing through the test.
        var errors = Errors.Count;
        PopupGallery.Show(popup);
        var hasOpened = App.RunUntil(
            () => Shown.Any(shown => shown.TakesInput && shown.GetType() == popup),
            seconds: 3
        );
        // Labels must be read before the popup is closed below.
        var tagged = Shown.SelectMany(static shown => Autopilot.Shown<Label>(shown.Object)).FirstOrDefault(ShowsTags);
        App.RunUntil(
            static () =>
            {
                // Closing is repeated until the stack is empty, so that nothing is left over for
                // the next popup. Errors logged while closing count too, as they are checked
                // afterwards.
                TopPopup?.Close(isCallbackEnabled: false, isAnimationEnabled: false);
                return TopPopup is null;
            },
            seconds: 3
        );
        if (Errors.Count > errors)
            return $"{popup.Name}: {Errors[errors].Split('\n')[0]}";
        if (tagged is not null)
            return $"{popup.Name} shows the tags in {tagged.Text}";
        return hasOpened ? null : $"{popup.Name} does not open";
    }

    /// <summary>
    /// A label that is plain or elides is taken to print markup as it stands, so a closing tag in
    /// its text would be seen by the player.
    /// </summary>
    static bool ShowsTags(Label label) => (label.IsPlain || label.Elides) && label.Text.Contains("</");
}

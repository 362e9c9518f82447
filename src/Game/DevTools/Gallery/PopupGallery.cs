/*
 * Lists popups by name and opens the one that is chosen. Co_Open prepares the ground first: it
 * logs a player in, enters the map, closes popups until the map is at rest, and sends a clear of
 * the first stage before laying the list over it. A choice then runs Co_Show, which prefers an
 * entry of FreePopups and otherwise leaves it to Show, where a sample method goes before the popup
 * manager.
 */
using System.Reflection;
using Zemvora2.FakeGame;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>Opens any popup of the game, for a player who stands on the map. See <see cref="GallerySampleAttribute"/>.</summary>
public sealed partial class PopupGallery : KzmUI
{
    public const string Scene = nameof(PopupGallery);

    /// <summary>Every popup class that has a layout, by name.</summary>
    public static IReadOnlyDictionary<string, Type> Popups { get; } =
        typeof(PopupGallery)
            .Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(KzmPopup)) && Layout.Exists(type))
            .ToDictionary(static type => type.Name);

    public static void Open() => StepRunner.Start(Co_Open());

    /// <summary>With its sample, if it declares one.</summary>
    public static void Show(Type popup)
    {
        // At most one method of a popup may carry the attribute, since SingleOrDefault throws on
        // two. It must take no parameters and return nothing to fit the Action below.
        var sample = popup
            .GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            .SingleOrDefault(static method => method.IsDefined(typeof(GallerySampleAttribute)));
        if (sample is null)
            PopupManager.Instance.Show(popup, BareTemplates.IsBare(popup) ? BareTemplates.Fill : null);
        else
            sample.CreateDelegate<Action>()();
    }

    /// <summary>Takes a player of the platform through the title to the map, and lays the list over it.</summary>
    public static IEnumerator Co_Open()
    {
        yield return GuestStart.Co_Open(nameof(ESceneType.TitleScene), Sns.Platform.YELKO);
        // The guest start also returns when an alert stopped it, so this is asked again before the
        // title's button is clicked.
        if (!Autopilot.AreWorldsOffered)
            yield break;
        Autopilot.SkipGuide();
        Autopilot.Title!.BTN_btnIsland.Click();
        while (!Autopilot.IsMapAtRest)
        {
            Autopilot.TopPopup?.Close(isAnimationEnabled: false);
            yield return null;
        }
        var first = StageManager.Instance.GetSeason(EWorldType.ISLAND).GetStage(1)!;
        // The clear counts as the first only while the stage has no stars, so a player who comes
        // back sends a repeated one.
        yield return new FakeClear(first, GallerySamples.Clear, isFirstClear: first.StarCount == 0).Send();
        Layout.Create<PopupGallery>().Get<Canvas>()!.Camera = Camera.Main;
    }

    protected override void OnCreate()
    {
        INP_filter.Changed += List;
        _names.Chosen += name => Run(Co_Show(name));
        List("");
    }

    protected override void OnFrame()
    {
        if (Keyboard.WentDown(Key.Escape) && Autopilot.TopPopup is { TakesInput: true } popup)
            popup.Close();
    }

    void List(string part)
    {
        var names = Popups.Keys.Concat(FreePopups.ByName.Keys);
        _names.Show([.. names.Where(name => name.Contains(part, StringComparison.OrdinalIgnoreCase)).Order()]);
    }

    IEnumerator Co_Show(string name)
    {
        // Written before the popup is opened: if none appears, the wait below doesn't end and this
        // message stays. Otherwise the plain name replaces it.
        TXT_result.Text = $"{name} found nothing to show. It needs a [GallerySample].";
        if (FreePopups.ByName.TryGetValue(name, out var showFree))
            showFree();
        else
            Show(Popups[name]);
        yield return Wait.For(() => Autopilot.TopPopup is { TakesInput: true } || FreePopups.IsAnyShown);
        TXT_result.Text = name;
    }
}

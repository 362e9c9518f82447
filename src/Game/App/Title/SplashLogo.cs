namespace Zemvora2;

/// <summary>The logos that greet whoever starts the game, one after another.</summary>
public sealed partial class SplashLogo : KzmUI, IBackKeyListener
{
    public sealed record SplashData(string splash, Color backgroundColor, float displaySec);

    const double FadeSeconds = 0.2;

    static readonly SplashData[] _splashDataArr =
    [
        new("splash_wheel", Color.White, 1.1f),
        new("splash_friends", Color.Parse("#D8F6F2"), 1.1f),
    ];

    bool IBackKeyListener.IsAbovePopups => true;

    /// <summary>The key does nothing: it would speak to what lies unseen beneath.</summary>
    public bool OnBackButton() => true;

    public IEnumerator Play()
    {
        Object.SetActive(true);
        foreach (var logo in _splashDataArr)
        {
            _display.Sprite = Assets.Sprite(logo.splash);
            _display.SetNativeSize();
            _background.Color = logo.backgroundColor;
            yield return Wait.RealSeconds(logo.displaySec);
        }
        _display.FadeTo(0, FadeSeconds);
        yield return _background.FadeTo(0, FadeSeconds);
        Object.SetActive(false);
    }
}

namespace Zemvora2;

/// <summary>The logos that greet whoever starts the game, one after another.</summary>
public sealed partial class SplashLogo : KzmUI
{
    const double FadeSeconds = 0.2;

    static readonly (string Picture, string Background, double Seconds)[] _logos =
    [
        ("splash_wheel", "#FFFFFF", 1.1),
        ("splash_friends", "#D8F6F2", 1.1),
    ];

    /// <summary>What comes next is made below the last logo, which then fades.</summary>
    public void Play(Action next) => Run(Co_Play(next));

    IEnumerator Co_Play(Action next)
    {
        foreach (var (picture, background, seconds) in _logos)
        {
            IMG_display.Sprite = Assets.Sprite(picture);
            IMG_display.SetNativeSize();
            IMG_background.Color = Color.Parse(background);
            yield return Wait.RealSeconds(seconds);
        }
        next();
        IMG_display.FadeTo(0, FadeSeconds);
        yield return IMG_background.FadeTo(0, FadeSeconds);
        Object.Destroy();
    }
}

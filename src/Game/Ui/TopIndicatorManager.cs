using KZMFramework;

namespace Zemvora2;

/// <summary>The toast: a line in a bar that slides down from the top edge, stays a while and slides back.</summary>
public sealed partial class TopIndicatorManager : KzmUI
{
    const float SpaceWidth = 72,
        DropPosY = 96,
        DropSeconds = 0.25f,
        Duration = 2;

    static TopIndicatorManager? _instance;
    TweenSequence? _dropSeq;

    /// <summary>Over a result it goes on past the stars, which nothing covers.</summary>
    static float HeightOfStars =>
        PopupManager.Instance.topPopup is PopupStageClear or PopupIndicator
            ? PopupManager.Instance.GetPopup<PopupStageClear>()?.HeightOfStars ?? 0
            : 0;

    public static TopIndicatorManager Instance
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            _instance = Layout.Create<TopIndicatorManager>();
            SceneManager.Keep(_instance.Object);
            return _instance;
        }
    }

    public void SetMessage(string? message)
    {
        TXT_txtContent.Text = message ?? "";
        RT_bg.Width = TXT_txtContent.PreferredSize.X + SpaceWidth;
    }

    /// <summary>A message replaces the one before at once. A residence below 0 is the usual one.</summary>
    public void Show(string? message, float residence = -1, float delay = 0)
    {
        SetMessage(message);
        Hide();
        _dropSeq = Tween.Sequence(Object);
        _dropSeq
            .Interval(delay)
            .Append(Slide(-DropPosY - HeightOfStars).Ease(Eases.OutSine))
            .Interval(residence < 0 ? Duration : residence)
            .Append(Slide(0).Ease(Eases.InSine));
    }

    public void Hide()
    {
        _dropSeq?.Kill();
        RT_bg.SetAnchoredPosY(0);
    }

    Tween Slide(float y) => Tween.Value(Object, () => RT_bg.Anchored.Y, RT_bg.SetAnchoredPosY, y, DropSeconds);
}

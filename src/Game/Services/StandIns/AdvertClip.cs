/*
 * Plays a short clip where an advert would be and tells the caller how it ended. Play creates the
 * clip and hands it the callback; OnFrame then counts frame time while Time.Scale is 0. Running
 * out, the back button and the clip's own buttons all lead to Finish, which destroys the clip and
 * calls back once.
 */
using KzmGameService;

namespace Zemvora2.StandIns;

/// <summary>A few seconds of the game's own toys, over everything. As behind an advert on a phone, play stands still meanwhile.</summary>
public sealed partial class AdvertClip : KzmUI, IBackKeyListener
{
    public enum End
    {
        Watched,
        ClosedEarly,
        Failed,
    }

    public const float Seconds = 6;

    /// <summary>The last picture stays that long, with a word of thanks.</summary>
    const float ThanksSeconds = 0.8f;
    const int Slogans = 3;

    Action<End>? _ended;
    bool _isRewarded;
    float _played;
    float _timeScaleBefore;
    int _slogan;

    public bool IsAbovePopups => true;

    public static void Play(bool isRewarded, Action<End> ended)
    {
        var clip = Layout.Create<AdvertClip>();
        SceneManager.Keep(clip.Object);
        clip._isRewarded = isRewarded;
        clip._ended = ended;
        clip.Refresh();
    }

    protected override void OnCreate()
    {
        BTN_fail.SetActive(KzmBuildSettings.Deploy < EDeploy.STAGE);
        OBJ_film.Add(new Mask());
        // With Time.Scale at 0 the film would stand still if it didn't run in real time.
        _film.IsRealTime = true;
        _timeScaleBefore = Time.Scale;
        Time.Scale = 0;
    }

    protected override void OnDestroy()
    {
        // A clip that came above another found the time standing already.
        if (_timeScaleBefore > 0)
            Time.Scale = _timeScaleBefore;
    }

    protected override void OnFrame()
    {
        _played += Time.FrameSeconds;
        Refresh();
        if (_played >= Seconds + ThanksSeconds)
            Finish(End.Watched);
    }

    void Refresh()
    {
        GAU_time.Value = Math.Min(1, _played / Seconds);
        var left = (int)Math.Ceiling(Seconds - _played);
        TXT_left.Text =
            left <= 0
                ? "ADS_CLIP_THANKS".Locale()
                : (_isRewarded ? "ADS_CLIP_REWARD_IN" : "ADS_CLIP_ENDS_IN").Locale(left);

        // Each slogan gets two of the six seconds: 1.9 gives slogan 1, 2.0 gives 2 and 4.0 gives
        // 3. Min holds it at 3 during the thanks, where the sum would give 4. As _slogan starts at
        // 0, the first call sets a text.
        var slogan = Math.Min(Slogans, 1 + (int)(_played / Seconds * Slogans));
        if (slogan == _slogan)
            return;
        _slogan = slogan;
        TXT_slogan.Text = $"ADS_CLIP_SLOGAN_{slogan}".Locale();
        TXT_slogan.Object.SetScale(0);
        TXT_slogan.Object.ScaleTo(1, 0.4).Ease(Eases.OutBack).RealTime();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_fail)
            Finish(End.Failed);
        else
            OnBackButton();
    }

    public bool OnBackButton()
    {
        // Closing during the thanks, from 6 seconds on, still counts as watched.
        Finish(_played >= Seconds ? End.Watched : End.ClosedEarly);
        return true;
    }

    void Finish(End end)
    {
        // The field is emptied first, so a second Finish calls nobody.
        var ended = _ended;
        _ended = null;
        Object.Destroy();
        ended?.Invoke(end);
    }
}

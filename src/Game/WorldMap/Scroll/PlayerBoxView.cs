using System.Globalization;
using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The player's marker on the map. While a ruby mine is worked in its world, it shows how far that is.</summary>
public sealed partial class PlayerBoxView : KzmUI
{
    /// <summary>Where the word hangs: over the marker, or at one of its sides.</summary>
    static readonly Vector2[] _wordPlaces = [new(0, 2), new(68, -50), new(-68, -50), new(68, -66), new(-68, -66)];

    /// <summary>The higher the marker, the smaller its shadow; so high there would be none.</summary>
    const float ShadowlessHeight = 115;

    bool _hasStarted;

    /// <summary>A directing has stopped the bubble, and only its end starts it again.</summary>
    bool _isGlitterStopped;

    public EWorldType WorldType { get; set; }

    /// <summary>Where the marker stands.</summary>
    public Stage? Stage { get; set; }

    Profile_Default Profile => CLS_Profile_Default;

    /// <summary>Where the player changes their word: on it, or on the sign that there is none.</summary>
    public Button WordButton =>
        Me.Instance.MyWord.IsNullOrEmpty() ? Profile.BTN_ChangeMyMsg_1 : Profile.BTN_ChangeMyMsg_2;

    protected override void OnStart()
    {
        // Picture and badge hop along.
        var marker = Profile.SDB_marker.Armature.Slot("marker")!.Object;
        Attach(Profile.UMG_Thumbnail.Object, new(0, 56));
        Attach(Profile.AIMG_badge.Object, new(27, 34));
        Profile.SDB_marker.OnAnimationComplete += _ => Profile.SDB_marker.PlayAnimation("idle");

        _hasStarted = true;
        Init();

        void Attach(SceneObject item, Vector2 place)
        {
            item.SetParent(marker, keepWorld: false);
            item.Position2 = place;
        }
    }

    /// <summary>While the word is away, a press goes to what lies below.</summary>
    protected override void OnFrame() => Profile.BTN_ChangeMyMsg_2.SetActive(Profile._word.IsShown);

    /// <summary>Shows what the events and the player's word are now.</summary>
    public void Init()
    {
        // The figure of the default profile must have started before anything can hang on it.
        var showsEvent = _hasStarted && TryInitGameEvent_RUBY_MINE();
        CLS_Profile_GameEvent.OBJ_self.SetActive(showsEvent);
        Profile.OBJ_self.SetActive(!showsEvent);
        if (showsEvent)
            return;
        Profile.UMG_Thumbnail.SetImage(Me.Instance.ProfileImageUrl);
        ShowBadge(Profile.AIMG_badge, Me.Instance.StarLevel);
        Profile.IMG_without_myMsg.SetActive(Me.Instance.MyWord.IsNullOrEmpty());
        RefreshMpsPos();
    }

    bool TryInitGameEvent_RUBY_MINE()
    {
        if (
            GameEventMachine_RUBY_MINE.RunningOffer is not { } offer
            || Season.SeasonToWorldType(offer.SeasonId) != WorldType
        )
            return false;
        CLS_Profile_GameEvent.TXT_RUBY_MINE_Step.Text = $"{offer.CurrentRewardStep}/{offer.MaxRewardStep}";
        return true;
    }

    /// <summary>The word stands where it covers nothing. Where all of it finds no such place, it ends in dots.</summary>
    public void RefreshMpsPos()
    {
        var word = Profile._word;
        var letters = new StringInfo(Me.Instance.MyWord ?? "");
        var shown = letters.LengthInTextElements;
        word.SetWord(letters.String);
        while (shown > 0 && !Array.Exists(_wordPlaces, FitsAt))
        {
            shown--;
            word.SetWord(shown > 0 ? letters.SubstringByTextElements(0, shown).TrimEnd() + "..." : null);
        }
        if (!_isGlitterStopped)
            word.StartGlitter();

        var button = Profile.BTN_ChangeMyMsg_2.Object.Rect!;
        (button.Anchored, button.Width) = (word.Object.Rect!.Anchored + new Vector2(word.Shift, 0), word.ShownWidth);
    }

    bool FitsAt(Vector2 place)
    {
        if (Stage is null)
            return false;
        var map = GetInParents<WorldMapScrollView>()!; // the other world's map may be there already
        var word = Profile._word;
        word.Object.Rect!.Anchored = place;
        word.PointAtSpeaker(-Math.Sign(place.X));
        var tail = map.OnMap(word.Object.Rect.InWorld);
        var (left, right) = map.RoomForOwnWord(Stage, tail);
        return word.StayWithin(left - tail.Min.X, right - tail.Min.X);
    }

    public void StopGlitter()
    {
        _isGlitterStopped = true;
        Profile._word.StopGlitter();
    }

    public void StartGlitter()
    {
        _isGlitterStopped = false;
        Profile._word.StartGlitter();
    }

    public static void ShowBadge(AtlasImage badge, int starLevel) =>
        badge.SetSprite($"1025_starLevelIcon_{starLevel:D4}", "1025_starLevelIcon_0001", maintainSize: true);

    /// <summary>The sign says that there is no word yet.</summary>
    public void HangSign(WorldMapStageView.Side side) => Hang(Profile.BTN_ChangeMyMsg_1, side);

    public void HangBadge(WorldMapStageView.Side side) => Hang(Profile.AIMG_badge, side);

    static void Hang(Behaviour item, WorldMapStageView.Side side)
    {
        var place = item.Object.Rect!;
        place.Anchored = new(MathF.Abs(place.Anchored.X) * (int)side, place.Anchored.Y);
    }

    /// <summary>However high the marker leaps, its shadow stays on the ground.</summary>
    public void StandOn(Vector2 ground, float height = 0)
    {
        Object.Rect!.Anchored = ground + new Vector2(0, height);
        IMG_shadow.Object.Rect!.Anchored = new(0, -height);
        IMG_shadow.Object.SetScale(1 - height / ShadowlessHeight);
    }

    /// <summary>The marker has arrived on the next stage.</summary>
    public void Land()
    {
        if (Profile.OBJ_self.ActiveSelf)
            Profile.SDB_marker.PlayAnimation("land", forced: true);
    }

    public override void OnButtonEvent(Button button) =>
        PopupManager.Instance.Show<PopupUserProfile>(popup => popup.SetInfo("", WorldType));
}

using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The player's marker on the map.</summary>
public sealed partial class PlayerBoxView : KzmUI
{
    /// <summary>From a stage's middle to the tip of the marker on it.</summary>
    const float Lift = 32;

    protected override void OnStart()
    {
        // Picture and badge hop along.
        var marker = SDB_marker.Armature.Slot("marker")!.Object;
        Attach(UMG_Thumbnail.Object, new(0, 56));
        Attach(AIMG_badge.Object, new(27, 34));
        SDB_marker.OnAnimationComplete += _ => SDB_marker.PlayAnimation("idle");
        Refresh();
        Me.Instance.OnChangedMyWord += Refresh;

        void Attach(SceneObject item, Vector2 place)
        {
            item.SetParent(marker, keepWorld: false);
            item.Position2 = place;
        }
    }

    protected override void OnDestroy() => Me.Instance.OnChangedMyWord -= Refresh;

    void Refresh()
    {
        UMG_Thumbnail.SetImage(Me.Instance.ProfileImageUrl);
        ShowBadge(AIMG_badge, Me.Instance.StarLevel);
        _word.Show(Me.Instance.MyWord, Object.Rect!.Anchored.X);
    }

    public static void ShowBadge(AtlasImage badge, int starLevel) =>
        badge.SetSprite(
            string.Create(System.Globalization.CultureInfo.InvariantCulture, $"1025_starLevelIcon_{starLevel:D4}"),
            "1025_starLevelIcon_0001",
            maintainSize: true
        );

    public void StandOn(Vector2 stage) => Object.Rect!.Anchored = stage + new Vector2(0, Lift);

    /// <summary>It has arrived, and the stars of the stage before may have made a new badge.</summary>
    public void Land()
    {
        SDB_marker.PlayAnimation("land", forced: true);
        Refresh();
    }

    public override void OnButtonEvent(Button button) => SDB_marker.PlayAnimation("land", forced: true);
}

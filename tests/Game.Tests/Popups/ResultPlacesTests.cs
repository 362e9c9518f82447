/*
 * Measures where notices, toasts and floating numbers end up. The first test brings a stage result
 * with events, a bakery notice and a toast up together, turns their rectangles into Area values in
 * world space, and compares them with the result's buttons and a box round the stars. The second
 * hands NumberPlaces a narrowed camera and checks where Settle moves each number.
 */
using Zemvora2.Popup.BlivBlivFestival;

namespace Zemvora2.Tests;

/// <summary>What appears over a stage or its result leaves free what the player looks at.</summary>
public sealed class ResultPlacesTests : GameTest
{
    record struct Area(Vector2 Min, Vector2 Max)
    {
        public static Area Of(SceneObject item) => new(item.ToWorld(item.Rect!.Min), item.ToWorld(item.Rect.Max));

        /// <summary>
        /// The comparisons are strict, so areas that only share an edge do not meet: for spans 0 to
        /// 10 and 10 to 20, 10 &lt; 10 is false.
        /// </summary>
        public readonly bool Meets(Area other) =>
            Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;
    }

    /// <summary>
    /// Reach to each side of the centre, so the box round the stars is 400 by 160.
    /// </summary>
    static readonly Vector2 _starsReach = new(200, 80);

    public ResultPlacesTests() => HoldsAllEvents = true;

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void Notices_and_toasts_cover_neither_the_stars_nor_a_button_of_the_tallest_result(EWorldType world)
    {
        EGameEventId[] events = [EGameEventId.BAKERY, EGameEventId.BLIVBLIV_FESTIVAL, EGameEventId.CANDY_FACTORY];
        StartOnMap(stage: 12, world, events: events);

        Clear(12, world: world);
        Until(static () => SceneManager.FindFirst<PopupBakeryEventClearStageReward>() is { isOpend: true });
        var toast = TopIndicatorManager.Instance;
        toast.Show("-");
        Pass(0.5);

        var result = SceneManager.FindFirst<PopupStageClear>()!;
        // These two checks prove that the result carries its event parts. Without them the test
        // could pass on a shorter result.
        Assert.NotNull(result.GetInChildren<GameEventStageClearEffect_BLIVBLIV_FESTIVAL>());
        Assert.NotEmpty(Autopilot.Shown<PopupStageResult_GameEventItem>(result.Object));
        var notice = Area.Of(
            SceneManager.FindFirst<PopupBakeryEventClearStageReward>()!.GetInChildren<Animator>()!.Object
        );
        var stars = result.SDB_StarFx.Object.WorldPosition2;
        var starArea = new Area(stars - _starsReach, stars + _starsReach);
        Assert.False(notice.Meets(starArea));
        Assert.False(Area.Of(toast.IMG_bg.Object).Meets(starArea));
        Assert.Equal(
            [],
            Autopilot
                .Shown<Button>(result.Object)
                .Where(button => notice.Meets(Area.Of(button.Object)))
                .Select(button => button.Object.Name)
        );

        // The toast is measured again once the result itself is on top, against the star box
        // worked out before.
        SkipTo<PopupStageClear>();
        toast.Show("-");
        Pass(0.5);
        Assert.False(Area.Of(toast.IMG_bg.Object).Meets(starArea));
    }

    [Fact]
    public void Numbers_over_the_board_stand_inside_the_window_and_beside_each_other()
    {
        const float Left = 40;
        var size = new Vector2(100, 40);
        var camera = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add<Camera>();
        // Narrows the view by Left on either side, 80 in all.
        camera.HalfHeight *= 1 - 2 * Left / Camera.Frame.X;
        var places = new NumberPlaces { Camera = camera };

        SceneObject number = null!;
        Vector2 Settle(float x)
        {
            number = new("Number") { Position2 = new(x, 500) };
            places.Settle(number, size);
            return number.Position2;
        }

        // A number is 100 wide, so its centre must stay 50 inside the window: 60 moves to 90. The
        // next, at 70, would also land on 90, which is taken, and so goes one height of 40
        // further, to 540.
        Assert.Equal(new(Left + 50, 500), Settle(60));
        Assert.Equal(new(Left + 50, 540), Settle(70));
        Assert.Equal(new(300, 500), Settle(300));
        number.SetActive(false); // its place is free again
        Assert.Equal(new(310, 500), Settle(310));
        Assert.Equal(new(Camera.Frame.X - Left - 50, 500), Settle(620));
    }
}

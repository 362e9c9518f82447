/*
 * Tries three small behaviours on a bare scene object: a label whose number rolls, an image that
 * steps through a set of sprites, and a singleton. Each case gets its own _item, and time moves
 * only when a test lets the app run.
 */
namespace Zemvora2.Tests;

public sealed class WidgetTests : GameTest
{
    sealed class Service : SingletonBehaviour<Service>;

    readonly SceneObject _item = new("widget");

    public WidgetTests() => _item.AddRect();

    /// <summary>
    /// The second roll starts 0.1 seconds into the first, which must not write its 77 any more. The
    /// cases count up and down.
    /// </summary>
    [Theory]
    [InlineData(3, 5)]
    [InlineData(200, 100)]
    public void A_rolling_number_ends_on_the_last_target(int before, int after)
    {
        var label = _item.Add(new Label());
        var number = _item.Add(new RollingText());
        number.Roll(0, 77);
        Pass(0.1);
        number.Roll(before, after);
        Pass(0.6);
        Assert.Equal($"{after}", label.Text);
    }

    /// <summary>
    /// A picture chosen while the object is inactive must show once it wakes. Number 9 is outside
    /// the four pictures and leaves "b" in place. Played once, each picture stays 9 frames, so the
    /// object hides itself after 36.
    /// </summary>
    [Fact]
    public void Pictures_of_a_set_are_shown_by_number_or_label_or_in_turn()
    {
        _item.SetActive(false);
        var frames = _item.Add(
            new AbcSprites
            {
                frameRate = 7,
                abcSprites =
                [
                    .. "abcd".Select(
                        static (label, number) => new Sprite { Name = $"set::{label}_000{number}", Size = new(10) }
                    ),
                ],
            }
        );
        frames.GotoAndStop(2);
        _item.SetActive(true);
        Assert.Equal("set::c_0002", frames.CurrentImage.Sprite!.Name);
        frames.GotoAndStop("b");
        frames.GotoAndStop(9);
        Assert.Equal("set::b_0001", frames.CurrentImage.Sprite!.Name);
        var start = Time.Frame;
        frames.GotoAndPlay(isLoop: false, isHide: true);
        App.RunUntil(() => !_item.IsActive, 2);
        Assert.Equal(4 * 9, Time.Frame - start);
    }

    /// <summary>
    /// The second Service gives way to the first, and destroying it changes nothing. Once the kept
    /// one is destroyed, Instance stays null instead of making another.
    /// </summary>
    [Fact]
    public void A_service_outlives_its_double_and_ends_for_good()
    {
        var kept = Service.Instance;
        _item.Add(new Service());
        _item.Destroy();
        Pass(0.05);
        Assert.Same(kept, Service.Instance);
        kept.Object.Destroy();
        Pass(0.05);
        Assert.Null(Service.Instance);
    }
}

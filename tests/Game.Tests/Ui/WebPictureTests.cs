/*
 * Checks how pictures from the web reach the screen: the UI and world widgets, the cache on disk,
 * masks and the packing of an atlas. The constructor starts a fresh UrlImageLoader and puts a
 * handler into Web.InMemory that answers instead of the network, steered by _isAway and counted in
 * _asked. Tests of the UI widget build it with Widget() and mostly wait for its picture in
 * Shown(). Calling StartLoader() once more within a test plays the next run, because the cache
 * folder stays as it was.
 */
using System.Net;
using KZMFramework;

namespace Zemvora2.Tests;

public sealed class WebPictureTests : GameTest
{
    static readonly byte[] _picture = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=="
    );
    /// <summary>
    /// Static because xUnit builds a new instance for each case: every case gets an address of its
    /// own, so nothing remembered about an earlier one can answer for it.
    /// </summary>
    static int _number;

    readonly string _url = $"http://pictures.test/{_number++}/face.png";
    /// <summary>
    /// Counts requests to pictures.test that got an answer, be it a picture or a 404. While _isAway
    /// is set the handler throws before it counts.
    /// </summary>
    int _asked;

    bool _isAway;

    public WebPictureTests()
    {
        StartLoader();
        Web.InMemory = (request, _) =>
        {
            if (_isAway)
                throw new HttpRequestException("no network");
            if (request.RequestUri!.Host == "pictures.test")
                _asked++;
            return Task.FromResult(
                request.RequestUri!.AbsolutePath.EndsWith(".png")
                    ? new HttpResponseMessage { Content = new ByteArrayContent(_picture) }
                    : new HttpResponseMessage(HttpStatusCode.NotFound)
            );
        };
    }

    /// <summary>A new loader over the same folder, with no room in memory and room for two pictures on disk.</summary>
    static void StartLoader()
    {
        Zemvora2.SingletonController.Remove<UrlImageLoader>();
        UrlImageLoader.Instance.Init(null, TimeSpan.FromDays(7).TotalMilliseconds, 6_000_000, 0, 2, 10);
    }

    /// <summary>
    /// An alpha of 1 means that loading has ended, not that it went well: the image is hidden while
    /// it waits, and the placeholder comes back at full alpha after a failure. Callers must look at
    /// the sprite itself.
    /// </summary>
    static Sprite Shown(UrlImageUI widget, string url)
    {
        widget.SetImage(url);
        Assert.True(App.RunUntil(() => widget.Get<Image>()!.Alpha == 1, 5));
        return widget.Get<Image>()!.Sprite!;
    }

    /// <summary>
    /// The first widget asks and at once gives up with an empty address, while the second asks for
    /// the same picture. Giving up must not dispose the texture that the second one shows.
    /// </summary>
    [Fact]
    public void One_who_no_longer_wants_a_picture_does_not_take_it_from_the_next()
    {
        var (one, other) = (Widget(), Widget());
        one.SetImage(_url);
        one.SetImage("");
        Assert.False(((PixelTexture)Shown(other, _url).Page!).IsDisposed);
    }

    [Fact]
    public void A_picture_in_the_world_replaces_its_placeholder_until_it_is_cleared()
    {
        var placeholder = Assets.Sprite("placeholder");
        var view = new SceneObject("picture").Add(new SpriteView { Sprite = placeholder });
        var widget = view.Object.Add<UrlImageSprite>();
        widget.SetImage(_url);
        Until(() => view.Sprite!.Page is PixelTexture);
        widget.ClearTexture();
        Assert.Same(placeholder, view.Sprite);
    }

    /// <summary>
    /// Unlike an address that answered with a failure, one that failed for want of a network must
    /// be asked again at the next wish.
    /// </summary>
    [Fact]
    public void A_picture_comes_when_the_network_is_back()
    {
        _isAway = true;
        Assert.Equal("placeholder", Shown(Widget(), _url).Name);
        _isAway = false;
        Assert.Equal(_url, Shown(Widget(), _url).Name);
    }

    /// <summary>
    /// An intact index lets the second loader read the file, so one download serves both runs. Cut
    /// to 20 bytes, the index is of no use and the picture is fetched a second time, without an
    /// error for the player.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void The_next_run_finds_a_picture_on_disk_unless_the_index_is_damaged(bool isDamaged, int downloads)
    {
        Shown(Widget(), _url);
        var index = $"{Device.CacheFolder}/{"URL_ASSET_DATAS".MD5()}";
        if (isDamaged)
            File.WriteAllBytes(index, File.ReadAllBytes(index)[..20]);
        StartLoader();
        Assert.Equal(_url, Shown(Widget(), _url).Name);
        Assert.Equal(downloads, _asked);
    }

    /// <summary>
    /// The query makes three addresses out of one, and the handler still sends a picture because
    /// AbsolutePath leaves the query out. Room is for two, so the new loader must delete one of
    /// three files. The index has no .bytes ending and is not counted.
    /// </summary>
    [Fact]
    public void Pictures_beyond_the_room_on_disk_go_at_the_next_start()
    {
        for (var i = 0; i < 3; i++)
            Shown(Widget(), $"{_url}?{i}");
        StartLoader();
        Assert.Equal(2, Directory.GetFiles(Device.CacheFolder, "*.bytes").Length);
    }

    /// <summary>
    /// The result takes the mask's width of 128. Near the corner, at (4, 4), the mask leaves
    /// nothing, so alpha is 0; in the middle, at (64, 64), the colour of the picture remains.
    /// </summary>
    [Fact]
    public void A_mask_gives_a_picture_its_size_and_shape()
    {
        Assets.Open(AssetBundleManager.LocalPopupPath);
        var widget = Widget();
        widget.MaskingSprite = Assets.Sprite("mask_round");
        var shown = (PixelTexture)Shown(widget, _url).Page!;
        Assert.Equal((128, 0), (shown.Width, shown[4, 4].A));
        Assert.Equal(PixelTexture.Decode("", _picture)![0, 0], shown[64, 64]);
    }

    /// <summary>
    /// With a border of 1, only two textures of 2 by 2 fit along a side of 8, which makes four in
    /// all. The fifth is dropped without an exception and has no sprite. Each texture's red value
    /// is its number, so finding it on exactly 4 pixels shows that no neighbour was painted over.
    /// </summary>
    [Fact]
    public void An_atlas_packs_side_by_side_until_it_is_full()
    {
        var atlas = new DynamicTexture(8, 8, inBorder: 1);
        foreach (var number in Enumerable.Range(1, 5))
        {
            var texture = new PixelTexture($"{number}", 2, 2);
            Array.Fill(texture.Pixels, new((byte)number, 0, 0, 255));
            atlas.SetTexture(texture);
        }
        foreach (var number in Enumerable.Range(1, 4))
            Assert.Equal(4, PixelTexture.Of(atlas.GetSprite($"{number}")!).Pixels.Count(pixel => pixel.R == number));
        Assert.Null(atlas.GetSprite("5"));
    }

    public override void Dispose()
    {
        Web.InMemory = null;
        base.Dispose();
    }

    static UrlImageUI Widget()
    {
        var widget = new SceneObject("picture")
            .Add(new Image { Sprite = Assets.Sprite("placeholder") })
            .Object.Add<UrlImageUI>();
        return widget;
    }

    /// <summary>
    /// Both widgets ask before the answer is there, and one request must serve them with the same
    /// texture. Since the loader has no room in memory, only the widget that still shows the
    /// texture keeps it from being disposed once the other is destroyed.
    /// </summary>
    [Fact]
    public void Two_who_wait_get_one_picture_and_keep_it_while_one_shows_it()
    {
        var (one, other) = (Widget(), Widget());
        one.SetImage(_url);
        other.SetImage(_url);
        Assert.Equal(0, one.Get<Image>()!.Alpha);
        App.RunUntil(() => other.Get<Image>()!.Alpha == 1, 5);
        Assert.Same(one.Get<Image>()!.Sprite!.Page, other.Get<Image>()!.Sprite!.Page);
        Assert.Equal((1, _url), (_asked, one.Get<Image>()!.Sprite!.Name));
        one.Object.Destroy();
        Pass(0.05);
        Assert.False(((PixelTexture)other.Get<Image>()!.Sprite!.Page!).IsDisposed);
    }

    [Theory]
    [InlineData("http://pictures.test/none")]
    [InlineData("http:nonsense")]
    [InlineData("")]
    public void Without_a_picture_the_placeholder_shows(string url)
    {
        var widget = Widget();
        widget.SetImage(url);
        App.RunUntil(() => widget.Get<Image>()!.Alpha == 1, 5);
        Assert.Equal("placeholder", widget.Get<Image>()!.Sprite!.Name);
        var asked = _asked;
        widget.SetImage(url); // a failed address is left alone for a while
        Pass(0.1);
        Assert.Equal(asked, _asked);
    }
}

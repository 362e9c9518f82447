using System.Net;

namespace Zemvora2.Tests;

public sealed class WebPictureTests : GameTest
{
    static readonly byte[] _picture = Convert.FromBase64String(
        "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=="
    );
    static int _number;

    readonly string _url = $"http://pictures.test/{_number++}/face.png";
    int _asked;

    public WebPictureTests() =>
        Web.InMemory = (request, _) =>
        {
            if (request.RequestUri!.Host == "pictures.test")
                _asked++;
            return Task.FromResult(
                request.RequestUri!.AbsolutePath.EndsWith(".png")
                    ? new HttpResponseMessage { Content = new ByteArrayContent(_picture) }
                    : new HttpResponseMessage(HttpStatusCode.NotFound)
            );
        };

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

    [Fact]
    public void Two_who_wait_get_one_picture_and_keep_it_while_one_shows_it()
    {
        var (one, other) = (Widget(), Widget());
        one.SetImage(_url);
        other.SetImage(_url);
        Assert.Equal(0, one.Get<Image>()!.Alpha);
        App.RunUntil(() => other.Get<Image>()!.Alpha == 1, 5);
        Assert.Same(one.Get<Image>()!.Sprite, other.Get<Image>()!.Sprite);
        Assert.Equal((1, _url), (_asked, one.Get<Image>()!.Sprite!.Name));
        one.Object.Destroy();
        Pass(0.05);
        Assert.NotNull(other.Get<Image>()!.Sprite!.Page);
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

/*
 * Checks single widgets on one shared scene object: an animated figure, a bitmap font, a button
 * made of several components, the archive loader and the advert reward's picture. Expected widths
 * are worked out from the loaded sprites, so they follow the content. The constructor opens the
 * gallery's content before a test body runs, and time moves on through Pass and Until.
 */
using KZMFramework;

namespace Zemvora2.Tests;

public sealed class FigureAndButtonTests : GameTest
{
    readonly SceneObject _item = new("widget");

    public FigureAndButtonTests() => GalleryScene.OpenContent();

    [Fact]
    public void A_figure_plays_in_turn_tells_its_listeners_and_reaches_its_children()
    {
        var figure = DragonBonesAnimation.Create("db_support_block_bubble", _item);
        var loops = 0;
        figure.AddEventListener(DBEvent.COMPLETE, (_, _) => loops++);
        figure.GotoAndPlayDisplayName("slot_gift_block", "any");
        // The child in the slot has to take up the same animation as its parent.
        Assert.Equal("any", figure.GetSlotByName("blocks")!.Child!.LastAnimation);
        figure.SetAlpha(0.5f);
        Assert.Equal(0.5f, figure.GetAlpha());

        figure.PlayAnimSequentially(new(["first", "second"]));
        // The figure switches its object off after the last animation, which ends the wait. By
        // then each of the two has completed once, hence two loops.
        Until(() => !figure.Object.ActiveSelf);
        Assert.Equal((2, "second"), (loops, figure.GetPlayingLabel()));
    }

    [Fact]
    public void A_bitmap_font_lays_out_the_glyphs_that_it_was_given()
    {
        var font = _item.Add(
            new KZMBitmapFont
            {
                prefix = "damage_",
                letterSpacing = -5,
                text = "1 2",
            }
        );
        var (one, two) = (Assets.Sprite("damage_1").Size.X, Assets.Sprite("damage_2").Size.X);
        font.SetTextResources("damage_");
        // Three characters: two glyph widths and 10 for the space, less 5 of letter spacing for
        // each of the three, which makes 15.
        Assert.Equal((one + 10 + two - 15, 0), (font.GetTextWidth, font.rightPosX));
        font.SetTextResources("damage_1");
        // With this prefix the 1 alone has a glyph. The space and the 2 count 10 each, hence 20.
        Assert.Equal(one + 20 - 15, font.GetTextWidth);
    }

    [Fact]
    public void A_button_swaps_and_grows_under_the_finger_and_reports_its_label()
    {
        _item.Add(new Canvas());
        var key = new SceneObject("key", _item) { Position2 = Camera.Frame / 2 };
        key.AddRect().Size = new(2000);
        var (up, down) = (new SceneObject("up", key), new SceneObject("down", key));
        key.Add(new Image());
        key.Add(new Label { Text = "shop" });
        key.Add(new Button());
        key.Add(new ButtonScaler());
        key.Add(new ButtonEventPlayer());
        key.Add(new ButtonChildSwap { ChildNames = "up down" });
        var reported = "";
        key.Add(new GroupButtonBlock { OnClickButtonDelegate = label => reported = label });
        Pass(0.1);

        Input.Down(Camera.Frame / 2);
        Pass(0.1);
        // Read while the finger is down: the pressed child has replaced the other and the key has
        // grown by a tenth.
        Assert.Equal((false, true, 1.1f), (up.ActiveSelf, down.ActiveSelf, key.Scale.X));
        Input.Up(Camera.Frame / 2);
        Pass(0.1);
        Assert.Equal((true, 1, "shop"), (up.ActiveSelf, key.Scale.X, reported));
    }

    [Fact]
    public async Task The_archive_loader_gives_none_for_what_is_not_there()
    {
        var opening = AssetBundleController.GetAssetBundleAsync(BuiltContent.Shipped("local_sound"));
        // The app is run until the archive is open, so the await below returns at once.
        Until(() => opening.IsCompleted);
        using var archive = (await opening)!;
        Assert.NotNull(AssetBundleController.GetObject<string>(archive, "LocalSoundData"));
        // The name exists but holds a text, so asking for it as a sprite gives null instead of an
        // error.
        Assert.Null(AssetBundleController.GetObject<Sprite>(archive, "LocalSoundData"));
    }

    [Theory]
    [InlineData("3:31:1", true)]
    [InlineData("15:9999:1", false)]
    public void An_adverts_reward_shows_its_picture_or_none(string reward, bool hasPicture)
    {
        Statics.Instance.Restore();
        PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(ItemIdsData.ParseItemIDs(reward)));
        Assert.Equal(hasPicture, Opened<PopupAdsReward>().ABC_abcItem.CurrentImage.IsEnabled);
    }
}

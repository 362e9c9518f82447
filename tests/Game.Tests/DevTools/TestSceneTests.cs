/*
 * Checks that the gallery leads to the developers' scenes, then tries the small ones: the shop
 * tabs, a picture that follows a bone, animations started by key or by typed name, and the binding
 * of nested lists. Most tests open a scene through the base class, press its controls and look at
 * the objects or the log that result. The last two build their objects directly and need no scene
 * of a tool.
 */
using Zemvora2.DevTools;
using Zemvora2.FakeGame;

namespace Zemvora2.Tests;

/// <summary>The way to the tools, and the small scenes for popups and animations.</summary>
public sealed class TestSceneTests : ToolTest
{
    [Fact]
    public void The_gallery_leads_to_every_tool_and_a_service_build_has_none()
    {
        // The gallery's own scene has to be registered before it can be opened by name below.
        GalleryScene.Register();
        // The page shows one button more than the list has scenes.
        Assert.Equal(
            DevToolScenes.All.Count + 1,
            Autopilot.Shown<Button>(Open<GalleryTools>("Gallery").Object).Count()
        );
        Press("ZemthingTest");
        Until(static () => SceneManager.FindFirst<ZemthingTestSceneMain>() is not null);
        Open<GalleryTools>("Gallery").BTN_fake.Click();
        Until(static () => SceneManager.FindFirst<FakeGameSceneMain>() is not null);

        // This comes last because the list of tools is empty from here on.
        SendPlatformMessages();
        Assert.Empty(DevToolScenes.All);
        Assert.DoesNotContain(Gallery.Pages, page => page.Page == typeof(GalleryTools));
    }

    [Fact]
    public void The_shop_opens_on_each_tab_without_the_title_and_a_picture_follows_a_bone()
    {
        var scene = Open<PopupTestBtn>("PopupTest");
        // The shop draws on the static tables, which load after the scene has appeared.
        Until(static () => Statics.Instance.item.Count > 0);
        HashSet<string> pages = [];
        foreach (var button in scene.BTN_numbered[..3])
        {
            Press(button);
            pages.Add(TextOf(Opened<PopupCashShop>()));
            SkipPopupsUntil(static () => TopPopup is null);
        }
        // The set keeps equal texts once, so three entries mean that the three buttons led to
        // different contents.
        Assert.Equal(3, pages.Count);
        Press(scene.BTN_numbered[3]);
        LoggedErrors.Expect("Do not found Parameter-key"); // without parameters it finds no stage
        Press(scene.BTN_numbered[4]);
        Pass(1);
        Assert.Null(TopPopup);

        Press(scene.BTN_bone);
        var popup = Opened<PopupTest>();
        var before = popup.IMG_follower.Object.Position2;
        Pass(2);
        // Opposite points on a circle around the origin cancel out: (135, 0) and (-135, 0) add up
        // to zero. Ten units are left for inexact timing.
        Assert.InRange((before + popup.IMG_follower.Object.Position2).Length(), 0, 10); // half a turn later it is opposite
        // Without this a picture that stays at the origin would pass the check above.
        Assert.InRange(before.Length(), 130, 140);
        Press(popup.BTN_close);
    }

    [Fact]
    public void Both_keys_in_one_frame_play_the_figure_and_then_its_ball()
    {
        var figure = Open<SkeletalAnimationSample>("AnimationSample").DB_sample;

        var log = LogOf(() =>
        {
            // The key for the ball is pressed first on purpose: the log must still name the figure
            // before it.
            Input.Press(Key.D2);
            Input.Press(Key.D1);
            Pass(1.2);
        });

        var ball = figure.GetSlotByName("ball_active")!.Child!.LastAnimation;
        Assert.Equal(
            [$"AnimName: {figure.GetPlayingLabel()}", $"BonName: ball_active, AnimName: {ball}", "type: loopComplete"],
            log.Take(3)
        );
    }

    [Theory]
    [InlineData(ZemthingTestSceneMain.EAniBoxType.DisplayName)]
    [InlineData(ZemthingTestSceneMain.EAniBoxType.AtBone)]
    public void Typed_animations_play_on_the_figure_and_on_its_part(ZemthingTestSceneMain.EAniBoxType type)
    {
        var scene = Open<ZemthingTestSceneMain>("ZemthingTest");
        var box = scene.CLS_AniBox_LIST[(int)type];
        KzmDebugInitializer.Init();
        // Only this box looks for a slot by name, so its first press with empty names logs an
        // error that has to be announced beforehand.
        if (type == ZemthingTestSceneMain.EAniBoxType.AtBone)
            LoggedErrors.Expect("can not find childSlot");
        Press(box.BTN_Play); // with empty names
        (box.INP_DefaultAnimation.Text, box.INP_Name.Text, box.INP_Animation.Text) = ("idle", "ball_active", "uve");
        Press(box.BTN_Play);

        var ball = scene.DB_Animation.GetSlotByName("ball_active")!.Child!;
        // Both kinds of box must reach the same state, with the figure on "idle" and its ball on
        // "uve".
        Assert.Equal(("idle", "uve"), (scene.DB_Animation.GetPlayingLabel(), ball.LastAnimation));
        Assert.Contains("ASDF", LogOf(() => Press(scene.CLS_AnythingTest.BTN_Test)));
    }

    [Fact]
    public void A_preview_holder_begins_empty()
    {
        var holder = new SceneObject("Holder");
        new SceneObject("Left over", holder);

        holder.Add<SkeletalAnimationPreview>();
        // The child is gone only after some frames have run, not necessarily when Add returns.
        Pass(0.1);

        Assert.Empty(holder.Children);
    }

    [Fact]
    public void Lists_of_groups_within_each_other_are_bound()
    {
        GalleryScene.Prepare();

        var inner = Layout.Create<TestUI>().CLS_AClassListClassList_LIST.SelectMany(group => group.CLS_Inner_LIST);

        // Distinct compares the labels, so two inner groups bound to the same one would lower the
        // count.
        Assert.Equal(4, inner.Select(group => group.TXT_text).Distinct().Count());
        Assert.Equal(2, Layout.Create<TestUI2>().CLS_ListTestA_.Count);
    }
}

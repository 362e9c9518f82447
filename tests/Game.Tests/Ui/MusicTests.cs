/*
 * Follows the background music through the map, results, an advert, an event's screen and a stage.
 * Tunes joins the names of the channels that play, loop, are not muted and have volume; two tunes
 * at once would give "a and b" and fail a comparison with one name. Tests reach a place through
 * the popups' own buttons, wait until things are at rest and then compare.
 */
using Zemvora2.WorldMap;

namespace Zemvora2.Tests;

/// <summary>One tune sounds at a time, wherever the player goes.</summary>
public sealed class MusicTests : WatchedStageTest
{
    /// <summary>What comes out of the loudspeakers, besides effects.</summary>
    static string Tunes =>
        string.Join(
            " and ",
            SoundManager
                .Instance.Object.AllInChildren<SoundChannel>()
                .Where(static channel => channel is { IsPlaying: true, IsMuted: false, Volume: > 0, Loops: true })
                .Select(static channel => channel.Clip!.Name)
        );

    [Theory]
    [InlineData(EWorldType.ISLAND, "island")]
    [InlineData(EWorldType.SPACE, "space")]
    public void After_a_result_a_stage_or_an_events_screen_the_map_has_its_tune_alone(EWorldType world, string name)
    {
        var tuneOfMap = $"bgm_worldmap_{name}";
        // The roulette event is made available here because its popup is opened further down.
        StartOnMap(world: world, events: [EGameEventId.ROULETTE]);
        Assert.Equal(tuneOfMap, Tunes);

        Clear(1, world: world);
        var clear = Opened<PopupStageClear>();
        Assert.Equal("bgm_stage_success", Tunes);
        Press(clear.BTN_Ads);
        Until(static () => SceneManager.FindFirst<StandIns.AdvertClip>() is not null);
        // The advert has the sound to itself while it runs, so no tune is left; leaving the reward
        // brings back the result's tune, not the map's.
        Assert.Equal("", Tunes);
        Opened<PopupAdsReward>().Exit();
        Assert.Equal("bgm_stage_success", Tunes);
        Press(clear.BTN_btnClose);
        SkipToRest();
        Assert.Equal(tuneOfMap, Tunes);

        Lose(2, world);
        var fail = SkipTo<PopupStageFail>();
        Assert.Equal("bgm_stage_fail", Tunes);
        Press(fail.BTN_btnClose);
        SkipToRest();
        Assert.Equal(tuneOfMap, Tunes);

        // The event's screen is opened and left at once, which must not leave its tune behind.
        PopupGallery.Show(typeof(PopupRoulette));
        Opened<PopupRoulette>().Exit();
        SkipToRest();
        Assert.Equal(tuneOfMap, Tunes);

        Map.ShowCurrentStageReadyPopup();
        Press(SkipTo<PopupStageReady>().BTN_Start);
        // The engine takes touches only after its start, and the pause button is pressed next.
        Until(static () => SceneManager.FindFirst<GameEngine>() is { IS_TOUCHABLE: true });
        Assert.Equal($"bgm_ingame_{name}", Tunes);
        // A tutorial may be running in this stage; it is ended before the pause button is needed.
        Stage.RunningTutorial?.Quit();
        Press("BTN_btnPause");
        Press(Opened<PopupGamePause>().BTN_btnExit);
        Press(Opened<PopupGameExit>().BTN_btnExit);
        Until(static () => Scene == ESceneType.WorldMapScene);
        SkipToRest();
        Assert.Equal(tuneOfMap, Tunes);
    }

    [Fact]
    public void Qeps_take_the_place_of_a_colour_and_have_a_tune_of_their_own()
    {
        StartOnMap(stage: 14);
        Open(EWorldType.ISLAND, 14);
        Assert.Contains("bgm_ingame_qep", Tunes);
        // Places without a block give null, which matches neither of the two types looked for.
        var colours = Stage.blockBoard!.blocksData.Select(static block => block?.CharacterType).ToList();
        Assert.Contains(ECharacterType.QEP, colours);
        Assert.DoesNotContain(GameInfo.QEP_BLOCK_TYPE, colours);
    }

    [Fact]
    public void A_start_that_the_server_refuses_leaves_the_map_its_tune()
    {
        StartOnMap();
        // The server takes five hearts away, while the model is set to one further down. The game
        // therefore asks for a start, and the server turns it down.
        Assert.True(Ask(static done => Server.Instance.userAttr_heart_decr(done, 5, change_heart_last: true)));
        Map.ShowCurrentStageReadyPopup();
        var ready = Opened<PopupStageReady>();
        Model.user_attr.heart = 1; // the server knows better
        Press(ready.BTN_Start);
        // The refusal comes as an alert, which has to be answered before the tune is read.
        AnswerAlert();
        Assert.Equal("bgm_worldmap_island", Tunes);
    }
}

/*
 * Plays what follows a first clear as coroutines over the map that SetView has centred on the
 * cleared stage. Both Show methods ask CanDirect, then hand their coroutine to Direct, which
 * reports back when it has settled; if nothing can be played, done is called at once. The two
 * flags that SetView sets keep the next stage or gate looking closed, and they are dropped here at
 * the moment the drawing may show the new state.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap.WorldMapScroll;

// What a first clear has opened.
public sealed partial class WorldMapScrollView
{
    const double MoveSeconds = 0.75;
    const double LandSeconds = 0.5;
    const double GateSeconds = 3;

    /// <summary>The marker leaps to the next stage.</summary>
    const float LeapHeight = 46;

    const string DailyEpisodeCacheKey = "daily_episode_id";
    const string DailyEpisodeKey = "ei";

    Step? _unlockDirectingCo;

    /// <summary>
    /// Only one directing runs at a time, and the map must stand at the stage just before the
    /// current one: with _stage at 20, CurrentStageId has to be 21.
    /// </summary>
    bool CanDirect =>
        _unlockDirectingCo is null or { IsDone: true }
        && _season is not null
        && _season.CurrentStageId == _stage.StageId + 1;

    bool IsAtLastStage => _stage.StageId == _season.MaxStageId;

    /// <summary>The player's marker moves on, and the next stage opens. At the end of the road the map shows what lies there.</summary>
    public void ShowUnlockStageDirecting(Action done)
    {
        // MarkedStageId lies one stage back while this flag is set. It has to fall before the
        // coroutine starts, or the resets at its end would put marker and arrow back on the
        // cleared stage.
        _isOnUnlockStageDirecting = false;
        if (CanDirect)
            Direct(IsAtLastStage ? Co_ShowUnlockDailyStageDirecting() : Co_ShowUnlockStageDirecting(), done);
        else
            done();
    }

    /// <summary>The friend at the end of the episode breaks free, the clouds over the next one part, and its gate opens.</summary>
    public void ShowUnlockEpisodeDirecting(Action done)
    {
        if (CanDirect && _stage.StageId % Stage.StageCountByEpisode == 0)
        {
            Direct(Co_ShowUnlockEpisodeDirecting(), done);
            return;
        }
        _isOnUnlockEpisodeDirecting = false;
        done();
    }

    /// <summary>done is called however the directing ends.</summary>
    void Direct(IEnumerator directing, Action done)
    {
        _unlockDirectingCo = Run(directing);
        // The waiting is a step of its own, so a directing that breaks off early still leads to
        // done.
        Run(Co_Report(_unlockDirectingCo));

        IEnumerator Co_Report(Step running)
        {
            yield return running.Settled;
            done();
        }
    }

    IEnumerator Co_ShowUnlockStageDirecting()
    {
        var cleared = GetStageView(_stage.StageId);
        cleared?.SetState(WorldMapStageView.State.Clear);
        var next = _season.GetStage(_season.CurrentStageId);
        if (cleared is not null && next is not null)
        {
            isMovingNextStage = true;
            _arrowBoxView.SetActive(false);
            yield return LeapTo(next);
            _playerBoxView.Land();
            // The view is looked up again after the leap, because the glide may have given the
            // parts of the map to another episode.
            GetStageView(next.StageId)?.SetState(WorldMapStageView.State.Current);
            GetStageView(next.StageId)?.ShowUnlockEffect();
            ResetArrowBoxView();
            yield return Wait.Seconds(LandSeconds);
        }
        ResetPlayerBoxView();
        ResetArrowBoxView();
        _playerBoxView.StartGlitter();
        isMovingNextStage = false;
    }

    Tween LeapTo(Stage next)
    {
        var (start, end) = (MarkerPlaceOf(_stage), MarkerPlaceOf(next));
        var begin = Bottom;
        // The sign is hung first, since SightsAt measures it and RestNear keeps it in free sight.
        ArrangeMarkerAt(next);
        var rest = RestNear(Math.Max(begin, PlaceOf(next).Y - ViewHeight / 2), SightsAt(next)); // back only for free sight
        return Glide(part =>
        {
            // On its way the marker slows down as the map does. Up and down it keeps to the time, and lands with a thump.
            var time = MathF.Asin(part) / (MathF.PI / 2);
            // Glide eases by a sine, and the arcsine gives back the even time: halfway, part is
            // about 0.71, time is 0.5 and the leap is at its full 46.
            _playerBoxView.StandOn(Vector2.Lerp(start, end, part), LeapHeight * MathF.Sin(time * MathF.PI));
            Bottom = float.Lerp(begin, rest, part);
        });
    }

    IEnumerator Co_ShowUnlockDailyStageDirecting()
    {
        _playerBoxView.StartGlitter();
        if (GetStageView(_stage.StageId) is not { } cleared)
        {
            Log.Error("[WorldMapScrollView.Co_ShowUnlockDailyStageDirecting] Do not found ClearStageView.");
            yield break;
        }
        cleared.SetState(WorldMapStageView.State.Clear);
        yield return ScrollTo(Ends.Highest);
    }

    IEnumerator Co_ShowUnlockEpisodeDirecting()
    {
        var episodeId = _stage.EpisodeId;
        PlayDeco(episodeId, EDecoAniType.Unlock);
        yield return Wait.Seconds(GateSeconds);
        PlayDeco(episodeId, EDecoAniType.Cleared);
        // From here OpenEpisodeId counts the current episode as open, so borders drawn during the
        // scroll below follow the new state.
        _isOnUnlockEpisodeDirecting = false;

        var isLastEpisode = episodeId == _season.MaxEpisodeId;
        // The cache check stands last because it also saves the episode; asked for the island, it
        // would overwrite what space has stored.
        if (isLastEpisode && _season.WorldType == EWorldType.SPACE && CanShowDailyStageOpenPopup(episodeId))
            yield return PopupManager.Instance.ShowUntilClosed<PopupDailyStageOpen>();

        if (!IsAtLastStage)
            yield return Co_SetScrollToNextEpisode();
        var hurdle = _curWorldMapSeason.HurdleOf(episodeId + 1);
        hurdle.SetLocked(false);
        if (!isLastEpisode)
            yield return PopupManager.Instance.ShowUntilClosed<PopupUnlockReward>(popup =>
                popup.SetInfo(_season.WorldType, _season.CurrentEpisodeId - 1, Me.Instance.SpokenName)
            );
        if (IsAtLastStage)
            yield break;
        hurdle.PlayUnlock();
        yield return Wait.Seconds(GateSeconds);
        hurdle.SetLocked(false);
    }

    /// <summary>True once for each last episode: a world that has grown is finished anew.</summary>
    public static bool CanShowDailyStageOpenPopup(int episodeId)
    {
        // With 10 saved, 10 gives false and 12 gives true, and 12 is saved then. Without a cache
        // the left side is null, which also counts as new.
        var isNew = LocalCacheHelper.Load(DailyEpisodeCacheKey, decoding: true)?[DailyEpisodeKey].AsInt != episodeId;
        var cache = JsonNode.Object();
        cache[DailyEpisodeKey] = episodeId;
        LocalCacheHelper.Save(DailyEpisodeCacheKey, cache, encoding: true);
        return isNew;
    }

    public IEnumerator Co_SetScrollToNextEpisode()
    {
        // Half a screen is taken off so that the border between the episodes comes to rest in the
        // middle.
        yield return ScrollTo(BottomOf(_season.CurrentEpisodeId) - ViewHeight / 2);
    }

    Tween ScrollTo(float bottom)
    {
        var start = Bottom;
        return Glide(part => Bottom = float.Lerp(start, bottom, part));
    }

    /// <summary>
    /// LeapTo undoes this very ease with its arcsine, so the two have to change together.
    /// </summary>
    Tween Glide(Action<float> move) => Tween.Run(Object, MoveSeconds, move).Ease(Eases.OutSine);
}

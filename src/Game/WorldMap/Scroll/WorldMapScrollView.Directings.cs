using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

// What a first clear has opened.
public sealed partial class WorldMapScrollView
{
    const double MoveSeconds = 0.75,
        LandSeconds = 0.5,
        GateSeconds = 3;

    /// <summary>The marker leaps to the next stage.</summary>
    const float LeapHeight = 46;

    /// <summary>The player's marker moves on, and the stage after the cleared one opens. At the end of the road the map shows what lies there.</summary>
    public IEnumerator Co_ShowUnlockStageDirecting()
    {
        _isOnUnlockStageDirecting = false;
        isMovingNextStage = true;
        try
        {
            if (_season.CurrentStageId != _stage.StageId + 1)
                yield break;
            GetStageView(_stage.StageId)?.SetState(WorldMapStageView.State.Clear);
            if (_season.GetStage(_season.CurrentStageId) is not { } next)
            {
                yield return Co_MoveMap(float.PositiveInfinity);
                yield break;
            }
            var (start, way) = (PlaceOf(_stage), PlaceOf(next) - PlaceOf(_stage));
            yield return Tween
                .Run(
                    Object,
                    MoveSeconds,
                    t =>
                    {
                        _playerBoxView.StandOn(start + way * t + new Vector2(0, LeapHeight * MathF.Sin(t * MathF.PI)));
                        Bottom = Math.Max(Bottom, start.Y + way.Y * t - ViewHeight / 2); // never back
                    }
                )
                .Ease(Eases.OutSine);
            _playerBoxView.Land();
            if (GetStageView(next.StageId) is { } opened)
            {
                opened.SetState(WorldMapStageView.State.Current);
                opened.ShowUnlockEffect();
            }
            yield return Wait.Seconds(LandSeconds);
        }
        finally
        {
            isMovingNextStage = false;
            if (_playerBoxView.IsAlive)
            {
                _playerBoxView.RefreshMpsPos();
                _playerBoxView.StartGlitter();
            }
        }
    }

    /// <summary>The friend at the end of the episode wakes up, the clouds over the next one part, and its gate opens.</summary>
    public IEnumerator Co_ShowUnlockEpisodeDirecting()
    {
        if (_season.CurrentStageId != _stage.StageId + 1 || _stage.StageId == _season.MaxStageId)
            yield break;
        var border = _borders[_stage.EpisodeId % _borders.Count];
        border.SDB_friend.PlayAnimation(Animations.Waking, forced: true);
        yield return Wait.Seconds(GateSeconds);
        border.SDB_friend.PlayAnimation(Animations.Free);
        _isOnUnlockEpisodeDirecting = false;

        yield return Co_MoveMap(EpisodeHeight * _stage.EpisodeId - ViewHeight / 2);
        yield return Tween.Value(
            Object,
            () => border.CG_blinds.Alpha,
            alpha => border.CG_blinds.Alpha = alpha,
            0,
            MoveSeconds
        );
        yield return PopupManager.Instance.ShowUntilClosed<PopupUnlockReward>(popup =>
            popup.SetInfo(_season.WorldType, _stage.EpisodeId, Me.Instance.Nickname)
        );
        border.SDB_hurdle.PlayAnimation("unlock", forced: true);
        yield return Wait.Seconds(GateSeconds);
        PlaceGate(border, isOpen: true);
    }

    Tween Co_MoveMap(float bottom)
    {
        var (start, end) = (Bottom, Math.Min(bottom, _scrollRect.Range - Foot));
        return Tween.Run(Object, MoveSeconds, t => Bottom = start + (end - start) * t).Ease(Eases.OutSine);
    }
}

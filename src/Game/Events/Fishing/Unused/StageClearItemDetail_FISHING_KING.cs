namespace Zemvora2;

/// <summary>Says whether a stage's lures came with the bonus for the day's first game.</summary>
public sealed class StageClearItemDetail_FISHING_KING : GameEventStageClearEventItemDetailBase
{
    public override bool SetView(GameResult result, GameEventItemChangeDetector detector)
    {
        var isFirstClear = (EStageClearType)result.Get(GameResult.EKey.ClearType, 0) == EStageClearType.Clear_First;
        var earnsBonus = isFirstClear && result.Get(GameResult.EKey.IsFirstGameToday, false);
        return earnsBonus
            && GameEventMachine_FISHING_KING.Current is { IsInPlay: true }
            && detector.GetDiff(EEventGoodType.LURE) != 0;
    }
}

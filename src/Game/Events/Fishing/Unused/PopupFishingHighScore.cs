using Zemvora2.Util;

namespace Zemvora2;

/// <summary>Cheers a new best haul. Only the gallery opens it.</summary>
public sealed partial class PopupFishingHighScore : PopupFishingNoticeBase
{
    protected override AnnoyingHelper Annoying => GameEventMachine_FISHING_KING.HighScoreAnnoying;
}

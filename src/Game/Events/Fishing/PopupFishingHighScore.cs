using Zemvora2.Util;

namespace Zemvora2;

/// <summary>Cheers a new best haul. Nothing opens it yet.</summary>
public sealed partial class PopupFishingHighScore : PopupFishingNoticeBase
{
    protected override AnnoyingHelper Annoying => GameEventMachine_FISHING_KING.HighScoreAnnoying;
}

using Zemvora2.Util;

namespace Zemvora2;

/// <summary>Tells where lures come from, when the last one is spent.</summary>
public sealed partial class PopupFishingLureLacking : PopupFishingNoticeBase
{
    protected override AnnoyingHelper Annoying => GameEventMachine_FISHING_KING.LureLackingAnnoying;
}

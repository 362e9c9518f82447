using Zemvora2.Managers;
using static Zemvora2.WorldMapTutorial;

namespace Zemvora2.WorldMap;

// A player who starts on the island is shown the way into space, and greeted after the first stage there.
sealed partial class Arrival
{
    const string GuideKey = "WORLDMAP_SPACE_TUTORIAL";

    static EStatus GuideStatus
    {
        get => (EStatus)PlayerPrefsHelper.GetInt(GuideKey);
        set => PlayerPrefsHelper.SetInt(GuideKey, (int)value);
    }

    IEnumerator ProcessWorldMapTutorial()
    {
        if (!IsGuideDue() || !WorldMapTutorial.IsAvailable)
            yield break;

        var isBackFromSpace = GuideStatus == EStatus.RUNNING;
        if (!isBackFromSpace)
            yield return PopupManager.Instance.ShowUntilClosed<PopupSpaceTutorial>();
        GuideStatus = isBackFromSpace ? EStatus.DONE : EStatus.RUNNING;
        _isWorldMapTutorialComplete = isBackFromSpace;

        var said = new Reply();
        Layout.Create<WorldMapTutorial>(map.Object).Init(said.Take, GuideStatus);
        yield return said;
        // On the way there the guide only ends when the stage can't be loaded.
        if (isBackFromSpace)
            yield return PopupManager.Instance.ShowUntilClosed<PopupSpaceReward>(static popup =>
                popup.SetInfo(PopupSpaceReward.EMode.WORLDMAP_TUTORIAL)
            );
    }

    /// <summary>Also notes when the player has gone another way than the guide's.</summary>
    bool IsGuideDue()
    {
        var status = GuideStatus;
        var isOnIsland = from.WorldType == EWorldType.ISLAND;
        if (status == EStatus.DONE || (isOnIsland && from.PreSceneType == ESceneType.WorldMapScene))
            return false;
        if (status == EStatus.NOT_YET && !(isOnIsland && IsFromTitle))
            return false;
        if (!isOnIsland && status == EStatus.NONE)
        {
            GuideStatus = EStatus.NOT_YET;
            return false;
        }

        var hasClearedInSpace = StageManager.Instance.GetSeason(EWorldType.SPACE).CurrentStageId > 1;
        if (hasClearedInSpace && status != EStatus.RUNNING)
        {
            GuideStatus = EStatus.DONE; // found the way alone
            return false;
        }
        if (!hasClearedInSpace && status == EStatus.RUNNING)
        {
            GuideStatus = EStatus.NONE; // lost or left the stage: the guide will begin again
            return false;
        }
        return true;
    }
}

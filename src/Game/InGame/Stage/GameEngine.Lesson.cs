using ServerStatics;

namespace Zemvora2;

// What the stage teaches, and the cells that this takes.
public sealed partial class GameEngine
{
    /// <summary>The lessons of these stages are for those who own the item.</summary>
    static readonly Dictionary<int, EItemSubType> _itemOfLesson = new()
    {
        [26] = EItemSubType.ACTIVE_CLICK_BLIV,
        [30] = EItemSubType.ACTIVE_STRIPE_BLIV,
        [37] = EItemSubType.ACTIVE_CHANGE_BLIV,
        [45] = EItemSubType.ACTIVE_CIRCLE_BLIV,
    };

    /// <summary>Empty when the stage has no lesson for this player.</summary>
    List<TutorialPattern> _lesson = [];
    HashSet<int> _cellsOfLesson = [];

    void FindLesson()
    {
        _lesson = IsWatched && !ExtensionMethod.IsIGMTScene() ? GetLesson() : [];
        _cellsOfLesson = [.. _lesson.SelectMany(GetCells).SelectMany(GetColumnDownTo)];
    }

    List<TutorialPattern> GetLesson()
    {
        var (world, stage) = ((int)_openParam.WorldType, _openParam.StageId);
        if (_itemOfLesson.TryGetValue(stage, out var item) && ServerModel.Instance.GetItemCount(item) < 1)
            return [];
        return
        [
            .. Statics.Instance.tutorial_pattern.Values.Where(step =>
                step.world_type == world && step.stage_num == stage
            ),
        ];
    }

    bool StartTutorial()
    {
        if (_lesson.Count == 0)
            return false;
        gameManager!.InitTutorial(_lesson);
        return true;
    }

    /// <summary>A lesson that begins soon, or goes on, needs the block of this cell as it is.</summary>
    public bool IsKeptForLesson(int cell) =>
        _cellsOfLesson.Contains(cell) && gameManager!.inGameTutorial is null or { IS_RUNNING: true };

    static IEnumerable<int> GetCells(TutorialPattern step) =>
        step.highlightIndexList.Concat(step.swapIndexList).Where(BlockBoard.IsVaildArea);

    /// <summary>What lies above a cell may fall into it.</summary>
    static IEnumerable<int> GetColumnDownTo(int cell)
    {
        for (; cell >= 0; cell -= EConfig.Screen.HORIZONTAL)
            yield return cell;
    }
}

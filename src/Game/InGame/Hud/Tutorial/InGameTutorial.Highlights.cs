/*
 * Lifts what a tutorial step points at out of the darkness and puts it back afterwards.
 * CheckHighlight sorts the step's numbers: things on the board have their depth changed, with the
 * old one kept in _originZPosDic, while parts of the bars get a BarCopy on the tutorial's own
 * canvas, kept in _highlightDic. StopHighlight has to run before the next step is highlighted, as
 * Next does, so that depths are restored and old copies hidden.
 */
using ServerStatics;
using static ServerStatics.TutorialPattern.EHighlightIndex;
using EHighlightIndex = ServerStatics.TutorialPattern.EHighlightIndex;

namespace Zemvora2;

// What a step speaks of stands before the darkness: things of the board come nearer, parts of the bars are copied.
partial class InGameTutorial
{
    /// <summary>
    /// Added to an object's depth; a lower depth is nearer to the viewer.
    /// </summary>
    const float DELTA_BOARD = -50,
        DELTA_BLOCK = -40.5f,
        DELTA_OBSTACLE = -40.5f;

    readonly Dictionary<SceneObject, float> _originZPosDic = [];
    /// <summary>
    /// Copies by highlight number, kept for the whole lesson. Null means that no part was found for
    /// the number, and it isn't searched for again.
    /// </summary>
    readonly Dictionary<int, BarCopy?> _highlightDic = [];

    /// <summary>
    /// Relies on the four item buttons standing side by side in the enumeration, with CLICK_BLIV
    /// first and CIRCLE_BLIV last.
    /// </summary>
    static bool IsItemButton(int highlight) => (EHighlightIndex)highlight is >= CLICK_BLIV and <= CIRCLE_BLIV;

    void CheckHighlight(TutorialPattern step)
    {
        var withBoard = step.etc_info.Split(',').Contains(nameof(EEtcInfo.highlight_board));
        foreach (var highlight in step.highlightIndexList)
        {
            switch ((EHighlightIndex)highlight)
            {
                // One list holds two sorts of numbers: from TURN_BG up they name parts of the
                // bars, and below it, apart from the two named cases, they are cells.
                case >= TURN_BG:
                    ShowCopy(highlight);
                    break;
                case ALL_TRIGGER:
                    foreach (var trigger in Engine.triggerLayer.GetTriggerList())
                        BringForward(trigger, DELTA_BLOCK);
                    break;
                case ALL:
                    // Tiles stay in the dark here even if the step asks for highlight_board, which
                    // acts on cells listed singly.
                    for (var cell = 0; cell < EConfig.Screen.BLOCK_TOTAL; cell++)
                        SetZPosAndAddToDic(cell, withBoard: false);
                    break;
                default:
                    SetZPosAndAddToDic(highlight, withBoard);
                    break;
            }
        }
    }

    public void StopHighlight()
    {
        DB_finger.Hide();
        foreach (var (item, depth) in _originZPosDic)
            item.Depth = depth;
        _originZPosDic.Clear();
        // Copies are hidden, not destroyed; ShowCopy brings them up to date when they are needed
        // again.
        foreach (var copy in _highlightDic.Values)
            copy?.Object.SetActive(false);
    }

    /// <summary>An item has made this block of a highlighted one.</summary>
    public void StopHighlightingForSpecialBlock(Block? block)
    {
        // Null and other kinds of block fail this test and keep their depth.
        if (block is BlockSpecialBliv)
            block.Object.Depth = 0;
    }

    // --- the board ---------------------------------------------------------------

    void SetZPosAndAddToDic(int cell, bool withBoard)
    {
        if (withBoard)
            foreach (
                var tile in Engine.boardLayer.GetBoardTile(cell).Where(static tile => tile.Type != EBoardType.EXIST)
            )
                BringForward(tile, DELTA_BOARD + GetDepthBehindOthers(tile));
        if (Engine.GetBlock(cell) is { } block)
            BringForward(block, DELTA_BLOCK);
        foreach (var obstacle in Engine.GetObstacle(cell))
            if (!obstacle.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
                BringForward(obstacle, DELTA_OBSTACLE);
    }

    /// <summary>
    /// Keeps stacked tiles in order when they are lifted together: a rainbow tile moves by -48 and
    /// ice by -47, so they stay behind a tile that moves by -50.
    /// </summary>
    static float GetDepthBehindOthers(Board tile) =>
        Board.GetBoardType(tile.Type) switch
        {
            EBoardType.RAINBOW_TILE => 2,
            EBoardType.ICE_TILE => 3,
            _ => 0,
        };

    void BringForward(Behaviour item, float delta)
    {
        // An object can be reached twice, for example by ALL and by its own cell. TryAdd lets just
        // the first call move it; a second move would go too far, and a second record would lose
        // the true depth.
        if (_originZPosDic.TryAdd(item.Object, item.Object.Depth))
            item.Object.Depth += delta;
    }

    // --- the bars ----------------------------------------------------------------

    void ShowCopy(int highlight)
    {
        if (!_highlightDic.TryGetValue(highlight, out var copy))
            _highlightDic[highlight] = copy = MakeCopy(highlight);
        copy?.Show();
    }

    BarCopy? MakeCopy(int highlight)
    {
        if (FindInBars((EHighlightIndex)highlight) is not { } original)
            return null;
        var copy = new BarCopy(original, _canvasGroup.Object);
        if (!IsItemButton(highlight))
            return copy;

        // Runs once per copy, since ShowCopy keeps it, so the suffix is added a single time. The
        // bottom bar gets the copy's clicks and can tell them from its own button's by the name.
        var button = copy.Object.GetInChildren<Button>()!;
        button.Object.Name += InGameBottomUI.TutorialSuffix;
        button.Listener = _gameManager.inGameBottomUI;
        DB_fingerItem.SetActive(true);
        DB_fingerItem.Object.WorldPosition2 = original.WorldPosition2;
        // Siblings are drawn in order, so the finger has to come after the copy just added to lie
        // over it.
        DB_fingerItem.Object.SetAsLastSibling();
        DB_fingerItem.GotoAndPlay("play");
        return copy;
    }

    SceneObject? FindInBars(EHighlightIndex highlight)
    {
        // Both bars must exist by now, whichever part is asked for.
        var top = _gameManager.inGameTopUI!;
        var items = _gameManager.inGameBottomUI!.GetOBJButton();
        return highlight switch
        {
            TURN_BG => top.GetOBJTurn(),
            CIRCLE_BLIV => items[0],
            CLICK_BLIV => items[1],
            STRIPE_BLIV => items[2],
            CHANGE_BLIV => items[3],
            MAIN_MISSION_UI => top.GetOBJMainMission(),
            SUB_MISSION_UI_ALL => top.GetOBJSubMission(),
            SUB_MISSION_UI_1 => top.GetOBJSubMission(1),
            SUB_MISSION_UI_2 => top.GetOBJSubMission(2),
            SUB_MISSION_UI_3 => top.GetOBJSubMission(3),
            _ => null,
        };
    }
}

/*
 * Runs a turn as a chain of coroutines: RollDice chooses the faces and has the landing tile
 * booked, the dice tumble and show their numbers, MovePlayer walks the piece and CheckBoardAction
 * sets off the tile. A card can lead back into MovePlayer or RollDice, so a turn may nest. The
 * _IS_ flags keep input out during its stages, and a path that raises one must lower it again.
 * _prevScore and both factors are taken before the request, because the record then moves on to
 * the result.
 */
using System.Numerics;
using Zemvora2.Common;
using static KZMGameEventMachine.GameEventMachine_WONDER;

namespace Zemvora2;

// A throw, from the dice to the tile. The server has booked all of it before the dice fall.
public sealed partial class PopupWonderlandMain
{
    const int NoFactor = -1,
        FinishPoints = 500;

    /// <summary>
    /// The index is the face, so slot 0 only fills the gap. The length also serves as the upper
    /// bound in CalcDiceValue.
    /// </summary>
    static readonly string[] strNum = ["", "one", "two", "three", "four", "five", "six"];
    static readonly Vector2 BubbleOffset = new(0, 70),
        NumberOffset = new(0, 85);

    sealed record Die(SimpleDragonBones Cube, SimpleDragonBones Bubble, Label Number);

    /// <summary>
    /// The score before the throw; the counting label starts from it and ApplyCat measures the
    /// card's points against it.
    /// </summary>
    int _prevScore;
    int _scoreDoubleEffect = NoFactor,
        _diceDoubleEffect = NoFactor;

    int DiceFactor => _diceDoubleEffect == NoFactor ? 1 : _diceDoubleEffect;
    /// <summary>
    /// Built on first use and then kept; the order matches that of the thrown values.
    /// </summary>
    Die[] Dice =>
        field ??= [
            new(SDB_diceEffect1, SDB_dice_bubble1, TXT_txtDice1),
            new(SDB_diceEffect2, SDB_dice_bubble2, TXT_txtDice2),
        ];

    public static List<int> CalcDiceValue(bool isDouble) =>
        [.. Enumerable.Range(0, isDouble ? 2 : 1).Select(static _ => Rand.Looks.Range(1, strNum.Length))];

    /// <summary>
    /// A card gives a factor only to the kind asked for: DOUBLE_DICE with value 2 doubles the dice
    /// and leaves the score at NoFactor.
    /// </summary>
    static int FactorOf(ECard_Type kind) => DrawnCard is { } card && card.Kind == kind ? card.Value : NoFactor;

    IEnumerator RollDice()
    {
        _IS_ROLLING_DICE = true;
        // These must be read before the request: afterwards DrawnCard and the score may already
        // belong to the tile that this throw reaches.
        _scoreDoubleEffect = FactorOf(ECard_Type.GET_DOUBLE);
        _diceDoubleEffect = FactorOf(ECard_Type.DOUBLE_DICE);
        _prevScore = Record.score.ToInt();
        var start = Record.index.ToInt();
        // Counts with remainder 2, such as 2, 5 and 8, give two dice.
        var values = CalcDiceValue(isDouble: Record.dice_count.ToInt() % ThrowsToADouble == ThrowsToADouble - 1);
        // From tile 10, faces 3 and 4 with factor 2 lead to 10 + 14 = 24, or to the last tile if
        // that comes first.
        var landing = Math.Min(LAST_BOARD_INDEX, start + values.Sum() * DiceFactor);

        // Stays false when there is no machine or the answer reports no success, and both take the
        // recovery path.
        var isBooked = false;
        yield return Machine?.RequestDiceCall(landing, isSuccess => isBooked = isSuccess);
        if (!isBooked)
        {
            yield return Co_RecoverFromFailedThrow();
            yield break;
        }

        TXT_txtDiceCount.Text = $"{Machine?.DiceCount ?? 0}";
        yield return Co_Tumble(values);
        yield return Co_Announce(values);
        _IS_ROLLING_DICE = false;
        HideDice();
        SDB_rollEffect.PlayAnimation("non");
        yield return MovePlayer(start, landing);
    }

    /// <summary>The server may have booked the throw although its answer got lost, so the board is fetched anew.</summary>
    IEnumerator Co_RecoverFromFailedThrow()
    {
        SDB_rollEffect.PlayAnimation("non");
        yield return WonderlandPrompts.SystemAlert(WonderlandPrompts.ReasonOf("WONDERLAND_DICE_ERROR_MESSAGE"));
        // The fetch must end before the flag falls and the board is drawn, or a new throw could
        // start from the old record.
        yield return FetchRecord();
        _IS_ROLLING_DICE = false;
        InitMap();
        SetMain();
        // The piece does not walk after a failed throw, so a finish that was booked all the same
        // is carried out here. SetMain has already shown the score.
        if (IsOnFinish)
            yield return SetFinish(needScoreEffect: false);
    }

    void HideDice()
    {
        SDB_dice_character.SetActive(false);
        foreach (var die in Dice)
        {
            die.Cube.SetActive(false);
            die.Bubble.SetActive(false);
            die.Number.SetActive(false);
        }
    }

    IEnumerator Co_Tumble(List<int> values)
    {
        SDB_dice_character.SetActive(true);
        SDB_dice_character.PlayAnimation("play", forced: true);
        // A lone die has an anchor of its own; a pair uses the other two.
        SceneObject[] anchors = values.Count == 1 ? [diceIndexSingle] : [diceIndexDouble1, diceIndexDouble2];
        var thrown = Dice[..values.Count];
        foreach (var (die, anchor) in thrown.Zip(anchors))
        {
            die.Cube.SetActive(true);
            die.Cube.Object.Position2 = anchor.Position2;
            die.Bubble.Object.Position2 = anchor.Position2 + BubbleOffset;
            die.Number.Object.Position2 = anchor.Position2 + NumberOffset;
            die.Cube.PlayAnimation("idle_one", forced: true);
        }
        yield return Wait.Seconds(0.5);
        foreach (var die in thrown)
            die.Cube.PlayAnimation("roll");
        // The face replaces the roll animation, so it has to wait until all thrown cubes have
        // stopped.
        yield return Wait.For(() => !Array.Exists(thrown, static die => die.Cube.IsPlaying));
        foreach (var (die, value) in thrown.Zip(values))
            die.Cube.PlayAnimation(strNum[value]);
    }

    IEnumerator Co_Announce(List<int> values)
    {
        foreach (var die in Dice.Take(values.Count))
        {
            die.Bubble.SetActive(true);
            die.Bubble.PlayAnimation(_diceDoubleEffect == NoFactor ? "dice1" : "dice2", forced: true);
        }
        Sound("catchbliv_dice");
        yield return Wait.Seconds(0.4);
        // Zip ends with the shorter list, so a single value leaves the second die hidden.
        foreach (var (die, value) in Dice.Zip(values))
        {
            die.Number.SetActive(true);
            // Each die shows its multiplied value: 3 and 4 with factor 2 read 6 and 8, and their
            // sum is the distance before the cap at the last tile.
            die.Number.Text = $"{value * DiceFactor}";
        }
        yield return Wait.Seconds(0.4);
    }

    // --- the piece -----------------------------------------------------------

    IEnumerator MovePlayer(int prevIndex, int destIndex)
    {
        // Cards pass their target unchecked: 5 back from tile 2 gives -3, which becomes 0.
        destIndex = Math.Clamp(destIndex, 0, LAST_BOARD_INDEX);
        _IS_MOVING_PLAYER = true;
        yield return Wait.Seconds(0.2);
        SDB_move_highlight.SetActive(true);
        SDB_move_highlight.Object.Position2 = boardItems[destIndex].Place;
        SDB_move_highlight.PlayAnimation("play", forced: true);
        yield return Wait.Seconds(0.4);

        // One tile at a time in either direction. If start and end are the same, nothing moves but
        // the tile is still checked below.
        for (var index = prevIndex; index != destIndex; )
        {
            index += Math.Sign(destIndex - index);
            SSP_player.PlayAnimation("go", loop: false);
            yield return SSP_player.Object.MoveTo(boardItems[index].Place, 0.3);
            if (index == destIndex)
                PlayThenIdle(SSP_player, "sit");
            if (index == LAST_BOARD_INDEX)
                Sound("char_gotGoal");
            Sound("catchbliv_move");
        }

        SDB_move_highlight.SetActive(false);
        _IS_MOVING_PLAYER = false;
        SetDice();
        // Only the tile at the end acts, not those passed. A card that moves the piece comes
        // through here too, so the tile it leads to acts in turn.
        yield return CheckBoardAction(destIndex);
    }

    static void PlayThenIdle(SimpleSpine figure, string animation) =>
        figure.PlayAnimation(animation, () => figure.PlayAnimation("idle", loop: true));

    // --- the tile ------------------------------------------------------------

    IEnumerator CheckBoardAction(int destIndex)
    {
        var tile = boardItems[destIndex];
        if (tile.IsUsed)
            yield break;
        // Spent before it acts, so a chain of moves that returns here finds it used. Type, Score
        // and Value are read afterwards, so UseUp must leave them intact.
        if (tile.ActsOnce)
            tile.UseUp();
        // Calling an iterator only creates it; the action starts when it is yielded below.
        var action = tile.Type switch
        {
            EBoard_Type.Finish => SetFinish(needScoreEffect: true),
            EBoard_Type.Move => ApplyPortal(destIndex),
            EBoard_Type.Card => ApplyCat(destIndex),
            EBoard_Type.Score or EBoard_Type.Multi => ApplyBoardScore(tile),
            _ => null,
        };
        if (action is not null)
            yield return action;
    }

    /// <summary>
    /// Moves the piece directly and not through MovePlayer, so the tile at the other end does not
    /// act.
    /// </summary>
    IEnumerator ApplyPortal(int startIndex)
    {
        _IS_MOVING_PLAYER = true;
        var destination = boardItems[startIndex].Dest;
        var isUpward = destination > startIndex;
        SDB_queen.PlayAnimation(isUpward ? "jump" : "back", forced: true);
        // Runs beside the move, so the piece does not wait for the queen.
        Run(Co_CalmQueen());
        SoundManager.Instance.PlayWithClipAtGroup(isUpward ? "combo_two@ingame" : "char_gotBack@ui");
        yield return SSP_player.Object.MoveTo(boardItems[destination].Place, 0.5);
        PlayThenIdle(SSP_player, "sit");
        _IS_MOVING_PLAYER = false;
    }

    IEnumerator Co_CalmQueen()
    {
        yield return Wait.For(() => !SDB_queen.IsPlaying);
        SDB_queen.PlayAnimation("idle");
    }

    IEnumerator ApplyCat(int startIndex)
    {
        // Read after the booking, so this is the card dealt by the tile just reached.
        if (DrawnCard is not var (kind, value) || !Statics.Instance.wonderland_card.ContainsKey((int)kind))
        {
            WonderlandPrompts.Alert("WONDERLAND_ALERT_INVALID_CAT_INFO");
            yield break;
        }

        _IS_PLAYING_EFFECT = true;
        yield return PopupManager.Instance.ShowUntilClosed<PopupWonderlandCard>();
        _IS_PLAYING_EFFECT = false;
        // DOUBLE_DICE and GET_DOUBLE have no case, because they take effect in the next RollDice
        // through FactorOf.
        switch (kind)
        {
            case ECard_Type.MOVE_FRONT:
                yield return MovePlayer(startIndex, startIndex + value);
                break;
            case ECard_Type.MOVE_BACK:
                yield return MovePlayer(startIndex, startIndex - value);
                break;
            case ECard_Type.GET_POINT or ECard_Type.DECR_POINT or ECard_Type.MULIT_SCORE:
                // The record already holds the new score, so the difference is the card's effect:
                // 180 now and 120 before count up 60.
                ApplyScoreWithVaseMotion(Record.score.ToInt() - _prevScore);
                break;
            case ECard_Type.ONE_MORE:
                yield return RollDice();
                break;
            case ECard_Type.FINISH:
                yield return SetFinish(needScoreEffect: true);
                break;
        }
    }

    IEnumerator SetFinish(bool needScoreEffect)
    {
        if (Machine is not { } machine)
            yield break;
        // Stays up through the wait and the roulette, so no button or closing popup interferes.
        _IS_PLAYING_EFFECT = true;
        if (needScoreEffect)
            ApplyScoreWithVaseMotion(FinishPoints);
        if (!TakesInput)
            yield return Wait.For(() => TakesInput); // the roulette must lie above the board
        BTN_btnClose.SetActive(false); // it would stick out behind the wheel
        yield return machine.SetFinish();
        BTN_btnClose.SetActive(true);
        _IS_PLAYING_EFFECT = false;
        // The record may have changed during the finish, so the board and all figures are drawn
        // anew.
        InitMap();
        SetMain();
        ShowMissionReward();
    }
}

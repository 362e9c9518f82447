/*
 * Declares the floor of a stage as one Behaviour that also subscribes to the steps of the game
 * flow. Its operations address tiles by cell index and EBoardType, and its handlers by class or by
 * EBoardType. Each member here throws NotImplementedException, so a call ends in that exception
 * and changes no state.
 */
using Zemvora2.InGame;

namespace Zemvora2;

/// <summary>The floor of the played stage and the handlers of its features.</summary>
public sealed class BoardLayer : Behaviour, IGameFlowSubscriber
{
    /// <summary>
    /// Typed as a read-only list, so callers can't add or remove tiles through it.
    /// </summary>
    public IReadOnlyList<Board> BoardTiles => throw new NotImplementedException();

    public void Init(GameEngine engine) => throw new NotImplementedException();
    public void CreateBoards() => throw new NotImplementedException();
    public void Clear() => throw new NotImplementedException();

    /// <summary>
    /// Because of params, a call without extra arguments passes an empty array and not null.
    /// </summary>
    public void StartFlow(EBoardType type, bool force, params object[] args) => throw new NotImplementedException();
    public void OnBeforeGameFlowExecute(EGameFlow step) => throw new NotImplementedException();
    public void OnAfterGameFlowExecute(EGameFlow step) => throw new NotImplementedException();
    public void ResetHandler() => throw new NotImplementedException();
    public void ResetHandlerAfterSliding() => throw new NotImplementedException();
    /// <summary>A match or an explosion passes on to the floor of a cell.</summary>
    public void HitBoard(int index, ERemoveBlockInfo kind) => throw new NotImplementedException();

    /// <summary>
    /// The result is nullable, as in the overload below, so callers have to allow for getting no
    /// tile.
    /// </summary>
    public Board? CreateBoard(BoardData record) => throw new NotImplementedException();
    public Board? CreateBoard(int index, EBoardType type) => throw new NotImplementedException();
    public void ChangeTypeBoardTile(int index, EBoardType type) => throw new NotImplementedException();
    public void ChangeGroundTileToWaterTile(int index, EBoardType type, bool showEffect, bool countMission) => throw new NotImplementedException();
    public void ChangeIntoWaterTileThroughHandler() => throw new NotImplementedException();
    public void RemoveBoard(Board tile) => throw new NotImplementedException();

    /// <summary>The steps of the turn that its features take.</summary>
    public List<string> GetHandlerNames() => throw new NotImplementedException();
    /// <summary>
    /// The constraint keeps T to Handler and its subclasses; the overload below selects by tile
    /// type instead.
    /// </summary>
    public T? GetHandler<T>() where T : Handler => throw new NotImplementedException();
    public Handler? GetHandler(EBoardType type) => throw new NotImplementedException();

    /// <summary>
    /// A cell can carry more than one tile, hence a list here, while GetBoardObject narrows to one
    /// type and may give null.
    /// </summary>
    public List<Board> GetBoardTile(int index) => throw new NotImplementedException();
    public Board? GetBoardObject(int index, EBoardType type) => throw new NotImplementedException();
    public bool Exist(int index, EBoardType type) => throw new NotImplementedException();
    /// <summary>
    /// Takes two types where the overload above takes one.
    /// </summary>
    public bool Exist(int index, EBoardType first, EBoardType last) => throw new NotImplementedException();
    public Board? GetWaterOrGroundTile(int index, EBoardType type) => throw new NotImplementedException();
    public bool CheckWaterOrGroundTile(int index, EBoardType type) => throw new NotImplementedException();
    public List<int> GetUseAbleIceTile() => throw new NotImplementedException();
}

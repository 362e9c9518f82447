namespace Zemvora2;

/// <summary>What shows a block. The rules tell it what happened and decide nothing by it; a game without a window has none.</summary>
public interface IBlockView
{
    /// <summary>The block has a new record.</summary>
    void Draw();
    void ShowState(EBlockState state);
    void Tint(Color color);
    void ShowLock(bool isLocked);

    /// <summary>Shows or hides the plain picture until the block is drawn again.</summary>
    void ShowPicture(bool isShown);

    /// <summary>The block has come down on its cell.</summary>
    void Squash();

    /// <summary>The block has come of another one.</summary>
    void Appear();

    /// <summary>Plays a label of the block's figure; false for a kind that is only a picture.</summary>
    bool TryPlay(string label, Action? complete, Action? trigger);

    /// <summary>Plays on the figure in one slot, such as a colour or a digit.</summary>
    void PlayAtSlot(string label, string slot);

    /// <summary>The figure goes back to what it does at rest.</summary>
    void Rest();
    void SetSortingOrder(int order);
}

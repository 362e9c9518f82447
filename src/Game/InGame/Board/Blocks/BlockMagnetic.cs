namespace Zemvora2;

public sealed class BlockMagnetic : BlockFragile
{
    bool _isActivatedAtThisTurn;

    /// <summary>A box has just set it free. It answers so only once.</summary>
    public bool IsActivatedAtThisTurn
    {
        get
        {
            var isActivated = _isActivatedAtThisTurn;
            _isActivatedAtThisTurn = false;
            return isActivated;
        }
    }

    public void SetActivatedAtThisTurnTrue() => _isActivatedAtThisTurn = true;

    public override void Clear()
    {
        base.Clear();
        _isActivatedAtThisTurn = false;
    }
}

namespace Zemvora2;

/// <summary>A path above the board along which ice is made again.</summary>
public sealed class IceCreatorData : BaseData
{
    public List<int> path = [];
}

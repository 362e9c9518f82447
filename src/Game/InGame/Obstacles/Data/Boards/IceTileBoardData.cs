/*
 * Takes the hp of an ice tile from its type code, one less than the code.
 */
namespace Zemvora2.InGame.Data.Board;

/// <summary>Ice of one to five layers.</summary>
public sealed class IceTileBoardData : BoardData
{
    public override bool HaveBindCustomData => false;

    public override void BindCustomData()
    {
        if (Kind is >= EBoardType.ICE_TILE and <= EBoardType.ICE_MAX)
            hp = type - 1;
    }
}

namespace Zemvora2.InGame.Data.Board;

/// <summary>One to five coloured layers.</summary>
public sealed class RainbowTileBoardData : BoardData
{
    /// <summary>So many codes each colour has.</summary>
    public const int Levels = EBoardType.RAINBOW_VANU - EBoardType.RAINBOW_TIRPO;

    public override bool HaveBindCustomData => false;

    public override void BindCustomData()
    {
        if (Kind is >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX)
            hp = (type - (int)EBoardType.RAINBOW_TIRPO) % Levels + 1;
    }
}

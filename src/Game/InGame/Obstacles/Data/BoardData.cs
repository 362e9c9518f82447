namespace Zemvora2
{
    /// <summary>One floor tile of a cell; a cell can have several.</summary>
    public class BoardData : BaseData
    {
        [WhenMissing(-1)] public int hp;
        [WhenMissing(-1)] public int shape;

        public EBoardType Kind => (EBoardType)type;

        /// <summary>False when everything follows from the tile's code and the stage file holds no entry for it.</summary>
        public virtual bool HaveBindCustomData => true;
    }
}

namespace Zemvora2.InGame.Data.Board
{
    /// <summary>Ice of one to five layers.</summary>
    public sealed class IceTileBoardData : BoardData
    {
        public override bool HaveBindCustomData => false;

        public override void BindCustomData()
        {
            if (Kind is >= EBoardType.ICE_TILE and <= EBoardType.ICE_MAX) hp = type - 1;
        }
    }

    /// <summary>A piece of the carpet that a roller has laid out.</summary>
    public sealed class CarpetTileBoardData : BoardData
    {
        /// <summary>The roller's cell.</summary>
        public int roller_index;
        /// <summary>Where the carpet comes from and where it goes on; nowhere at its end.</summary>
        public EDirection toRoller, onwards;

        public bool IsEnd => onwards == EDirection.NONE;
        public bool IsStraight => Math.Abs(toRoller - onwards) == EDirection.BOTTOM - EDirection.TOP;
    }

    /// <summary>One to five coloured layers.</summary>
    public sealed class RainbowTileBoardData : BoardData
    {
        const int Levels = EBoardType.RAINBOW_VANU - EBoardType.RAINBOW_TIRPO;

        public override bool HaveBindCustomData => false;

        public override void BindCustomData()
        {
            if (Kind is >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX)
                hp = (type - (int)EBoardType.RAINBOW_TIRPO) % Levels + 1;
        }
    }
}

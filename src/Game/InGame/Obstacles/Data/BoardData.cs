namespace Zemvora2
{
    /// <summary>One floor tile of a cell; a cell can have several.</summary>
    public class BoardData : BaseData
    {
        [WhenMissing(-1)]
        public int hp;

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
            if (Kind is >= EBoardType.ICE_TILE and <= EBoardType.ICE_MAX)
                hp = type - 1;
        }
    }

    /// <summary>A gate of two by two cells.</summary>
    public sealed class TeleporterBoardData : BoardData
    {
        /// <summary>After so many turns it works again; 0: in every turn.</summary>
        public int activity_turn;
    }

    /// <summary>Makes one thing after another on its cell.</summary>
    public sealed class ObjectCreatorBoardData : BoardData
    {
        /// <summary>It makes something every so many turns.</summary>
        public int activity_turn;
        public int create_count;
        public string create_block_type = "",
            create_block_sptype = "",
            create_minion_hp = "",
            create_turn_block = "";
        public List<ObjectCreationData> create_data_list = [];
        int _turn,
            _created;

        public override void BindCustomData()
        {
            activity_turn = Math.Max(1, activity_turn);
            create_data_list = ObjectCreationData.ReadList(
                create_count,
                create_block_type,
                create_block_sptype,
                create_minion_hp,
                create_turn_block
            );
        }

        /// <summary>Counts a turn; true when it is time to make something.</summary>
        public bool CountTurn() => _turn++ % activity_turn == 0;

        public ObjectCreationData? NextObject() =>
            create_data_list.Count == 0 ? null : create_data_list[_created++ % create_data_list.Count];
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

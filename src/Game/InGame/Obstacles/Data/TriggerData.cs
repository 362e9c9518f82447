namespace Zemvora2
{
    public class TriggerData : BaseData
    {
        /// <summary>False: the trigger does not exist in play.</summary>
        public bool visibleOption = true;

        public ETriggerType Kind => (ETriggerType)type;
    }
}

namespace Zemvora2.InGame.Data.Triggers
{
    /// <summary>One end of a warp.</summary>
    public sealed class WarpTriggerData : TriggerData
    {
        /// <summary>The cell of the other end.</summary>
        public int pair;
    }

    /// <summary>Shields a column from the black hole, or marks one that has lost its shield.</summary>
    public sealed class BlackHoleProtectorTriggerData : TriggerData
    {
        public enum ProtectorType
        {
            NORMAL = 0,
            BROKEN = 1,
        }

        public int protector_type;
    }
}

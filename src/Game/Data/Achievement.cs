namespace Zemvora2.ClientDatas;

/// <summary>Three stars on one stage, as a thing to achieve.</summary>
public sealed class Achievement(Stage? stage = null)
{
    public enum EState
    {
        Complete,
        Challenging,
        Locked,
        Rewarded,
    }

    public EState State { get; set; } = EState.Locked;
    public bool Rewarded { get; set; }
    public int StageId => stage?.StageId ?? -1;
    public int StarCount => stage?.StarCount ?? 0;
}

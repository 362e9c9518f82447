namespace GameServer;

/// <summary>The call's player has reported the result of a stage, and its rewards are given.</summary>
sealed record StagePlayed(int Season, int Stage, ClearType Type, int Stars, long Score)
{
    public bool Cleared => Type != ClearType.Defeat;
}

/// <summary>The column "clear_type" of the table "stage_reward".</summary>
enum ClearType
{
    Defeat = 0,
    SameStars = 1,
    MoreStars = 2,
    First = 3,
}

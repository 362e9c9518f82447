using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>Knows the player's worlds and stages.</summary>
public sealed class StageManager
{
    public static StageManager Instance { get; } = new();

    public Stage? GetStage(int seasonId, int stageId) => null;
}

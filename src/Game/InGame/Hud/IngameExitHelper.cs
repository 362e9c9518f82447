namespace Zemvora2;

/// <summary>Reports how a stage ended and leaves it.</summary>
public static class IngameExitHelper
{
    public static void Exit(GameManager manager, GameResult result, bool isClear, bool isUpdate) => Broker.Publish(result);
}

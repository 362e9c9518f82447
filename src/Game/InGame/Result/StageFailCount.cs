using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>How often the player has failed since the last new stage was cleared, kept by the server for each world.</summary>
static class StageFailCount
{
    // The blank before the island's is part of the server's key.
    public static string KeyOf(int season) =>
        season == (int)EWorldType.SPACE ? "STAGE_FAIL_COUNT_SPACE" : " STAGE_FAIL_COUNT_ISLAND";

    /// <summary>Only stages that were never cleared count.</summary>
    public static bool Counts(Stage stage) => stage is { Score: 0, StarCount: 0 };

    public static int Get(int season) =>
        ServerModel.Instance.user_flag_set.GetValueOrDefault(KeyOf(season))?.value.ToInt() ?? 0;

    public static string Next(int season) => (Get(season) + 1).ToString();
}

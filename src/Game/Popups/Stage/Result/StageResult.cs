using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2;

/// <summary>What both result popups read from their parameters and tables.</summary>
static class StageResult
{
    /// <summary>False, with a line in the log, when the popup was given no result of a stage that exists.</summary>
    public static bool Read(
        Hashtable param,
        [NotNullWhen(true)] out GameResult? result,
        [NotNullWhen(true)] out Stage? stage
    )
    {
        result = param[PopupStageClear.PARAM_KEY_GAMERESULT] as GameResult;
        stage = result is null
            ? null
            : StageManager.Instance.GetStage(
                result.Get(GameResult.EKey.Season, 0),
                result.Get(GameResult.EKey.StageId, 0)
            );
        if (result is not null && stage is not null)
            return true;
        Log.Warning(
            $"There is no result to show for stage {result?.Get(GameResult.EKey.StageId, 0)} of season {result?.Get(GameResult.EKey.Season, 0)}"
        );
        return false;
    }

    /// <summary>The coins for the stage and those for the player's star level.</summary>
    public static string Coins(EStageClearType clearType) =>
        ((StageReward.GetStageRewardWithClearType(clearType)?.CoinCount ?? 0) + Me.Instance.StarLevel).ToString(
            "+#,##0",
            CultureInfo.InvariantCulture
        );
}

/*
 * Turns the server's record of a daily stage into a typed status and reward for DailyStageManager
 * to list.
 */
namespace Zemvora2.ClientDatas;

/// <summary>A stage of today's challenge.</summary>
public sealed class DailyStage(int stageId, ServerDatas.DailyStageInfo record)
{
    public enum EStatus
    {
        None = -1,
        Ready,
        Clear,
        Rewarded,
    }

    public int StageId { get; set; } = stageId;
    public EStatus OldStatus { get; set; } = EStatus.None;
    /// <summary>
    /// "1" gives Clear; a text that is no number, or one like "7", gives None.
    /// </summary>
    public EStatus Status { get; set; } =
        int.TryParse(record.status, out var status) && Enum.IsDefined((EStatus)status) ? (EStatus)status : EStatus.None;
    public ItemIdsData RewardItem { get; set; } = new(record.item_ids);
}

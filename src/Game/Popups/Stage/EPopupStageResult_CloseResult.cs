namespace Zemvora2.Enums;

/// <summary>What the player wants after a stage's result.</summary>
public enum EPopupStageResult_CloseResult
{
    None,
    Retry,
    NextStage,
    DailyStage,
}

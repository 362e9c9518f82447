namespace Zemvora2.Managers;

/// <summary>The record of contest scores for the support. The server knows every score, so the game keeps none.</summary>
public sealed class DataLoggingManager
{
    public static DataLoggingManager Instance => SingletonController.Get<DataLoggingManager>();

    /// <summary>There is nothing to send.</summary>
    public void CallLogsAction() { }

    /// <summary>Nor anything to forget at a logout.</summary>
    public void Clear() { }
}

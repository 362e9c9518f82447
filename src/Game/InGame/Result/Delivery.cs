namespace Zemvora2;

/// <summary>A batch on its way to the server, and what became of it. Waiting on it waits for the answer.</summary>
public sealed class Delivery : IWait
{
    public Delivery(List<JsonNode> batch) => Server.Instance.batch(Take, batch);

    public bool IsDone { get; private set; }
    public bool IsConfirmed { get; private set; }
    public bool IsRefused { get; private set; }
    public bool IsDiskFull { get; private set; }

    /// <summary>By the network, a full disk or a fault of the server: another try may succeed.</summary>
    public bool HasFailed => IsDone && !IsConfirmed && !IsRefused;

    void Take(bool isSuccess)
    {
        IsDone = true;
        IsConfirmed = isSuccess;
        IsRefused = !isSuccess && ServerModel.Instance.error is { IsRefusal: true };
        IsDiskFull = !isSuccess && ServerModel.Instance.error is { IsDiskFull: true };
    }
}

namespace Zemvora2;

/// <summary>
/// Lets a sequence wait for a callback: <c>Server.Instance.batch(reply.Take, entries); yield return reply; if (reply.IsSuccess) …</c>
/// </summary>
public sealed class Reply : IWait
{
    public bool IsDone { get; private set; }
    public bool IsSuccess { get; private set; }

    public void Take(bool isSuccess) => (IsDone, IsSuccess) = (true, isSuccess);

    /// <summary>For callbacks that bring no result.</summary>
    public void Take() => Take(true);
}

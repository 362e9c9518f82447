namespace Zemvora2;

/// <summary>Comes to help those who have failed a stage several times.</summary>
public sealed class InGameSupportFriend : Behaviour
{
    /// <summary>Which of its arrivals is due now; 0 for none.</summary>
    public int CheckSupportTurnAndGetOrder() => 0;

    public List<int> GetTargetIndices(int order) => [];

    public IEnumerator Co_Support(int order, List<int> cells)
    {
        yield break;
    }
}

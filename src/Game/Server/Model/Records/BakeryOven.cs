/*
 * Holds an oven's recipe and end time as texts, and works out its state from them and the current
 * time on each read.
 */
using Zemvora2;

namespace ServerDatas;

/// <summary>An oven of the bakery.</summary>
public sealed class BakeryOven : KzmServerModelDataBase
{
    public string cook_id { get; set => Set(ref field, value); } = "";
    public string end { get; set => Set(ref field, value); } = ""; // unix seconds

    public enum EState
    {
        Idle,
        Cooking,
        CookingEnd,
    }

    /// <summary>
    /// At exactly EndAt the oven still counts as Cooking.
    /// </summary>
    public EState State =>
        CookId == 0 || end.ToDouble() == 0 ? EState.Idle
        : TimeManager.GetUtcNow() <= EndAt ? EState.Cooking
        : EState.CookingEnd;
    public int CookId => cook_id.ToInt();
    public DateTime EndAt => TimeManager.GetTimeFromUnixTimeStamp(end, isMilliSeconds: false);
}

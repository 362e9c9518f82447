using System.Globalization;
using KzmGameService;
using ServerDatas;

namespace Zemvora2;

/// <summary>The player's state, and what moves between the server's answers: its clock and the recharging hearts.</summary>
public sealed class ServerModel : KzmServerModel, IServerData
{
    public static ServerModel Instance => SingletonController.Get<ServerModel>();

    public ServerModel() => HeartSimulator = new(this);

    public HeartSimulator HeartSimulator { get; }

    /// <summary>None before the login.</summary>
    public string? user_id => user_info.id.Length > 0 ? user_info.id : null;

    /// <summary>
    /// The server's clock in universal time. It jumps to the time of every answer and runs on between them, whatever date this machine
    /// is set to. The earliest date there is stands for "not known yet".
    /// </summary>
    public DateTime serverTime =>
        stm == 0
            ? DateTime.MinValue
            : TimeManager.GetTimeFromUnixTimeStamp(stm, isMilliSeconds: true) + Time.Clock.GetElapsedTime(StmReceived);

    /// <summary>The same clock in the game's time zone.</summary>
    public DateTime localServerTime => serverTime.AddHours(KZMCommon.timeZone);

    public override void Clear()
    {
        base.Clear();
        HeartSimulator.Stop();
    }

    /// <summary>Starts the recharge anew, with the present interval and number of hearts.</summary>
    public void ResetHeartSimulator()
    {
        HeartSimulator.Stop();
        HeartSimulator.Start();
    }

    /// <summary>None when the player has never had the item.</summary>
    public Item? GetItem(int subType) => item_set.GetValueOrDefault(subType.ToString(CultureInfo.InvariantCulture));

    public Item? GetItem(EItemSubType subType) => GetItem((int)subType);

    public int GetItemCount(int subType) => (int)(GetItem(subType)?.count ?? 0);

    public int GetItemCount(EItemSubType subType) => GetItemCount((int)subType);
}

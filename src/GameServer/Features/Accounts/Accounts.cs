using System.Text.RegularExpressions;

namespace GameServer;

/// <summary>Who is playing. A device may have a guest, who keeps the account when they join a platform later.</summary>
static class Accounts
{
    const string Guest = "guest-";
    const int DeviceLetters = 10;

    /// <summary>For so long the player can take a deletion back. The client's texts tell it too.</summary>
    const long DeletionDelay = 7 * TimeSpan.MillisecondsPerDay;

    [Api("init")]
    public static void LogIn(Call call)
    {
        string platformId = call.Text("platform_id"),
            deviceId = call.Text("device_id");
        var player =
            Kept(call, platformId == "" ? null : call.Players.FindByPlatform(platformId))
            ?? Kept(call, LastOfDevice(call, platformId, deviceId))
            ?? Create(call, deviceId);
        if (platformId != "")
            call.Players.LinkPlatform(platformId, player);
        player.PlaysAsGuest = platformId == "" || IsGuest(platformId, deviceId);
        if (!player.PlaysAsGuest)
            player.PlatformId = platformId;
        var loggedIn = new LoggedIn { LastSeen = player.Settings.LastSeen };
        player.Settings.LastSeen = call.Now;
        Show(call, player);
        Features.Raise(call, loggedIn);
        call.Tables.Calendar.RenewTable(player, call.Now);
        call.Tables.Lessons.RenewTable(player);
        Notices.RenewTable(call.Tables, player, call.Now);
        call.Answer.Tables.UnionWith(call.Tables.ChangedSince(call.Text("v_s")));
    }

    /// <summary>The account moves to this device; a deletion that was asked for is taken back.</summary>
    [Api("init/re")]
    public static void LogInAgain(Call call)
    {
        string platformId = call.Text("platform_id"),
            deviceId = call.Text("device_id");
        var player =
            (platformId == "" ? call.Players.FindLastOfDevice(deviceId) : call.Players.FindByPlatform(platformId))
            ?? throw new Refusal(ErrorCode.UnknownPlayer, "no such account");
        player.DeviceId = deviceId;
        if (player.Status == AccountStatus.DeletionRequested)
            player.Status = AccountStatus.Normal;
        player.Updated = call.Now;
        Show(call, player);
    }

    [Api("register/un")]
    public static void RequestDeletion(Call call)
    {
        var player =
            call.Players.FindByPlatform(call.Text("platform_id"))
            ?? throw new Refusal(ErrorCode.UnknownPlayer, "no such account");
        player.Status = AccountStatus.DeletionRequested;
        player.Updated = call.Now;
    }

    /// <summary>An account whose time has run out is deleted when somebody would get it, and counts as none.</summary>
    static Player? Kept(Call call, Player? player)
    {
        var isGone =
            player is { Status: AccountStatus.DeletionRequested }
            && call.Now - call.Clock.Since(player.Updated) >= DeletionDelay;
        if (!isGone)
            return player;
        Features.Raise(call, new Deleted(player!));
        call.Players.Delete(player!);
        return null;
    }

    /// <summary>Nobody gets the account of another platform user who played here before.</summary>
    static Player? LastOfDevice(Call call, string platformId, string deviceId) =>
        call.Players.FindLastOfDevice(deviceId) is { } last
        && (platformId == "" || IsGuest(platformId, deviceId) || IsGuest(last.PlatformId, deviceId))
            ? last
            : null;

    static Player Create(Call call, string deviceId)
    {
        var player = call.Players.Add();
        player.PlatformId = Guest + call.NewId();
        player.DeviceId = deviceId;
        player.Created = player.Updated = player.HeartLastChanged = call.Now;
        player.Heart = call.Tables.System("heart_max", 5);
        call.Players.LinkPlatform(player.PlatformId, player);
        call.Player = player;
        Goods.Reward(call, call.Tables.System("register_item_ids"), "register/rwd");
        Features.Raise(call, new Registered());
        return player;
    }

    /// <summary>Nothing later in a start asks for money or items, so the answer holds them all.</summary>
    static void Show(Call call, Player player)
    {
        call.Player = player;
        Hearts.Recharge(player, call.Tables, call.Now);
        call.Answer.Show("user_info", "user_attr", "user_profile", "item_set");
    }

    /// <summary>A guest's id is either made here, or by the device: a number, the first letters of its own id, and perhaps a time.</summary>
    static bool IsGuest(string platformId, string deviceId)
    {
        var letters = Regex.Escape(deviceId[..Math.Min(deviceId.Length, DeviceLetters)]);
        return platformId.StartsWith(Guest, StringComparison.Ordinal)
            || (letters != "" && Regex.IsMatch(platformId, $@"^\d+{letters}(_-?\d+)?$"));
    }
}

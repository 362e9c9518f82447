using System.Globalization;
using KzmGameService;
using Zemvora2;

namespace KzmFootPrint;

/// <summary>How far a start has come.</summary>
public enum EFootPrintNormalStep
{
    AppStart = 1,
    ResourcePreload,
    SnsLoginBegin,
    SnsLoginEnd,
    GameServerLogin,
    FCM,
    InitControllers,
    UpdateLocale,
    UpdateSNSFriends,
    UpdateGameData,
    DownloadCDN,
    AgeGate,
    IntoTheWorldMap,
}

public enum EFootPrintPurchaseStep
{
    Begin = 1,
    End,
}

/// <summary>Tells the step log where players get to, so that one sees where they give up. The table "systems" can switch it off.</summary>
public static class FootPrint
{
    static Task s_last = Task.CompletedTask;

    static FootPrint() => App.Resetting += static () => s_last = Task.CompletedTask;

    public static void Print(EFootPrintNormalStep step) => Print(kind: 1, (int)step);

    public static void Print(EFootPrintPurchaseStep step) => Print(kind: 2, (int)step);

    static void Print(int kind, int step)
    {
        var settings = Statics.Instance.systems;
        if (settings.Get("footprint_android_active", 1) != 1)
            return;
        var time = TimeManager.GetUnixTimeStamp(TimeManager.serverTime);
        var form = string.Create(
            CultureInfo.InvariantCulture,
            $"gid=zemvora2&c_ver={KzmBuildSettings.CLIENT_VERSION.Escape()}&did={Device.Id}&cc=kr&sid={kind}&sno={step}&tm={time:0}&os={KZMCommon.OS}"
        );
        s_last = Send(s_last, settings.Get("footprint_android_url", ApiSpec.ServerUrl + "users/step"), form);
    }

    /// <summary>One after the other, in their order. What doesn't arrive is lost.</summary>
    static async Task Send(Task before, string address, string form)
    {
        await before;
        var answer = await Web.Post(
            address,
            System.Text.Encoding.ASCII.GetBytes(form),
            "application/x-www-form-urlencoded"
        );
        if (answer.Status == 0)
            Log.Warning($"The step log can't be reached: {answer.Error}");
    }
}

using System.Globalization;
using ServerStatics;

namespace Zemvora2;

/// <summary>What the makers want to know of how the game is played. It goes to the log file and nowhere else.</summary>
public static class Zemvora2Analytics
{
    /// <summary>P…: offers and purchases; RT…: how far a start gets; IG…: how stages end; SC…: what is sent to friends.</summary>
    public enum EventName
    {
        PCSHPOPN = 1,
        PCSHPSEL,
        PCSHPBUY,
        PCOFROPN,
        PCOFRSEL,
        PCOFRBUY,
        RTAPPINT,
        RTAPPLGN,
        RTAPPWRD,
        RTAPPPLY,
        RTAPPEND,
        IGPLYWIN,
        IGPLYFAL,
        IGPLYCAN,
        SCMSGWKU,
        SCMSGIVT = 17,
        SCMSGGHT = 20,
        SCMSGRHT,
        SCMSGTHT,
    }

    static readonly HashSet<EventName> s_sentRetentionEventDatas = [];
    static string s_from = "";

    static Zemvora2Analytics() =>
        App.Resetting += static () =>
        {
            s_sentRetentionEventDatas.Clear();
            s_from = "";
        };

    /// <summary>Remembers the screen that leads the player to a purchase.</summary>
    public static void UpdateFrom(string inFrom) =>
        s_from = ((EWorldType)GeneralDataManager.it.currentWorldMapType).ToString().ToLowerInvariant() + inFrom;

    /// <summary>A step of a start counts once in a run of the program. Of whoever isn't logged in nothing is told.</summary>
    public static void Send(EventName name, Payment? product = null)
    {
        if (
            ServerModel.Instance.user_id is not { } player
            || (name is >= EventName.RTAPPINT and <= EventName.RTAPPEND && !s_sentRetentionEventDatas.Add(name))
        )
            return;
        var attr = ServerModel.Instance.user_attr;
        List<(string, object?)> parameters =
        [
            ("uid", player),
            ("cash", attr.cash),
            ("paidcash", attr.pay_total),
            ("country", Sns.Instance?.userInfo?.countryIso),
        ];
        if (name <= EventName.PCOFRBUY)
            parameters.Add(("from", s_from));
        if (product is not null)
            parameters.AddRange([("pid", product.id), ("price", product.price), ("itempck", product.item_package_id)]);
        if (name is >= EventName.IGPLYWIN and <= EventName.IGPLYCAN)
            parameters.AddRange([
                ("leftturn", GameInfo.INDEX_REMAIN_TURN),
                ("igplaytm", (int)GeneralDataManager.it.gamePlayTime),
                ("playingseason", GeneralDataManager.it.currentWorldMapType),
                ("playinglv", GeneralDataManager.it.lastPlayedStageIdx),
            ]);
        Send(name.ToString(), [.. parameters]);
    }

    /// <summary>Any other event, such as "level_up".</summary>
    public static void Send(string name, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var line = new System.Text.StringBuilder("[Analytics] ").Append(name);
        foreach (var (key, value) in parameters)
            line.Append(CultureInfo.InvariantCulture, $" {key}={value}");
        Log.Info(line.ToString());
    }
}

using Zemvora2;

namespace ServerStatics;

/// <summary>A kind of mailbox message: what it says and holds when the message itself does not. The id is the message type.</summary>
public sealed class Message : Row
{
    public int expiry_date { get; init; } // days; 0 or less: never
    public int tab { get; init; }
    public int template { get; init; }
    public string title { get; init; } = "";
    public string msg { get; init; } = "";
    public string item_ids { get; init; } = ""; // one item
    public string btn_text { get; init; } = "";
}

/// <summary>A notice that comes as a mailbox message.</summary>
public sealed class MsgNotice : Row
{
    public int is_open { get; init; }
    public int notice_start { get; init; }
    public int notice_end { get; init; } // unix seconds
    public int m_type { get; init; }
    public string min_ver { get; init; } = "";
    public string max_ver { get; init; } = "";
    public int msg_stat_limit { get; init; }
    public string content { get; init; } = "";
}

/// <summary>A picture shown at the title.</summary>
public sealed class Notice : ScheduledRow
{
    public int order { get; init; } // lowest first
    public string target_ver { get; init; } = "";
    public string web_img_url { get; init; } = "";
    public string link_url { get; init; } = "";

    /// <summary>It asks for a newer program than this one.</summary>
    public bool IsUpdateRequired => KZMCommon.CheckVersion(target_ver, KzmBuildSettings.CLIENT_VERSION) > 0;
}

/// <summary>A text for push messages.</summary>
public sealed class PushMsg : Row
{
    public string title { get; init; } = "";
    public string message { get; init; } = "";
    public int show_toast { get; init; }
    public string icon_name { get; init; } = "";
    public string app_pkg_name { get; init; } = "";
    public int badge { get; init; }
}

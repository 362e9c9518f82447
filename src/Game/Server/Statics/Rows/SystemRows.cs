using Zemvora2;

namespace ServerStatics;

/// <summary>A setting of the server, always as text; <see cref="StaticsExtension"/> reads it as what it is.</summary>
public sealed class Systems : NamedRow
{
    public string value { get; init; } = "";

    // 0 when the text is no such number.
    public int intValue => value.ToInt();
    public long longValue => value.ToLong();
    public float floatValue => value.ToFloat();
    public double doubleValue => value.ToDouble();

    public static Systems? Get(string key) => Statics.Instance.systems.GetValueOrDefault(key);

    public static string GetValue(string key, string missing) => Statics.Instance.systems.Get(key, missing);

    public static int GetValue(string key, int missing) => Statics.Instance.systems.Get(key, missing);

    public static float GetValue(string key, float missing) => Statics.Instance.systems.Get(key, missing);

    public static double GetValue(string key, double missing) => Statics.Instance.systems.Get(key, missing);
}

/// <summary>What the player sees of an error, and what happens then.</summary>
public sealed class ErrorMsgs : Row<int>
{
    public int code { get; private set; }
    public string msg { get; private set; } = "";
    public int type { get; private set; }

    public enum Type
    {
        NONE = 0,
        PASS = 1,
        SHOWPOPUP_RETRY = 2,
        SHOWPOPUP_CONFIRM = 3,
        GOTO_TITLE = 4,
        EXIT_GAME = 5,
        MIN_CLIENT_UPDATE = 6,
        BLACK_LIST_USER = 7,
        INVALID_DEVICE_ID = 8,
    }

    public override int GetKey() => code;

    public ErrorMsgs Set(int code, string msg, int type)
    {
        (this.code, this.msg, this.type) = (code, msg, type);
        return this;
    }
}

/// <summary>An announced pause of the service.</summary>
public sealed class Maintenance : Row
{
    public int enabled { get; init; }
    public string msg { get; init; } = "";
    public int pre_alert_time { get; init; }
    public string start { get; init; } = "";
    public int duration { get; init; }
}

/// <summary>A content file that the title downloads.</summary>
public sealed class CdnUrl : ReleaseRow
{
    public string file_key { get; init; } = "";
    public string url { get; init; } = "";
    public int file_ver { get; init; }
    public int file_size { get; init; } // kilobytes
    public string file_hash { get; init; } = ""; // SHA-256 in lower-case hex

    /// <summary>The key becomes part of a path, so it may hold nothing that leads elsewhere.</summary>
    public bool IsSafe =>
        file_key.Length > 0
        && file_key[0] != '.'
        && file_key.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-' or '.');
}

/// <summary>Calls that go to another server.</summary>
public sealed class ServerDetourUrl : Row<int>
{
    public int index { get; init; }
    public string api_ids { get; init; } = "";
    public string server_url { get; init; } = "";
    public string market { get; init; } = "";
    public string min_ver { get; init; } = "";
    public string max_ver { get; init; } = "";

    public string game_server => server_url;

    string[] Apis => field ??= api_ids.Replace(" ", "").Split(',', StringSplitOptions.RemoveEmptyEntries);

    public override int GetKey() => index;

    /// <summary>No detour depends on version or country.</summary>
    public bool CheckAvailability(string clientVersion, string countryCode, string serverCountryCode) => false;

    public bool WillNeedToChangeUrl(string api) => Apis.Contains(api, StringComparer.OrdinalIgnoreCase);
}

/// <summary>A setting or a text key of the age gate.</summary>
public sealed class AgeGate : NamedRow
{
    public string value { get; init; } = "";
}

/// <summary>When an advert is offered at a place, for players of one tier.</summary>
public sealed class AdsPlacement : ReleaseRow
{
    public int type { get; init; } // 1 rewarded video, 2 interstitial
    public int placement { get; init; }
    public int tier { get; init; }
    public string reward { get; init; } = "";
    public int first_show { get; init; } // the first stage at which it is offered
    public int view_per_day { get; init; }
    public int played_stage { get; init; } // stages between two showings
    public int cool_time { get; init; } // seconds
}

/// <summary>A tier of players, as the adverts see them.</summary>
public sealed class AdsTier : Row
{
    public int tier { get; init; }
    public int price { get; init; }
    public int period { get; init; }
    public int ad_view_count { get; init; }
}

/// <summary>A rule by which the server groups players.</summary>
public sealed class GroupingRuleAdv : Row
{
    public int type { get; init; }
    public int grade { get; init; }
    public int val1 { get; init; }
    public int val2 { get; init; }
}

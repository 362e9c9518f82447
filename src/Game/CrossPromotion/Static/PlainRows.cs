namespace CrossPromotion.Static;

/// <summary>A row of one of the service's tables. Its public fields are the columns.</summary>
public abstract class StaticBase
{
    /// <summary>Works out what follows from the columns.</summary>
    public virtual void PostParse() { }

    /// <summary>False for a row that can't be used, such as one with an unreadable date.</summary>
    public virtual bool IsSound => true;
}

public sealed class Systems : StaticBase
{
    public string key = "";
    public string value = "";

    public int intValue => Util.IntValue(value);
    public float floatValue => Util.FloatValue(value);
    public double doubleValue => Util.DoubleValue(value);
}

public sealed class UiText : StaticBase
{
    public string id = "";
    public string text = "";
}

/// <summary>How much a completed promotion of one kind speaks for recommending its app.</summary>
public sealed class AppWeights : StaticBase
{
    public enum Type
    {
        install = 0,
        tutorial = 1,
        daily = 2,
    }

    public int id;
    public int app_id;
    public string type = "";
    public float weight;

    public static Type GetAppWeightType(Xpromo promotion) =>
        promotion.RequiredKey switch
        {
            RequiredKey.install => Type.install,
            RequiredKey.goal_stage => Type.tutorial,
            _ => promotion.IsDailyXpromo ? Type.daily : Type.tutorial,
        };
}

/// <summary>How often one app's banners show another, and with which pictures when no promotion has its own.</summary>
public sealed class AppFrequency : StaticBase
{
    public int id;
    public int app_id;
    public int target_app_id;
    public int value;
    public string version = "";
    public int version_compare;

    /// <summary>For the shop.</summary>
    public string banner_1 = "";

    /// <summary>For the question whether to quit.</summary>
    public string banner_2 = "";

    public bool FitsClient => version_compare == Manager.CompareVersion(version);
}

public sealed class ErrorMsgs : StaticBase
{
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
    }

    public int code;
    public string msg = "";
    public Type type;
}

public sealed class Banner : StaticBase
{
    public int id;
    public int promo_id;
    public BannerInfo.Position position;
    public string url = "";

    /// <summary>0 unless it is the banner of a special offer.</summary>
    public int sp_offer_id;
}

/// <summary>An app's place in another's list, and which of its promotions may stand there.</summary>
public sealed class XpromoOrder : StaticBase
{
    public int id;
    public int src_app_id;
    public int dest_app_id;
    public string xpromo_id_order = "";
    public int order;

    public bool Lists(int promotionId) =>
        !Util.IsNullOrEmpty(xpromo_id_order) && xpromo_id_order.Split(',').Select(Util.IntValue).Contains(promotionId);
}
